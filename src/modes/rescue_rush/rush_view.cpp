#include "rescue_rush/rush_view.h"

#include "audio/audio.h"
#include "audio/clip_names.h"
#include "engine/input.h"
#include "engine/object.h"
#include "foundation/scene_extensions.h"
#include "texts/translator.h"
#include "trivia/board_questions.h"
#include "trivia/category_look.h"

namespace Vandrel::Modes::RescueRush {

namespace Clips = Audio::ClipNames;

namespace {
Colour OfMap(const std::vector<Colour>& colours, int map) { return colours.at(std::size_t(std::max(0, map - 1)) % colours.size()); }
}  // namespace

void RushView::OnCreated() {
    SubscribeToNativeBack(Object(), [] {});  // a rescue can't be left
    _rushWinButton->Object()->SetActive(false);
    _rushWinButton->Clicked().Subscribe(*this, [this] {
        _correctAnswersIndex = _correctAnswersRequired - 1;
        _onAutoWinSelected.OnNext();
    });
    for (int i = 0; i < int(_options.size()); ++i) _options[std::size_t(i)]->Setup(i, [this](int option) { Press(option); });
    Input::Shortcuts().Subscribe(*this, [this](const std::string& typed) { Trivia::PressByKey(_options, typed); });
    _rightAnswerButton->Clicked().Subscribe(*this, [this] {
        EnableButtons(false);
        Audio::PlaySfx(Clips::RUSH_VIEW_CORRECT_SFX);
        _onPowerUpSelected.OnNext(PowerUpId::MagicAnswer);
    });
    _skipQuestionButton->OnClickAsObservable().Subscribe(*this, [this] {
        EnableButtons(false);
        Audio::PlaySfx(Clips::RUSH_PASS_SFX);
        _onSkipButtonSelected.OnNext();
    });
}

Observable<Unit> RushView::Play(const char* trigger, const char* state) {
    _animator->SetTrigger(trigger);
    return _animator->WaitPlayed(state);
}

void RushView::EnableButtons(bool on) {
    for (const Ref<Trivia::QuestionOptionView>& option : _options) on ? option->Enable() : option->Disable();
    _rightAnswerButton->SetInteractable(on);
    on ? _skipQuestionButton->Enable() : _skipQuestionButton->Disable();
}

void RushView::Press(int option) {
    EnableButtons(false);
    Audio::PlaySfx(Clips::QUESTION_BUTTON_PRESS_SFX);
    _onAnswerSelected.OnNext(option);
}

Observable<Unit> RushView::ShowQuestion(const std::string& question, const std::vector<std::string>& options, int right) {
    return Observable<Unit>::Defer([this, question, options, right] {
               _right = right;
               _questionLabel->SetValue(question);
               ShowOptions(options);
               EnableButtons(true);
               return Play("in", "QuendaleLemmaIn");
           })
        .BoundTo(*this);
}

void RushView::ShowOptions(const std::vector<std::string>& options) {
    std::vector<Ref<SceneObject>> buttons;
    for (std::size_t i = 0; i < _options.size(); ++i) {
        const Ref<Trivia::QuestionOptionView>& option = _options[i];
        option->ResetAnimationState();
        option->SetVisible(i < options.size());
        if (i < options.size()) option->SetText(options[i]);
        buttons.push_back(option->Tappable());
    }
    Trivia::TellAnswers(buttons, _right);
}

void RushView::SetImage(const Sprite& image) {
    _imageLabel->SetPicture(image);
    _imageLabel->Object()->SetActive(bool(image));  // until it comes the frame is empty, not white
    _arrangement->ArrangeFor(true);
}

void RushView::HideImage() { _arrangement->ArrangeFor(false); }

void RushView::SetColorBackground(int currentMap, bool isBoss) {
    _background->SetTint(isBoss ? _bossBackgroundColor : OfMap(_backgroundColors, currentMap));
}
void RushView::SetColorBackgroundCoin(int currentMap, bool isBoss) {
    _coinsBackground->SetTint(isBoss ? _bossCoinBackgroundColor : OfMap(_coinBackgroundColors, currentMap));
}

void RushView::SetTimer(int timeRemain) {
    _timerView->UpdateTime(timeRemain);
    _rushHeaderCharacterView->UpdateProgress(float(1 - timeRemain / _maxTimerValue));
    if (timeRemain < 2) EnableButtons(false);  // the last second takes no answer
}
void RushView::DecreaseTimer(int amount, int currentTime) {
    _timerView->DecreaseTime(amount);
    SetTimer(currentTime);
}
void RushView::IncreaseTimer(int amount, int currentTime) {
    _timerView->IncreaseTime(amount);
    SetTimer(currentTime);
}
void RushView::SetMaxTimerValueInSeconds(double timeInSeconds) {
    _maxTimerValue = std::max(1.0, timeInSeconds);
    _timerView->SetMaxTimerValue(_maxTimerValue);
}

void RushView::UsePowerUp(PowerUpId powerUpId) {
    EnableButtons(false);
    _options.at(std::size_t(_right))->Enchant().Subscribe(*this, [this, powerUpId] { _onPowerUpConsumed.OnNext(powerUpId); });
}

void RushView::UpdateMagicAnswerCost(int configPowerUpPrice, std::int64_t powerUpStock) {
    _rightAnswer->SetUp(Economy::PowerUpId::MagicAnswer, configPowerUpPrice, powerUpStock);
}

// The magic stays out of reach for this question, the answers don't.
void RushView::ShowCannotAffordPowerUp() {
    EnableButtons(true);
    _rightAnswerButton->SetInteractable(false);
    ShowNote("TID_question_not_enough_coins");
}

void RushView::ShowPowerUpNotPaid() {
    EnableButtons(true);
    ShowNote("TID_question_no_connection");
}

void RushView::ShowNote(const char* tid) {
    _note->SetValue(Translation::Translate(tid));
    _notes->Play("FeedbackNotEnough");
    Audio::PlaySfx(Clips::HOLE_WARNING_SFX);
}

void RushView::Show() {
    Object()->SetActive(true);
    _rushHeaderCharacterView->StartAnimation();
}

Observable<Unit> RushView::Hide() {
    return Observable<Unit>::Defer([this] { return Play("out", "QuendaleLemmaOut"); })
        .DoOnCompleted([this] { Object()->SetActive(false); })
        .BoundTo(*this);
}

void RushView::SetCorrectAnswersRequired(int correctAnswersRequired) {
    _correctAnswersIndex = 0;
    _correctAnswersRequired = correctAnswersRequired;
    _streaksContainerView->UnlockLevelsTill(0, correctAnswersRequired);
}

void RushView::Paint(Trivia::QuestionCategory category) {
    Trivia::PaintCategory(Object(), category);
    for (const Ref<Trivia::QuestionOptionView>& option : _options) option->Paint(category);
}

void RushView::SetCharacterAndClockByCategory(Trivia::QuestionCategory category) {
    Paint(category);
    _rushHeaderCharacterView->SetCharacter(category);
}
void RushView::SetBossMapAndClock(int currentMap, Trivia::QuestionCategory category) {
    Paint(category);
    _rushHeaderCharacterView->SetBossMap(currentMap);
}
void RushView::ShowCharacterForBoss(int currentMap, Trivia::QuestionCategory category) {
    _rushHeaderCharacterView->ShowCharacterForBoss(currentMap, category);
}

void RushView::LemmaRefreshAnimation() {
    const bool done = _correctAnswersIndex == _correctAnswersRequired;
    _animator->SetTrigger(done ? "lastQuestion" : "refresh");
    if (!done) Audio::PlaySfx(Clips::RUSH_SHOW_QUESTIONS_SFX);
}

Observable<Unit> RushView::ShowIncorrectAnswerFeedback(int chosen) {
    return Observable<Unit>::Defer([this, chosen] {
               Audio::PlaySfx(Clips::RUSH_VIEW_WRONG_SFX);
               _incorrectLabel->SetValue(Trivia::Consolation());
               _options.at(std::size_t(chosen))->ShowIncorrect();
               _options.at(std::size_t(_right))->ShowCorrect(false);
               for (const Ref<Trivia::QuestionOptionView>& option : _options) option->Rest();
               return Play("answerIncorrect", "QuendaleLemmaIncorrect");
           })
        .BoundTo(*this);
}

Observable<Unit> RushView::ShowCorrectAnswerFeedback(int chosen) {
    return Observable<Unit>::Defer([this, chosen] {
               Audio::PlaySfx(Clips::RUSH_VIEW_CORRECT_SFX);
               _correctLabel->SetValue(Trivia::Praise());
               ++_correctAnswersIndex;
               _options.at(std::size_t(chosen))->ShowCorrect(true);
               for (const Ref<Trivia::QuestionOptionView>& option : _options) option->Rest();
               _streaksContainerView->UnlockLevelsTill(_correctAnswersIndex, _correctAnswersRequired);
               return Play("answerCorrect", "QuendaleLemmaCorrect");
           })
        .BoundTo(*this);
}

}  // namespace Vandrel::Modes::RescueRush
