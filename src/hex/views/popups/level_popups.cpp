#include "views/popups/level_popups.h"

#include "foundation/analytic_event.h"
#include "foundation/event_parameters.h"
#include "texts/translator.h"

namespace Vandrel::Hex {

namespace {
constexpr float BetweenStars = 0.2f;
}

void UnityLosePopUpView::ShowReason(const std::string& reason) {
    const auto say = [](const Ref<Translation::LocalizedTextMeshPro>& label, const std::string& tid) {
        label->tid = tid;
        label->TextComponent()->SetValue(label->GetLocalizedText());
    };
    if (reason.empty()) return;
    say(_say, "TID_hex_lost_say_" + reason);
    if (reason == "tasks") return;
    say(_title, reason == "lava" ? "TID_hex_lava_title" : "TID_hex_offer_title_no_more_attempts");
    say(_hint, "TID_hex_lost_hint_" + reason);
    _scenes->Show(reason);
}

void UnityResignPopupView::ShowWith(int stars, bool hasTasks) {
    _stake->SetValue(hasTasks     ? Translation::Translate("TID_hex_leave_tasks")
                     : stars == 0 ? Translation::Translate("TID_hex_leave_no_star")
                                  : Translation::TranslateSingularOrPlural("TID_hex_leave_stars", stars));
    for (const Ref<SceneObject>& star : _stars) star->SetActive(stars > 0 && !hasTasks);
}

void UnityStarsPopupViewBase::ShowStars(int amount, float delay) {
    for (int i = 0; i < std::min(amount, int(_stars.size())); ++i)
        Timer(TimeSpan::FromSeconds(delay * float(i))).Subscribe(*this, [star = _stars[std::size_t(i)]] { star->SetActive(true); });
}

void UnityWinPopUpView::ShowWith(int stars, int level, bool isFirst) {
    const std::size_t look = std::size_t(std::clamp(stars, 1, int(_titles.size())) - 1);
    _title->SetValue(Translation::Translate(_titles[look]));
    _level->RefreshByPosition({std::to_string(level)});
    _content->SetValue(Translation::Translate(isFirst ? _tidOnboardingOn : _contents.at(look)));
    _character->SetPicture(_characters.at(look));
    _animator->WaitPlayed("LevelCompletedStars").Subscribe(*this, [this, stars, look] {
        ShowStars(stars, BetweenStars);
        _confetti.at(look)->SetActive(true);
    });
}

void UnityWinPopUpView::ShowChainedWon(int level) {
    _animator->SetController("Animators/HexChainedWon");
    _title->SetValue(Translation::Translate("TID_hex_won_title_tasks"));
    _level->RefreshByPosition({std::to_string(level)});
    _content->SetValue(Translation::Translate("TID_hex_won_tasks"));
    _character->SetPicture(_characters.back());
    _starsPlace->SetActive(false);
    _confetti.back()->SetActive(true);
    _continue->Object()->SetActive(false);
    _animator->WaitPlayed("LevelCompletedStars").Subscribe(*this, [this] { Close(0); });
}

void UnityGoalPopUpView::ShowWith(int stars, int level, bool canClose) {
    _title->RefreshByPosition({std::to_string(level)});
    _close->Object()->SetActive(canClose);
    ShowStars(stars, 0);
}

EventPtr UnityHexTutorialView::GetShowTutorialEvent() {
    return AnalyticEvent::With(AnalyticType::Gameplay, "show_tutorial", false, {{"game_mode", "HexLevel"}});
}
EventPtr UnityHexTutorialView::GetCloseTutorialEvent() {
    return AnalyticEvent::With(AnalyticType::Gameplay, "close_tutorial", false, {{"game_mode", "HexLevel"}, {"page", GetCurrentPage()}});
}

Observable<Unit> UnityHexRulesPopup::Show() {
    _tutorial->OnLoad(EventsProvider::NotifyEvent());
    _tutorial->Show(true).ContinueWith([this] { return _tutorial->Close(); }).Subscribe(*this, [this] { DismissOverlay(); });
    return _gone.AsObservable();
}

void UnityHexRulesPopup::DidUnload() {
    const ReplaySubject<Unit> gone = _gone;
    gone.OnNext();
    gone.OnCompleted();
}

}  // namespace Vandrel::Hex
