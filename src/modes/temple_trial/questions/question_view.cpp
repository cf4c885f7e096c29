#include "temple_trial/questions/question_view.h"

#include "engine/application.h"
#include "engine/input.h"
#include "engine/object.h"
#include "texts/translator.h"
#include "trivia/board_questions.h"

namespace Vandrel::Modes::TempleTrial {

void QuestionView::OnCreated() {
    _cheat->Object()->SetActive(Application::DevelopmentBuild());
    for (int i = 0; i < int(_options.size()); ++i) _options[std::size_t(i)]->Setup(i, [this](int option) { _onOption.OnNext(option); });
    Input::Shortcuts().Subscribe(*this, [this](const std::string& typed) { Trivia::PressByKey(_options, typed); });
}

void QuestionView::Write(const std::string& ask, const std::vector<std::string>& options, int right, const Sprite& picture) {
    _ask->SetValue(ask);
    _picture->SetPicture(picture);
    _arrangement->ArrangeFor(bool(picture));
    std::vector<Ref<SceneObject>> buttons;
    for (std::size_t i = 0; i < _options.size(); ++i) {
        _options[i]->ResetAnimationState();
        _options[i]->SetVisible(i < options.size());
        if (i < options.size()) _options[i]->SetText(options[i]);
        buttons.push_back(_options[i]->Tappable());
    }
    Trivia::TellAnswers(buttons, right);
}

void QuestionView::Paint(Trivia::QuestionCategory category) {
    for (const Ref<Trivia::QuestionOptionView>& option : _options) option->Paint(category);
}

void QuestionView::EnableOptions(bool on) {
    _cheat->SetInteractable(on);
    for (const Ref<Trivia::QuestionOptionView>& option : _options) on ? option->Enable() : option->Disable();
}

void QuestionView::SetTimer(int seconds, int of) {
    _timer->SetMaxTimerValue(of);
    _timer->UpdateTime(seconds);
}

void QuestionView::SetupPowerUp(Economy::PowerUpId powerUp, int price, std::int64_t stock) {
    (powerUp == Economy::PowerUpId::Bomb ? _bomb : _magic)->SetUp(powerUp, price, stock);
}

void QuestionView::LowTimePowerUpAnimation() {
    for (const Ref<Animator>& animator : _powerUpAnimators) animator->SetTrigger("PowerUpTimeLimitFeedback");
}

void QuestionView::DiscardOptions(const std::vector<int>& options) {
    TimeSpan after;
    for (const int option : options) {
        _options.at(std::size_t(option))->Discard(after);
        after += TimeSpan::FromMilliseconds(200);
    }
}

void QuestionView::ShowAnswerFeedback(int chosen, int right) {
    if (chosen >= 0 && chosen != right) _options.at(std::size_t(chosen))->ShowIncorrect();
    if (right >= 0) _options.at(std::size_t(right))->ShowCorrect(chosen == right);
    for (const Ref<Trivia::QuestionOptionView>& option : _options) option->Rest();
}

Observable<Unit> QuestionView::ShowCorrect() {
    _praise->SetValue(Trivia::Praise());
    _wasRight = true;
    return Play("Correct");
}

Observable<Unit> QuestionView::ShowIncorrect(bool timeout) {
    _consolation->SetValue(timeout ? Translation::Translate("time_is_up") : Trivia::Consolation());
    _wasRight = false;
    return Play("Incorrect");
}

void QuestionView::ShowNote(const char* tid) {
    _note->SetValue(Translation::Translate(tid));
    _notes->Play("FeedbackNotEnough");
}

}  // namespace Vandrel::Modes::TempleTrial
