#pragma once

#include "audio/audio.h"
#include "board/config.h"
#include "board/game_events.h"
#include "board/player.h"
#include "board/tile.h"
#include "board/tracker.h"
#include "economy/power_up.h"
#include "foundation/event.h"
#include "streams/subject.h"
#include "trivia/question_in_play.h"
#include "trivia/question_service.h"
#include "trivia/question_view.h"
#include "trivia/topics.h"

namespace Vandrel {
class IGameSettingsService;
}

namespace Vandrel::Trivia {

// What the player has, as the question screen asks for it.
class QuestionUserResourcesGateway {
public:
    virtual ~QuestionUserResourcesGateway() = default;
    virtual Observable<std::int64_t> GetUserCoins() = 0;
    virtual Observable<int> GetBombsAmount() = 0;
    virtual Observable<int> GetMagicAnswersAmount() = 0;
};

struct QuestionScreenParts {
    std::shared_ptr<Economy::IConsumePowerUp> ConsumePowerUp;
    std::shared_ptr<Board::IGameConfig> Config;
    std::shared_ptr<INotifyEvent> NotifyEvent;
    std::shared_ptr<IImageService> ImageService;
    std::shared_ptr<Board::IGameplayTracker> GameplayTracker;
    std::shared_ptr<IShuffleQuestionAnswers> ShuffleQuestionAnswers;
    std::shared_ptr<Audio::IAudioContext> AudioContext;
    std::shared_ptr<IQuestionServiceProxy> Questions;
    std::shared_ptr<Board::IPlayerGateway> PlayerGateway;
    std::shared_ptr<Board::ITileRepository> TileRepository;
    std::shared_ptr<IGameSettingsService> Settings;
    std::shared_ptr<QuestionUserResourcesGateway> UserResources;
    std::shared_ptr<ITopicsConfigurationStrategy> Topics;
    Observable<Unit> OnCoinsChanged = Observable<Unit>::Never();
};

// What happens on the question screen: timer, answers, power-ups, and the feedback after each.
class QuestionPresenter {
public:
    QuestionPresenter(Ref<IQuestionView> view, QuestionScreenParts parts);
    virtual ~QuestionPresenter() = default;

    Observable<Unit> Show(const QuestionPtr& question, const QuestionQuery& query, bool isLastTrivia, bool isChallenge);     // a level's first
    Observable<Unit> Refresh(const QuestionPtr& question, const QuestionQuery& query, bool isLastTrivia, bool isChallenge);  // and later ones
    void UpdateQuestion();  // the old one is out of sight
    void Answer(int index, bool usedPowerUp);
    Observable<bool> OnAnswerSelected(const std::string& answer, int retries);
    Observable<bool> OnTimeout(int retries);
    void UsePowerUp(Economy::PowerUpId powerUp);
    Observable<Unit> UpdatePowerUpsLabels();
    void UpdateTotalQuestionsWith(int count) { _totalQuestions = count; }
    void ResetCurrentStreak() { _currentStreak = 0; }
    void AnotherChanceShown() { _anotherChanceShown = true; }
    int GetCorrectAnswerIndex() const { return _play.RightOption(); }
    int GetWrongAnswerIndex() const { return _play.RightOption() == 0 ? 1 : 0; }
    void ForceAnswerWrong() { Answer(GetWrongAnswerIndex(), false); }
    void Dispose();  // the level is over

protected:
    // Where other levels than the board's differ.
    virtual bool HasTimeLimit() const { return true; }
    virtual void EnableOptions() { _view->EnableOptions(); }
    virtual std::string Referral() const { return "gameplay"; }            // of power-ups
    virtual void AddPlace(Board::GameEventProvider::SentAnswer&) const {}  // for analytics
    virtual Observable<Unit> ShowQuestionRateView(const QuestionPtr& question, bool correct);

    Board::LevelType LevelType() const;
    const QuestionScreenParts& Parts() const { return _parts; }

private:
    Observable<Sprite> LoadPicture(const QuestionPtr& question) const;  // an empty one if it has none
    void CommonSetupOnShow(const QuestionPtr& question, const QuestionQuery& query, bool isLastTrivia);
    void WriteQuestion();
    Observable<Unit> ShowIntro(bool refresh, bool isChallenge);
    void AdmitAnswers();
    void RefuseAnswers();
    void DisableControls();
    void InitializeTimer();
    void TimerFeedback();
    void EndTime();
    bool IsRetriesEnabledAndHasRetriesLeft(int retries) const;
    void RecordAnswer(bool correct);
    void TrackAnswer(int timeLeft, bool correct, int retries);
    void ApplyPowerUp(Economy::PowerUpId powerUp);
    void GetCurrentCoins();
    void ShowStock(Economy::PowerUpId powerUp, int amount);

    Ref<IQuestionView> _view;
    QuestionScreenParts _parts;
    QuestionInPlay _play;
    Sprite _picture;
    QuestionQuery _questionQuery;
    bool _isLastTrivia = false, _anotherChanceShown = false;
    int _timeRemain = 0;   // seconds, as shown
    int _nextWarning = 0;  // the second that is ticked next
    bool _isLow = false;
    int _totalQuestions = 0, _currentStreak = 0;
    ReplaySubject<Unit> _onTimeout;
    Disposer _timer, _level;
    Lifetime _life;
};

}  // namespace Vandrel::Trivia
