#pragma once

#include "lives/lives_gate.h"

namespace Vandrel::Economy {

void RegisterScreens();  // what RegisterEconomy does about them
void SetUserProperty(const std::string& property, std::int64_t value);
std::shared_ptr<NoMoreLivesUserResources> LivesResources();  // one for all
std::shared_ptr<ValidateUserLives> LivesGate();             // so is this

}  // namespace Vandrel::Economy
