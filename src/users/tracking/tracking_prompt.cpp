/*
 * Decides whether the game's tracking question may appear, and handles its two buttons. Agreeing
 * goes on to the system's request, declining skips it; both paths report the choice, set
 * Facebook's mode and then signal the end.
 */
#include "tracking/tracking_prompt.h"

#include "analytics/event_catalogue.h"
#include "backend/game_settings.h"
#include "users/facebook.h"

namespace Vandrel::Users {
namespace {

void Report(const char* event, IDFAStatus choice) {
    EventsProvider::NotifyEvent()->Execute(Analytics::ConversionEventsProvider::NativeIDFAShown(event, choice));
}

}  // namespace

Observable<bool> CanShowIDFA::Execute() {
    return Observable<bool>::Start([settings = _settings, system = _system] {
        if (settings->GetBool("idfa_feature_enable_since_ios14", false)) system->EnablePromptSinceIOS14();
        // The order matters: CanShowPrePrompt may record a showing, so a switched-off feature must
        // not reach it.
        return settings->GetBool("idfa_feature", false) && system->CanShowPrePrompt();
    });
}

void GameIDFAPopupWidget::Provide(std::shared_ptr<ITrackingAuthorisation> system, std::shared_ptr<IFacebookService> facebook) {
    _system = std::move(system);
    _facebook = std::move(facebook);
}

void GameIDFAPopupWidget::OnEnabled() {
    // Drops subscriptions from an earlier enabling, so that one click is not handled twice.
    _asking.Clear();
    _agree->Clicked()
        .TakeOne()
        .Do([] { Report("idfa_show_pre_prompt", IDFAStatus::Authorized); })
        .SelectMany([system = _system] { return system->Request(); })
        .Subscribe(_asking, [this](IDFAStatus status) {
            Report("idfa_show_native_prompt", status);
            SetFacebookTrackingMode(status);
            EmmitUserChoiceFinished();
        });
    _decline->Clicked().TakeOne().Subscribe(_asking, [this] {
        Report("idfa_show_pre_prompt", IDFAStatus::Denied);
        SetFacebookTrackingMode(IDFAStatus::Denied);
        EmmitUserChoiceFinished();
    });
}

void GameIDFAPopupWidget::SetFacebookTrackingMode(IDFAStatus status) {
    // Denied and NotDeterminated limit tracking, Authorized and NotSupported allow it. Other
    // statuses, such as Restricted, leave the mode as it was.
    const bool limited = status == IDFAStatus::Denied || status == IDFAStatus::NotDeterminated;
    if (limited || status == IDFAStatus::Authorized || status == IDFAStatus::NotSupported) _facebook->EnableTrackingMode(!limited);
}

void GameIDFAPopupWidget::EmmitUserChoiceFinished() {
    // Ends both buttons' subscriptions before listeners hear of the choice.
    _asking.Clear();
    _finished.OnNext();
}

}  // namespace Vandrel::Users
