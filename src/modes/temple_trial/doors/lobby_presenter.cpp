/*
 * Decides what the lobby offers: playing the current door, waiting for a lost one, paying for it,
 * or starting a new day. Load draws everything once and then listens to a one-second tick,
 * inventory changes and language changes, each of which refreshes what it affects. Levels and Days
 * hold the state and are read afresh each time; kept here are just the coins last read, whether
 * the player is on the way out, and the running subscriptions. Once _leaving is set, clicks and a
 * new day are ignored.
 */
#include "temple_trial/doors/lobby_presenter.h"

#include "ads/ads_provider.h"
#include "audio/audio.h"
#include "audio/clip_names.h"
#include "backend/player_prefs.h"
#include "backend/try_again.h"
#include "modes/temple_trial.h"
#include "temple_trial/doors/lobby_view.h"
#include "temple_trial/events.h"
#include "temple_trial/rules/days.h"
#include "temple_trial/rules/levels.h"
#include "texts/timer.h"
#include "texts/translator.h"

namespace Vandrel::Modes::TempleTrial {

using Timing::StringTimeFormatter;

namespace {

constexpr const char* tutorialSeen = "tamber_tutorial_showed";

std::string NameOf(const Level& level) { return Translation::Translate("TID_level") + " " + std::to_string(level.LevelId + 1); }

}  // namespace

void LobbyPresenter::Load() {
    _visit->Ads->Hide(Ads::AdsSpaceId::DashboardBanner);
    UpdateLobby();
    ReadCoins();
    ShowTimeLeft();
    Timer(TimeSpan::Zero(), TimeSpan::FromSeconds(1)).Subscribe(_view, [this] { EachSecond(); });
    _visit->Inventory->Changed().Subscribe(_view, [this] { ReadCoins(); });
    Translation::TranslatorProvider::OnLanguageChanged().Subscribe(_view, [this] { UpdatePlay(); });
    _visit->Tell(std::make_shared<TempleTrialLobbyOpenedEvent>());
    const std::string key = tutorialSeen + _visit->UserId;
    // The mark is kept per user and set before the tutorial opens, so one that is broken off
    // doesn't come back by itself. The sound plays at once on later visits, and after the tutorial
    // on the first.
    if (_visit->Prefs->GetInt(key, 0) == 1) {
        _visit->Audio->PlaySfx(Audio::ClipNames::TOLVA_APPEARS);
        return;
    }
    _visit->Prefs->Set(key, 1);
    ShowTutorial();
}

// Having no levels counts as over too, so UpdateLobby deals a fresh set before anything reads
// them.
bool LobbyPresenter::IsDayOver() const { return _visit->Days->IsNewDayChallenge() || _visit->Levels->GetAll().empty(); }

void LobbyPresenter::StartDay() {
    _visit->Days->SetAsNewDay();
    _visit->Levels->Reset();
    _visit->Tell(TempleTrialEventProvider::StartNewChallenge(_visit->Days->GetId()));
}

void LobbyPresenter::UpdateLobby() {
    if (IsDayOver()) StartDay();
    const Maybe<Level> current = _visit->Levels->Current();
    // Bought back before GetAll is read below, so the door is painted as open straight away.
    if (current && current->State == LevelState::Retry && current->GetCooldownToPlay() == TimeSpan::Zero())
        _visit->Levels->BuyBack(current->LevelId);  // waited for, which is as good
    _view->UpdateViewLevels(_visit->Levels->GetAll());
    UpdatePlay();
    if (_visit->Levels->IsComplete()) _view->_completePopup->Show().Subscribe(_popup, [this] { Leave(); });
}

void LobbyPresenter::ShowTimeLeft() {
    const std::string left = StringTimeFormatter::FormatToHoursMinutesAndSeconds(_visit->Days->GetTimeToReset());
    for (const Ref<Text>& timer : _view->_timersToResetDailyChallenge) timer->SetValue(left);
}

// Dates are read anew each time: clocks may jump.
void LobbyPresenter::EachSecond() {
    // Comes first, as the checks below would otherwise work on yesterday's levels.
    if (IsDayOver()) return BeginNewDay();
    ShowTimeLeft();
    const Maybe<Level> current = _visit->Levels->Current();
    if (!current || current->State != LevelState::Retry) return;
    // While the wait lasts just the button's countdown changes; at zero the whole lobby is brought
    // up to date, once the door is no longer Retry this branch is not reached.
    if (current->GetCooldownToPlay() > TimeSpan::Zero()) UpdatePlay();
    else if (!_view->_payLevelPopup->Object()->ActiveSelf()) UpdateLobby();  // else that popup tells when it is time
}

// For the price of a lost door.
void LobbyPresenter::ReadCoins() {
    // Drops a question still under way, so that a late answer can't overwrite a newer amount.
    _asking.Clear();
    UntilThere(_visit->Inventory->GetCurrentAmount("coins")).BoundTo(_view).Subscribe(_asking, [this](std::int64_t coins) {
        _coins = coins;
        UpdatePlay();
    });
}

void LobbyPresenter::UpdatePlay() {
    const Maybe<Level> current = _visit->Levels->Current();
    // Without a current level the first one lends its name to a disabled button.
    if (!current) return _view->ShowPlay("TID_play", NameOf(_visit->Levels->Get(0)), false);
    if (current->State == LevelState::Unlock) return _view->ShowPlay("TID_play", NameOf(*current), true);
    // One way to pay is enough: the coins, the mini shop or a video that is ready. ReadCoins calls
    // back here, so the button follows once the amount is known.
    const bool canBuy = _coins >= _visit->Configuration.PriceFor(*current, _visit->Configuration.UnlockLevelPrice) || _visit->Configuration.IsUsingMiniShop ||
                        _visit->Ads->IsAvailable(Ads::AdsSpaceId::TempleTrialSecondChanceVideoReward);
    const std::string left = StringTimeFormatter::FormatToHoursMinutesAndSeconds(current->GetCooldownToPlay());
    _view->ShowPlay("TID_retry", Translation::Translate("TID_temple_opens_in", {std::to_string(current->LevelId + 1), left}), canBuy);
}

// Whatever is open belongs to the day that is over; so does what is being paid for.
void LobbyPresenter::BeginNewDay() {
    if (_leaving) return;
    _popup.Clear();
    // Asked before StartDay resets the levels. Someone who had finished the old trial gets the new
    // doors without the popup about the reset.
    const bool wasComplete = _visit->Levels->IsComplete();
    StartDay();
    UpdatePlay();
    _view->ResetLevels().Subscribe(_shutting, [this, wasComplete] {
        _view->UpdateViewLevels(_visit->Levels->GetAll());
        if (!wasComplete) _view->_timeResetPopup->Show().Subscribe(_popup);
    });
}

void LobbyPresenter::OnPlayClicked() {
    const Maybe<Level> current = _visit->Levels->Current();
    if (!current || _leaving) return;
    // Asked again here, since up to a second may have passed since the last tick.
    if (IsDayOver()) return BeginNewDay();
    if (current->State == LevelState::Unlock) PlayLevel(current->LevelId);
    else ShowPayLevelPopup(*current);
}

void LobbyPresenter::OnDoorClicked(int levelId) {
    const Maybe<Level> current = _visit->Levels->Current();
    // Other doors don't react. LobbyView passes the door's position, so positions and LevelIds
    // have to agree.
    if (current && current->LevelId == levelId) OnPlayClicked();
}

void LobbyPresenter::ShowPayLevelPopup(const Level& level) {
    _view->_payLevelText->SetValue(Translation::Translate("TID_temple_rockfall_text", {std::to_string(level.LevelId + 1)}));
    // The id is copied because the answer comes later, when the level referred to may be gone.
    // Actions other than Timeout, Coins and Video change nothing.
    _view->_payLevelPopup->Show(_visit, level.LevelId, false).Subscribe(_popup, [this, id = level.LevelId](PayLevelAction action) {
        if (action == PayLevelAction::Timeout) return UpdateLobby();
        if (action != PayLevelAction::Coins && action != PayLevelAction::Video) return;
        _visit->Levels->BuyBack(id);
        PlayLevel(id);
    });
}

void LobbyPresenter::PlayLevel(int levelId) {
    // The exchange gives back the old value, so the first call passes and a double click navigates
    // once. The event counts from 1, the navigator from 0: LevelId 2 is told as 3.
    if (std::exchange(_leaving, true)) return;
    _visit->Tell(TempleTrialEventProvider::NewLevel(levelId + 1, _visit->Days->GetId()));
    _navigator->NavigateToBoard(levelId);
}

void LobbyPresenter::ShowTutorial() {
    _navigator->NavigateToTutorial().Subscribe(_view, [this] { _visit->Audio->PlaySfx(Audio::ClipNames::TOLVA_APPEARS); });
}

void LobbyPresenter::Quit() {
    // Checked here as well as in Leave, or a second press would tell of the resignation twice.
    if (_leaving) return;
    _visit->Tell(TempleTrialEventProvider::ResignChallenge(_visit->Levels->CompletedLevels(), _visit->Days->GetId()));
    Leave();
}

void LobbyPresenter::Leave() {
    if (!std::exchange(_leaving, true)) _navigator->Leave();
}

}  // namespace Vandrel::Modes::TempleTrial
