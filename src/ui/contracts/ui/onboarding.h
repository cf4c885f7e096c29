#pragma once

#include "foundation/accessor.h"
#include "streams/observable.h"

// First steps: short lines that tell of something new where the player meets it, one at a time, once in a player's life.
// A feature only says when its lines come and go; what they look like stands in Views/OnboardingView.
namespace Vandrel::Ui {

struct OnboardingStep {
    std::string Name;
    Observable<Unit> Start, End;
};

// Lines that follow one another. Over: whatever they speak of has gone, and so do they.
struct OnboardingStepsCollection {
    std::string ConfigName;
    std::vector<OnboardingStep> Steps;
    Observable<Unit> Over;
};

struct OnboardingStartStepEvent {
    std::string ConfigName, StepName;
};
struct OnboardingEndStepEvent {};
struct ExitOnboardingPopUpEvent {};      // the player has read a line that waits for that
struct OnboardingTooltipClosedEvent {};  // and it has gone
struct SkipOnboardingEvent {};           // the player wants no more of these lines

class IOnboardings {
public:
    virtual ~IOnboardings() = default;
    // When several could begin with the same event, the one that was registered first does.
    virtual void RegisterSteps(const std::vector<OnboardingStepsCollection>& collections) = 0;
    virtual bool Shows(const std::string& configName, const std::string& stepName) const = 0;
};

}  // namespace Vandrel::Ui

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Ui::IOnboardings> Onboardings{"ServiceProvider.Onboardings"};
}
