#pragma once

#include "streams/subject.h"
#include "temple_trial/visit.h"
#include "trivia/question_in_play.h"

namespace Vandrel::Modes::TempleTrial {

class QuestionView;

// One question after the other: its time, its answer, and what helps.
class QuestionPresenter {
public:
    QuestionPresenter(Ref<QuestionView> view, VisitPtr visit, int levelId);

    void Wait();  // nothing to ask yet
    // One item: whether it was answered right. Its time runs once it can be answered.
    Observable<bool> Show(const Trivia::QuestionPtr& question, QuestionCategory category, const Sprite& picture);
    Observable<bool> OnAnswered() const { return _onAnswered.AsObservable(); }  // as soon as it is told

private:
    void InitializeTimer();
    void Answer(int index);
    void OnTimeout();
    void Close();  // no answer counts any more
    void DisableControls();
    void End(int chosen, bool correct);  // once a question
    void TrackAnswer(bool isCorrect, bool isTimeout) const;
    void UsePowerUp(Economy::PowerUpId powerUp);
    void Apply(Economy::PowerUpId powerUp);
    void SetupPowerUps();
    int PriceOf(Economy::PowerUpId powerUp) const;

    Ref<QuestionView> _view;
    VisitPtr _visit;
    int _levelId;
    Trivia::QuestionInPlay _play;
    QuestionCategory _category = QuestionCategory::None;
    int _timeRemain = 0;  // as shown
    ReplaySubject<bool> _answered;
    Subject<bool> _onAnswered;
    Disposer _timer, _paying, _stock;
    Lifetime _life;
};

}  // namespace Vandrel::Modes::TempleTrial
