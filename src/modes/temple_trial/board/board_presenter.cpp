#include "temple_trial/board/board_presenter.h"

#include "ads/ads_provider.h"
#include "audio/audio.h"
#include "audio/clip_names.h"
#include "modes/temple_trial.h"
#include "shell/waiting.h"
#include "temple_trial/board/board_view.h"
#include "temple_trial/events.h"
#include "temple_trial/rules/code.h"
#include "temple_trial/rules/days.h"
#include "temple_trial/rules/levels.h"

namespace Vandrel::Modes::TempleTrial {

namespace Clips = Audio::ClipNames;

namespace {
const TimeSpan untilTheNextHint = TimeSpan::FromSeconds(0.6);  // a second tap of the same finger buys none
const TimeSpan untilABannerIsLate = TimeSpan::FromSeconds(0.5);
constexpr const char* hintVideo = Ads::AdsSpaceId::RewardedTempleTrialMagicWand;

const char* SoundOf(GemResult result) {
    switch (result) {
        case GemResult::CorrectPosition: return Clips::CORRECT_GEM;
        case GemResult::IncorrectPosition: return Clips::SWAP_GEM;
        case GemResult::Wrong: return Clips::WRONG_GEM;
        case GemResult::Unknown: return Clips::UNKNOWN_GEM;
    }
    throw std::out_of_range("result");
}
}  // namespace

const Row& BoardPresenter::GetCode() const { return _visit->Code->GetCode(); }

void BoardPresenter::StartGame() {
    *_visit->AsksForMiniShop = false;  // that was in another game
    _visit->Code->GenerateCodeWith(_visit->Levels->Get(_levelId).CodeLength);
    _view->ShowBoard(int(GetCode().size()));
    Close();
    OpenRow();
    _visit->Inventory->Changed().Subscribe(_view, [this] { SetupRevealPowerUp(); });
}

void BoardPresenter::Open() {
    _isOpen = true;
    Update();
}

void BoardPresenter::Close() {
    _isOpen = false;
    Update();
}

void BoardPresenter::Update() {
    _view->EnableInput(_isOpen, _isOpen && !_currentInput.empty());
    SetupRevealPowerUp();
}

// A banner keeps the player company while a row is filled. It is there when the row opens, or stays away: what makes room for
// it would move under the finger.
void BoardPresenter::OpenRow() {
    for (const int slot : _known) _view->RowAt(_currentRow)->RevealCategory(slot, GetCode().at(std::size_t(slot)));
    _view->UpdateViewRowSelected(_currentRow, 0);
    const auto no = [] { return Observable<bool>::Return(false); };
    _visit->Ads->Show(Ads::AdsSpaceId::DashboardBanner, "TempleTrial")
        .Timeout(untilABannerIsLate)
        .Catch(no)
        .DefaultIfEmpty(false)
        .Take(1)
        .Subscribe(_banner, [this](bool shown) {
            if (!shown) _visit->Ads->Hide(Ads::AdsSpaceId::DashboardBanner);
            Open();
        });
}

void BoardPresenter::OnCategorySelected(QuestionCategory gem) {
    if (!_isOpen) return;
    _visit->Audio->PlaySfx(Clips::PLACE_GEM);
    if (_currentInput.size() >= GetCode().size()) return;
    _view->RowAt(_currentRow)->SetSlotAt(int(_currentInput.size()), gem);
    _currentInput.push_back(gem);
    _view->RowAt(_currentRow)->SetRowSelected(int(_currentInput.size()));
    Update();
}

void BoardPresenter::OnUndo() {
    if (!_isOpen || _currentInput.empty()) return;
    _visit->Audio->PlaySfx(Clips::SFX_UI_BACK);
    _currentInput.pop_back();
    _view->RowAt(_currentRow)->ClearSlotAt(int(_currentInput.size()));
    _view->RowAt(_currentRow)->SetRowSelected(int(_currentInput.size()));
    Update();
}

void BoardPresenter::OnSend() {
    if (!_isOpen) return;
    if (_currentInput.size() < GetCode().size()) {
        _visit->Audio->PlaySfx(Clips::WRONG_ANSWER_SFX);
        return _view->ShowInvalidWordFeedback(_currentRow);
    }
    _marks.Clear();  // those of the row above are all there now
    Close();
    _banner.Clear();
    _visit->Ads->Hide(Ads::AdsSpaceId::DashboardBanner);
    _visit->Audio->PlaySfx(Clips::SEND_GEMS);
    if (_visit->Code->IsCorrectCode(_currentInput)) return HandleWinLevel();
    std::vector<int> open;
    for (int i = 0; i < int(_currentInput.size()); ++i)
        if (!_found.contains(i) || _currentInput[std::size_t(i)] != GetCode()[std::size_t(i)]) open.push_back(i);
    _view->RowAt(_currentRow)
        ->MarkAsAway(open)
        .ContinueWith([this, open] { return _view->_triviaView->StartTrivia(_currentInput, open); })
        .Subscribe(
            _view, [this](const std::vector<AnswerResult>& answers) { OnQuestionsAnswered(answers); },
            [this](const std::exception_ptr& error) {  // there are no questions: the door stays as it was
                LogStreamError("the questions of a row", error);
                _navigator->NavigateToLobby();
            });
}

void BoardPresenter::OnQuestionsAnswered(const std::vector<AnswerResult>& answers) {
    _totalQuestionsShown += int(answers.size());
    _correctAnswersCount += int(std::count_if(answers.begin(), answers.end(), [](const AnswerResult& one) { return one.IsCorrectAnswer; }));
    const std::vector<GemResult> result = ActionGetCodeResult(GetCode(), answers);
    for (int i = 0; i < int(result.size()); ++i)
        if (result[std::size_t(i)] == GemResult::CorrectPosition) _found.insert(i), _known.insert(i);
    _lastAnswers = answers;
    _currentInput.clear();
    _hasShownVideo = false;
    const bool isLast = _currentRow + 1 == RowsOfBoard;
    _view->RowAt(_currentRow)
        ->ShowCodeResult(result, [this](GemResult gem) { _visit->Audio->PlaySfx(SoundOf(gem), 0.9f); })
        .Subscribe(_marks, [this, isLast] {
            const bool asksForShop = std::exchange(*_visit->AsksForMiniShop, false);  // after the last row the offer leads there
            if (isLast) return ShowSecondChance();
            if (asksForShop) _visit->Tell(std::make_shared<ShowMiniShopEvent>("tamber_question_pu"));
        });
    ++_currentRow;
    if (!isLast) OpenRow();
}

Maybe<int> BoardPresenter::CalculateRevealCategoryPosition() const {
    for (int slot = int(_currentInput.size()); slot < int(GetCode().size()); ++slot)
        if (!_known.contains(slot)) return slot;
    return Nothing;
}

int BoardPresenter::PriceOfHint() const {
    return _visit->Configuration.PriceFor(_visit->Levels->Get(_levelId), _visit->Configuration.PriceRevealPowerUp);
}

// One hint a row for a video, further ones for coins.
void BoardPresenter::SetupRevealPowerUp() {
    const bool open = _isOpen && CalculateRevealCategoryPosition();
    const int price = PriceOfHint();
    _hintForVideo = _visit->GivesHintsForVideos && !_hasShownVideo && _visit->Ads->IsAvailable(hintVideo);
    _hint.Clear();
    _view->SetupRevealPowerUp(open && _hintForVideo, price, _hintForVideo);
    if (!open || _hintForVideo) return;
    // Without a connection nobody knows: whoever asks for a hint is told so.
    _visit->Inventory->GetCurrentAmount("coins").OrLog().DefaultIfEmpty(price).Subscribe(_hint, [this, price](std::int64_t coins) {
        _view->SetupRevealPowerUp(coins >= price || _visit->Configuration.IsUsingMiniShop, price, false);
    });
}

// The row waits meanwhile: what is paid for is told of the socket for which it was asked.
void BoardPresenter::RevealCategory() {
    const Maybe<int> slot = CalculateRevealCategoryPosition();
    if (!_isOpen || !slot) return;
    const bool forVideo = _hintForVideo;
    Close();
    if (forVideo) {
        _visit->Ads->Show(hintVideo, "TempleTrial").Take(1).OrLog().DefaultIfEmpty(false).Subscribe(_view, [this, slot](bool seen) {
            _visit->Tell(TempleTrialEventProvider::ShowVideoRewardAnalyticEvent({seen, 0, "pay_reveal"}));
            _hasShownVideo |= seen;
            seen ? RevealCategoryAt(*slot, 0) : Open();
        });
        return;
    }
    const int price = PriceOfHint();
    Shell::Awaited(_visit->Inventory->Subtract("coins", price, SpentSource::PayReveal), Shell::ShowSpinner)
        .DefaultIfEmpty(false)
        .Subscribe(
            _view,
            [this, slot, price](bool paid) {
                if (paid) return RevealCategoryAt(*slot, price);
                _visit->Tell(std::make_shared<ShowMiniShopEvent>("tamber_board_pu"));
                Open();
            },
            [this](const std::exception_ptr& error) {
                _visit->TellError(error);
                Open();
            });
}

void BoardPresenter::RevealCategoryAt(int slot, int spentCoins) {
    _known.insert(slot);
    _visit->Tell(TempleTrialEventProvider::RevealCategory(spentCoins, _levelId + 1, _visit->Days->GetId(), int(_known.size()), spentCoins == 0));
    _visit->Audio->PlaySfx(Clips::POWERUP_CHARGE_SFX);
    _view->ShowRevealFeedback();
    _view->RowAt(_currentRow)->RevealCategory(slot, GetCode().at(std::size_t(slot)));
    Timer(untilTheNextHint).Subscribe(_view, [this] { Open(); });
}

// Lost while the offer stands, so that leaving the game then keeps it so.
void BoardPresenter::ShowSecondChance() {
    _visit->Levels->MarkAsLost(_levelId);
    _view->_secondChance->Show(_visit, _levelId, true).Subscribe(_view, [this](PayLevelAction action) {
        if (action == PayLevelAction::Coins || action == PayLevelAction::Video) return GoOn();
        _visit->Levels->ClearSecondChancePrice(_levelId);
        NotifyLevelFinished(false, 0);
        ShowEndGame();
    });
}

void BoardPresenter::GoOn() {
    _currentRow = 0;
    Row lastInput;
    for (const AnswerResult& answer : _lastAnswers) lastInput.push_back(answer.Category);
    _view->ResetRowsAfterSecondChance(lastInput).Subscribe(_view, [this, answers = _lastAnswers] { OnQuestionsAnswered(answers); });
}

void BoardPresenter::ShowEndGame() {
    _view->_endGamePopUp->Show(GetCode()).ContinueWith([this] { return _visit->ShowInterstitial(); }).Subscribe(_view, [this] {
        _visit->Levels->AvailableVideoRewardForLevel(_levelId);
        _navigator->NavigateToLobby();
    });
}

// The door and its coins go to the disk together: a kill neither loses nor doubles them.
void BoardPresenter::HandleWinLevel() {
    _visit->Levels->MarkAsComplete(_levelId);
    const int reward = _visit->Levels->Get(_levelId).Reward;
    _visit->Inventory->AddReward(reward);
    NotifyLevelFinished(true, reward);
    _visit->Audio->PlaySfx(Clips::CODE_COMPLETED, 0.9f);
    _visit->Audio->PlaySfx(Clips::WIN_ROUND);
    const bool isLast = _visit->Levels->IsLastLevel(_levelId);
    const Ref<WinPopUp> popup = isLast ? _view->_correctLastWordPopup : _view->_correctWordPopup;
    _view->RowAt(_currentRow)
        ->MarkAsWin()
        .ContinueWith([this, popup, reward] { return popup->Show(GetCode(), reward); })
        .ContinueWith([this] { return _visit->ShowInterstitial(); })
        .Subscribe(_view, [this, isLast] {
            if (!isLast) return _navigator->NavigateToLobby();
            _visit->Tell(TempleTrialEventProvider::ResignChallenge(_visit->Levels->CompletedLevels(), _visit->Days->GetId()));
            _navigator->Leave();
        });
}

void BoardPresenter::NotifyLevelFinished(bool win, int reward) const {
    const TempleTrialEventProvider::LevelEnd end{.Level = _levelId + 1,
                                                 .ChallengeId = _visit->Days->GetId(),
                                                 .Win = win,
                                                 .Reward = reward,
                                                 .Tries = _currentRow + 1,
                                                 .CorrectAnswersCount = _correctAnswersCount,
                                                 .TotalQuestionsShown = _totalQuestionsShown};
    _visit->Tell(TempleTrialEventProvider::FinishLevel(end));
    _visit->Tell(TempleTrialEventProvider::FinishedGame(end));
}

void BoardPresenter::AskToQuit() {
    if (!_isOpen || _view->_quitConfirmationPopup->IsBeingShown()) return;
    _view->_quitConfirmationPopup->Show().Subscribe(_view, [this](bool stays) {
        if (!stays) Quit();
    });
}

// Not once a row is sent: its questions would run out of time beneath the lesson.
void BoardPresenter::ShowTutorial() {
    if (_isOpen) _navigator->NavigateToTutorial().Subscribe(_view);
}

void BoardPresenter::Quit() {
    if (!_isOpen) return;
    _marks.Clear();
    Close();
    _visit->ShowInterstitial().Subscribe(_view, [this] {
        _visit->Levels->MarkAsLost(_levelId);
        _visit->Levels->ClearSecondChancePrice(_levelId);
        _visit->Tell(TempleTrialEventProvider::ResignLevel(_levelId + 1, _visit->Days->GetId()));
        _navigator->NavigateToLobby();
    });
}

}  // namespace Vandrel::Modes::TempleTrial
