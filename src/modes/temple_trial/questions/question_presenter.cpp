#include "temple_trial/questions/question_presenter.h"

#include "engine/application.h"
#include "engine/log.h"
#include "foundation/collections.h"
#include "localisation_audio_ui/clip_names.h"
#include "modes/temple_trial.h"
#include "temple_trial/events.h"
#include "temple_trial/questions/question_view.h"
#include "temple_trial/rules/days.h"
#include "trivia/question_service.h"

namespace Vandrel::Modes::TempleTrial {

using Economy::PowerUpId;
namespace Clips = Audio::ClipNames;

namespace {
constexpr int OptionsToDiscardCount = 2;
constexpr int RemainSecondsToLowerTimer = 5;
}  // namespace

QuestionPresenter::QuestionPresenter(Ref<QuestionView> view, VisitPtr visit, int levelId)
    : _view(std::move(view)), _visit(std::move(visit)), _levelId(levelId) {
    _view->OnOption().Subscribe(_life, [this](int option) { Answer(option); });
    _view->OnCheat().Subscribe(_life, [this] { Answer(GetCorrectAnswerIndex()); });
    for (const PowerUpId powerUp : {PowerUpId::Bomb, PowerUpId::MagicAnswer})
        _view->OnPowerUp(powerUp).Subscribe(_life, [this, powerUp] { UsePowerUp(powerUp); });
    _visit->Inventory->Changed().BoundTo(_view).Subscribe(_life, [this] {
        if (_isOpen) SetupPowerUps();
    });
}

void QuestionPresenter::Wait() {
    Close();
    _view->SetTimer(_visit->Configuration.QuestionTimeInSeconds, _visit->Configuration.QuestionTimeInSeconds);
    _view->Wait();
}

Observable<bool> QuestionPresenter::Show(const Trivia::QuestionPtr& question, QuestionCategory category, const Sprite& picture) {
    return Observable<bool>::Defer([this, question, category, picture] {
               if (Application::DevelopmentBuild()) Log(Severity::Debug, "Solution: " + question->Solution());
               _currentQuestion = question;
               _category = category;
               _bombUsed = _magicAnswerUsed = false;
               _answered = ReplaySubject<bool>();
               _options = _visit->Shuffle->Execute(question);
               _view->Paint(category);
               _view->Write(question->Definition(), _options, GetCorrectAnswerIndex(), picture);
               Close();
               SetupPowerUps();
               return _view->ShowIntro().ContinueWith([this] {
                   _isOpen = true;
                   _view->EnableOptions(true);
                   SetupPowerUps();
                   InitializeTimer();
                   return _answered.AsObservable();
               });
           })
        .BoundTo(_life);
}

void QuestionPresenter::InitializeTimer() {
    const int whole = std::max(1, _visit->Configuration.QuestionTimeInSeconds);
    _timeLeft = TimeSpan::FromSeconds(_timeRemain = whole);
    _timer.Clear();
    EveryUpdate().BoundTo(_view).Subscribe(_timer, [this, whole](TimeSpan passed) {
        if (_isPaying) return;
        _timeLeft -= passed;
        if (_timeLeft <= TimeSpan::Zero()) return OnTimeout();
        const int remain = std::max(1, int(_timeLeft.TotalSeconds()));
        if (std::exchange(_timeRemain, remain) == remain) return;
        _view->SetTimer(remain, whole);
        if (remain == RemainSecondsToLowerTimer) _view->LowTimePowerUpAnimation();
    });
}

int QuestionPresenter::GetCorrectAnswerIndex() const {
    return IndexOf(_options, [this](const std::string& option) { return _currentQuestion->CheckAnswer(option); });
}

void QuestionPresenter::Close() {
    _isOpen = false;
    _timer.Clear();
    _view->EnableOptions(false);
    for (const PowerUpId powerUp : {PowerUpId::Bomb, PowerUpId::MagicAnswer}) _view->EnablePowerUpButton(powerUp, false);
}

void QuestionPresenter::Answer(int index) {
    if (!_isOpen || _isPaying) return;
    const bool correct = _currentQuestion->CheckAnswer(_options.at(std::size_t(index)));
    _visit->PlaySfx(correct ? Clips::SFX_CORRECTO : Clips::SFX_INCORRECTO);
    End(index, correct);
}

void QuestionPresenter::OnTimeout() {
    _timeRemain = 0;
    _view->SetTimer(0, _visit->Configuration.QuestionTimeInSeconds);
    _visit->PlaySfx(Clips::TIME_IS_UP);
    End(-1, false);
}

void QuestionPresenter::End(int chosen, bool correct) {
    Close();
    _view->ShowAnswerFeedback(chosen, GetCorrectAnswerIndex());
    _visit->Questions->MarkAnswered(_currentQuestion, _category, Trivia::QuestionDifficulty::XLevel, correct);
    TrackAnswer(correct, chosen < 0);
    Timer(TimeSpan::FromSeconds(0.6))
        .ContinueWith([this, correct, chosen] {
            _onAnswered.OnNext(correct);
            return correct ? _view->ShowCorrect() : _view->ShowIncorrect(chosen < 0);
        })
        .ContinueWith([this] { return _view->Hide(); })
        .OrLog()
        .Subscribe(
            _life, [] {}, [] {},
            [answered = _answered, correct] {
                const ReplaySubject<bool> kept = answered;  // who hears it goes on to the next question
                kept.OnNext(correct);
                kept.OnCompleted();
            });
}

void QuestionPresenter::TrackAnswer(bool isCorrect, bool isTimeout) const {
    _visit->Tell(std::make_shared<TempleTrialQuestionAnsweredEvent>(isCorrect, _magicAnswerUsed, _bombUsed, _category));
    _visit->Tell(TempleTrialEventProvider::Answer({.Category = _category,
                                                   .ChallengeId = _visit->Days->GetId(),
                                                   .Win = isCorrect,
                                                   .QuestionId = _currentQuestion->Id(),
                                                   .IsRightAnswerPowerUp = _magicAnswerUsed,
                                                   .IsBombPowerUp = _bombUsed,
                                                   .TimeLeft = _timeRemain,
                                                   .TimeOut = isTimeout,
                                                   .IsImage = _currentQuestion->HasImage(),
                                                   .Level = _levelId + 1}));
}

int QuestionPresenter::PriceOf(PowerUpId powerUp) const {
    return powerUp == PowerUpId::Bomb ? _visit->Configuration.PricePowerUpBomb : _visit->Configuration.PricePowerUpMagicAnswer;
}

// Whoever has neither stock nor coins sees that it can't be had.
void QuestionPresenter::SetupPowerUps() {
    _stock.Clear();
    for (const PowerUpId powerUp : {PowerUpId::Bomb, PowerUpId::MagicAnswer})
        _visit->Inventory->GetCurrentAmount(Economy::ToResourceId(powerUp))
            .Zip(_visit->Inventory->GetCurrentAmount("coins"))
            .OrLog()
            .Subscribe(_stock, [this, powerUp](const std::pair<std::int64_t, std::int64_t>& has) {
                const bool affordable = has.first > 0 || has.second >= PriceOf(powerUp) || _visit->Configuration.IsUsingMiniShop;
                _view->SetupPowerUp(powerUp, PriceOf(powerUp), has.first);
                _view->EnablePowerUpButton(powerUp, _isOpen && !_isPaying && !Used(powerUp) && affordable);
            });
}

// The question waits while it is paid for, so that nobody pays for one that is over.
void QuestionPresenter::UsePowerUp(PowerUpId powerUp) {
    if (!_isOpen || _isPaying || Used(powerUp)) return;
    _isPaying = true;
    _view->EnableOptions(false);
    SetupPowerUps();
    const auto end = [this] {
        _isPaying = false;
        _view->EnableOptions(true);
    };
    _visit->Inventory->ConsumePowerUp(powerUp, PriceOf(powerUp))
        .Take(1)
        .DefaultIfEmpty(false)
        .Subscribe(
            _paying,
            [this, end, powerUp](bool paid) {
                end();
                if (paid) return Apply(powerUp);
                SetupPowerUps();
                *_visit->AsksForMiniShop = _visit->Configuration.IsUsingMiniShop;
                _visit->Tell(std::make_shared<NotEnoughCurrencyForPowerUpEvent>());
            },
            [this, end](const std::exception& error) {
                Log(Severity::Warning, std::string("power-up not paid: ") + error.what());
                end();
                SetupPowerUps();
                _view->ShowNote("TID_question_no_connection");
            });
}

void QuestionPresenter::Apply(PowerUpId powerUp) {
    Used(powerUp) = true;
    SetupPowerUps();
    if (powerUp == PowerUpId::MagicAnswer) {
        _visit->PlaySfx(Clips::SFX_MAGIC_ANSWER);
        return Answer(GetCorrectAnswerIndex());
    }
    _visit->PlaySfx(Clips::SFX_BOMB);
    std::vector<int> wrong;
    for (int i = 0; i < int(_options.size()); ++i)
        if (i != GetCorrectAnswerIndex()) wrong.push_back(i);
    Shuffle(wrong);
    wrong.resize(std::min(wrong.size(), std::size_t(OptionsToDiscardCount)));
    _view->DiscardOptions(wrong);
}

}  // namespace Vandrel::Modes::TempleTrial
