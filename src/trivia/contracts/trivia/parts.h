#pragma once

#include "trivia/board_questions.h"
#include "trivia/question_service.h"
#include "trivia/topics.h"

namespace Vandrel {
class IWebClient;
class INotifyEvent;
class IFeature;
namespace Audio {
class IAudioContext;
}
namespace Board {
class IGameConfig;
class IGameplayTracker;
class IInMemoryObtainedAttempts;
class ILevelService;
class IPlayerGateway;
class ITileRepository;
}  // namespace Board
namespace Economy {
class IConsumePowerUp;
class IUserResources;
}  // namespace Economy
}  // namespace Vandrel

// What makes the feature's objects: for its wiring, and for whoever tests a road through it.
namespace Vandrel::Trivia {

struct QuestionSources {
    std::shared_ptr<IWebClient> Client;
    std::function<std::string()> BackendUrl, GameId, UserId, Language, Region;  // read for each request
    std::shared_ptr<IImageService> ImageService;
    std::shared_ptr<INotifyEvent> NotifyEvent;
};

std::shared_ptr<IImageService> MakeImageService();
std::shared_ptr<ITopicQuestionService> MakeTopicQuestionService(const QuestionSources& sources);
// showWaiting: true once somebody has waited for a question for a moment, false when nobody does any more.
std::shared_ptr<IQuestionServiceProxy> MakeQuestionManager(const QuestionSources& sources, std::shared_ptr<ITopicQuestionService> topics,
                                                           std::function<void(bool)> showWaiting);
std::shared_ptr<IShuffleQuestionAnswers> MakeShuffleQuestionAnswers();
std::shared_ptr<ITopicsConfigurationStrategy> MakeLocalTopicsConfigurationStrategy();

// What the player has, as the question screen asks for it.
class QuestionUserResourcesGateway {
public:
    virtual ~QuestionUserResourcesGateway() = default;
    virtual Observable<std::int64_t> GetUserCoins() = 0;
    virtual Observable<int> GetBombsAmount() = 0;
    virtual Observable<int> GetMagicAnswersAmount() = 0;
};
std::shared_ptr<QuestionUserResourcesGateway> MakeQuestionUserResourcesAdapter(std::shared_ptr<Economy::IUserResources> resources);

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
    std::shared_ptr<IFeature> Feature;
    std::shared_ptr<QuestionUserResourcesGateway> UserResources;
    std::shared_ptr<ITopicsConfigurationStrategy> Topics;
    Observable<Unit> OnCoinsChanged = Observable<Unit>::Never();
};

struct LevelQuestionParts {
    std::shared_ptr<IQuestionServiceProxy> Questions;
    std::shared_ptr<IFeature> Feature;
    std::shared_ptr<Board::IPlayerGateway> PlayerGateway;
    std::shared_ptr<Board::ILevelService> LevelService;
    std::shared_ptr<Board::IInMemoryObtainedAttempts> ObtainedAttempts;
};

// The parts are asked for anew for each screen and each flow.
std::shared_ptr<IBoardQuestions> MakeBoardQuestions(std::function<QuestionScreenParts()> screenParts, std::function<LevelQuestionParts()> levelParts);
void RegisterQuestionScreen();  // the classes that its templates name

}  // namespace Vandrel::Trivia
