#pragma once

#include "economy/user_resources.h"
#include "rescue_rush/rush.h"
#include "streams/lifetime.h"
#include "streams/subject.h"
#include "trivia/question_in_play.h"

namespace Vandrel::Modes::RescueRush {

struct RushParts {
    std::shared_ptr<Trivia::IQuestionServiceProxy> Questions;
    std::shared_ptr<Trivia::IImageService> ImageService;
    std::shared_ptr<IRushUserInventoryService> Inventory;
    std::shared_ptr<IRushConfig> Config;
    std::shared_ptr<IRushAnotherChancePresenter> AnotherChance;
    std::function<int()> GetMap;
    std::function<bool()> IsBoss;
    Observable<Economy::GetUserResourcesEvent> OnResourcesUpdate = Observable<Economy::GetUserResourcesEvent>::Never();
};

// The rules of a level against the clock: so many right answers before the time is up. Right ones add time, wrong ones
// take some; when it is up, the level can go on for a price.
class RushPresenter final : public IRushPresenter {
public:
    RushPresenter(Ref<IRushView> view, RushParts parts) : _view(std::move(view)), _parts(std::move(parts)) {}

    Observable<RushLevelResult> Show(int correctAnswersRequired, const Trivia::QuestionQuery& questionQuery, TimeSpan initialTimer) override;
    Observable<RushQuestionAnswer> OnAnswerSent() override { return _onAnswerSent; }
    void Hide() override;

private:
    struct RushData {
        int CorrectAnswersRequired = 0;
        Trivia::QuestionQuery QuestionQuery;
        int CorrectAnswers = 0;
        TimeSpan InitialTimer;
        int SkipQuestion = 0, TotalQuestionsShown = 0, MagicAnswerUsedCount = 0;
    };

    void PreLoadAnotherChanceQuestion();  // there in time, should it be needed
    void UpdateHeader();
    void UpdateCoins();
    void UpdateMagicAnswerCost();
    void Subscriptions();
    void InitializeTimer(TimeSpan length);
    void ShowQuestionInView(const Trivia::QuestionPtr& question);
    void SetQuestionImage(const Trivia::QuestionPtr& question);
    void Answer(int option, bool usedPowerUp);
    void CompleteRushOrGetNextQuestion();
    void Refresh();
    void PowerUpSelected(PowerUpId powerUp);
    void PowerUpConsumed();
    void OnTimeOut();
    void AcceptAnotherChance(const Trivia::QuestionPtr& question);
    void Complete(bool success);
    void Leave(const std::exception_ptr& error);

    const Ref<IRushView> _view;
    const RushParts _parts;
    Subject<RushQuestionAnswer> _onAnswerSent;
    Subject<RushLevelResult> _finishSubject;
    RushData _rushData;
    Trivia::QuestionInPlay _play;
    int _requestedQuestionCount = 0;
    Disposer _disposable;       // of the level that is played
    Disposer _timerDisposable;  // its countdown
    Disposer _hiding;
};

}  // namespace Vandrel::Modes::RescueRush
