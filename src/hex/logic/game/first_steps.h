#pragma once

#include "hex/tile_events.h"
#include "logic/state/level_in_play.h"
#include "ui/onboarding.h"

namespace Vandrel::Hex {

// Whether a question is the one that a newcomer was led to.
bool IsFirstQuestion(const Ui::IOnboardings& onboardings);

// Each is told in the first level that has what it speaks of.
std::vector<Ui::OnboardingStepsCollection> FirstSteps(const MessageBroker& bus, const std::shared_ptr<HexGameConfig>& config,
                                                      const std::shared_ptr<LevelInPlay>& level);

}  // namespace Vandrel::Hex
