#include "temple_trial/questions/question_presenter.h"

#include "audio/audio.h"
#include "audio/clip_names.h"
#include "engine/application.h"
#include "engine/log.h"
#include "modes/temple_trial.h"
#include "temple_trial/events.h"
#include "temple_trial/questions/question_view.h"
#include "temple_trial/rules/days.h"
#include "temple_trial/rules/levels.h"
#include "trivia/question_service.h"

namespace Vandrel::Modes::TempleTrial {

using Economy::PowerUpId;
namespace Clips = Audio::ClipNames;

constexpr int RemainSecondsToLowerTimer = 5;

QuestionPresenter::QuestionPresenter(Ref<QuestionView> view, VisitPtr visit, int levelId)
    : _view(std::move(view)), _visit(std::move(visit)), _levelId(levelId) {
    _view->OnOption().Subscribe(_life, [this](int option) { Answer(option); });
    _view->OnCheat().Subscribe(_life, [this] { Answer(_play.RightOption()); });
    for (const PowerUpId powerUp : {PowerUpId::Bomb, PowerUpId::MagicAnswer})
        _view->OnPowerUp(powerUp).Subscribe(_life, [this, powerUp] { UsePowerUp(powerUp); });
    _visit->Inventory->Changed().BoundTo(_view).Subscribe(_life, [this] {
        if (_play.IsOpen()) SetupPowerUps();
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
               _play.Ask(question, _visit->Shuffle->Execute(question));
               _category = category;
               _answered = ReplaySubject<bool>();
               _view->Paint(category);
               _view->Write(question->Definition(), _play.Options(), _play.RightOption(), picture);
               Close();
               SetupPowerUps();
               return _view->ShowIntro().ContinueWith([this] {
                   _play.Open();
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
    _timeRemain = whole;
    _timer.Clear();
    _play.RunTime(TimeSpan::FromSeconds(whole)).BoundTo(_view).Subscribe(_timer, [this, whole](TimeSpan left) {
        if (left <= TimeSpan::Zero()) return OnTimeout();
        const int remain = std::max(1, int(left.TotalSeconds()));
        if (std::exchange(_timeRemain, remain) == remain) return;
        _view->SetTimer(remain, whole);
        if (remain == RemainSecondsToLowerTimer) _view->LowTimePowerUpAnimation();
    });
}

void QuestionPresenter::Close() {
    _play.Close();
    _timer.Clear();
    DisableControls();
}

void QuestionPresenter::DisableControls() {
    _view->EnableOptions(false);
    for (const PowerUpId powerUp : {PowerUpId::Bomb, PowerUpId::MagicAnswer}) _view->EnablePowerUpButton(powerUp, false);
}

void QuestionPresenter::Answer(int index) {
    if (!_play.IsOpen()) return;
    const bool correct = _play.IsRight(index);
    _visit->Audio->PlaySfx(correct ? Clips::SFX_CORRECTO : Clips::SFX_INCORRECTO);
    End(index, correct);
}

void QuestionPresenter::OnTimeout() {
    _timeRemain = 0;
    _view->SetTimer(0, _visit->Configuration.QuestionTimeInSeconds);
    _visit->Audio->PlaySfx(Clips::TIME_IS_UP);
    End(-1, false);
}

void QuestionPresenter::End(int chosen, bool correct) {
    Close();
    _view->ShowAnswerFeedback(chosen, _play.RightOption());
    _visit->Questions->MarkAnswered(_play.Asked(), _category, Trivia::QuestionDifficulty::XLevel, correct);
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
    _visit->Tell(std::make_shared<TempleTrialQuestionAnsweredEvent>(isCorrect, _play.HasUsed(PowerUpId::MagicAnswer), _play.HasUsed(PowerUpId::Bomb),
                                                                    _category));
    _visit->Tell(TempleTrialEventProvider::Answer({.Category = _category,
                                                   .ChallengeId = _visit->Days->GetId(),
                                                   .Win = isCorrect,
                                                   .QuestionId = _play.Asked()->Id(),
                                                   .IsRightAnswerPowerUp = _play.HasUsed(PowerUpId::MagicAnswer),
                                                   .IsBombPowerUp = _play.HasUsed(PowerUpId::Bomb),
                                                   .TimeLeft = _timeRemain,
                                                   .TimeOut = isTimeout,
                                                   .IsImage = _play.Asked()->HasImage(),
                                                   .Level = _levelId + 1}));
}

int QuestionPresenter::PriceOf(PowerUpId powerUp) const {
    const TempleTrialConfiguration& prices = _visit->Configuration;
    return prices.PriceFor(_visit->Levels->Get(_levelId), powerUp == PowerUpId::Bomb ? prices.PricePowerUpBomb : prices.PricePowerUpMagicAnswer);
}

// Whoever has neither stock nor coins sees that it can't be had; without a connection nobody knows.
void QuestionPresenter::SetupPowerUps() {
    _stock.Clear();
    for (const PowerUpId powerUp : {PowerUpId::Bomb, PowerUpId::MagicAnswer}) {
        _view->EnablePowerUpButton(powerUp, _play.MayUse(powerUp));
        _visit->Inventory->GetCurrentAmount(Economy::ToResourceId(powerUp))
            .Zip(_visit->Inventory->GetCurrentAmount("coins"))
            .OrLog()
            .Subscribe(_stock, [this, powerUp](const std::pair<std::int64_t, std::int64_t>& has) {
                const bool affordable = has.first > 0 || has.second >= PriceOf(powerUp) || _visit->Configuration.IsUsingMiniShop;
                _view->SetupPowerUp(powerUp, PriceOf(powerUp), has.first);
                _view->EnablePowerUpButton(powerUp, _play.MayUse(powerUp) && affordable);
            });
    }
}

void QuestionPresenter::UsePowerUp(PowerUpId powerUp) {
    if (!_play.MayUse(powerUp)) return;
    DisableControls();
    _play.Pay(powerUp, _visit->Inventory->ConsumePowerUp(powerUp, PriceOf(powerUp))).Subscribe(_paying, [this, powerUp](Trivia::Payment payment) {
        _view->EnableOptions(true);
        SetupPowerUps();
        if (payment == Trivia::Payment::Done) return Apply(powerUp);
        if (payment == Trivia::Payment::Failed) return _view->ShowNote("TID_question_no_connection");
        *_visit->AsksForMiniShop = _visit->Configuration.IsUsingMiniShop;
        _visit->Tell(std::make_shared<NotEnoughCurrencyForPowerUpEvent>());
    });
}

void QuestionPresenter::Apply(PowerUpId powerUp) {
    if (powerUp == PowerUpId::MagicAnswer) {
        _visit->Audio->PlaySfx(Clips::SFX_MAGIC_ANSWER);
        return Answer(_play.RightOption());
    }
    _visit->Audio->PlaySfx(Clips::SFX_BOMB);
    _view->DiscardOptions(_play.TakenByBomb());
}

}  // namespace Vandrel::Modes::TempleTrial
