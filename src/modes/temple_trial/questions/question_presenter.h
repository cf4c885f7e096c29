#pragma once

#include "economy/power_up.h"
#include "streams/subject.h"
#include "temple_trial/visit.h"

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
    void Close();                        // no answer counts any more
    void End(int chosen, bool correct);  // once a question
    void TrackAnswer(bool isCorrect, bool isTimeout) const;
    void UsePowerUp(Economy::PowerUpId powerUp);
    void Apply(Economy::PowerUpId powerUp);
    void SetupPowerUps();
    bool& Used(Economy::PowerUpId powerUp) { return powerUp == Economy::PowerUpId::Bomb ? _bombUsed : _magicAnswerUsed; }
    int PriceOf(Economy::PowerUpId powerUp) const;
    int GetCorrectAnswerIndex() const;

    Ref<QuestionView> _view;
    VisitPtr _visit;
    int _levelId;
    Trivia::QuestionPtr _currentQuestion;
    QuestionCategory _category = QuestionCategory::None;
    std::vector<std::string> _options;
    bool _isOpen = false, _isPaying = false, _bombUsed = false, _magicAnswerUsed = false;
    TimeSpan _timeLeft;
    int _timeRemain = 0;  // as shown
    ReplaySubject<bool> _answered;
    Subject<bool> _onAnswered;
    Disposer _timer, _paying, _stock;
    Lifetime _life;
};

}  // namespace Vandrel::Modes::TempleTrial
