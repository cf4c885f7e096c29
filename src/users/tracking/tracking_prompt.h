/*
 * Declares the check for whether the tracking question may be shown and the popup that asks it.
 * The two share the ITrackingAuthorisation interface: the check asks it for permission to show,
 * the popup sends it the request once the player agrees.
 */
#pragma once

#include "engine/button.h"
#include "streams/subject.h"
#include "users/tracking.h"

namespace Vandrel {
class IGameSettingsService;
namespace Users {
class IFacebookService;
}
}  // namespace Vandrel

namespace Vandrel::Users {

class CanShowIDFA final : public ICanShowIDFA {
public:
    CanShowIDFA(std::shared_ptr<IGameSettingsService> settings, std::shared_ptr<ITrackingAuthorisation> system)
        : _settings(std::move(settings)), _system(std::move(system)) {}
    Observable<bool> Execute() override;

private:
    std::shared_ptr<IGameSettingsService> _settings;
    std::shared_ptr<ITrackingAuthorisation> _system;
};

class GameIDFAPopupWidget final : public Component, public IGameIDFAPopUpWidget {
public:
    // Must come before OnEnabled, which copies the system into the click handling; a later
    // replacement is not seen until the next enabling.
    void Provide(std::shared_ptr<ITrackingAuthorisation> system, std::shared_ptr<IFacebookService> facebook);
    // Ends after one choice, so a further showing needs a new subscription.
    Observable<Unit> ListenToUserChoice() override { return _finished.TakeOne(); }

private:
    void OnEnabled() override;
    void SetFacebookTrackingMode(IDFAStatus status);
    void EmmitUserChoiceFinished();

    Ref<Button> _agree = Field("agree", &_agree);
    Ref<Button> _decline = Field("decline", &_decline);
    std::shared_ptr<ITrackingAuthorisation> _system;
    std::shared_ptr<IFacebookService> _facebook;
    Subject<Unit> _finished;
    Disposer _asking;
};

}  // namespace Vandrel::Users
