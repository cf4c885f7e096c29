#pragma once

#include "logic/game_config.h"
#include "hex/tile_events.h"
#include "ui/onboarding.h"

namespace Vandrel::Hex {

// The levels that bring something new, each with the lines that tell of it.
struct FirstStepsLevels {
    static constexpr int Plain = 7, Bomb = 17, Chained = 25, ChainedBomb = 31, HiddenItem = 35, KeyAndPadlock = 61;
};
// Whether a question is the one that a newcomer was led to.
bool IsFirstQuestion(const Ui::IOnboardings& onboardings);

std::vector<Ui::OnboardingStepsCollection> FirstSteps(const MessageBroker& bus, const std::shared_ptr<HexGameConfig>& config);

}  // namespace Vandrel::Hex
