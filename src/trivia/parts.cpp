#include "trivia/parts.h"

#include "economy/user_resources.h"
#include "engine/scene.h"
#include "images/image_service.h"
#include "level/start_question_flow.h"
#include "screen/question_view.h"
#include "supply/proxy_question_service.h"
#include "supply/topic_question_service.h"

namespace Vandrel::Trivia {
namespace {

QuestionBackend BackendOf(const QuestionSources& sources) {
    return {sources.Client, sources.BackendUrl, sources.GameId, sources.UserId, sources.Language, sources.Region};
}

class QuestionUserResourcesAdapter final : public QuestionUserResourcesGateway {
public:
    explicit QuestionUserResourcesAdapter(std::shared_ptr<Economy::IUserResources> resources) : _resources(std::move(resources)) {}
    Observable<std::int64_t> GetUserCoins() override { return AmountOf("coins"); }
    Observable<int> GetBombsAmount() override { return StockOf("bombPowerUp"); }
    Observable<int> GetMagicAnswersAmount() override { return StockOf("rightAnswerPowerUp"); }

private:
    Observable<std::int64_t> AmountOf(const char* name) {
        return _resources->GetUserResources().Select(
            [name](const std::vector<Economy::QlvUserResource>& all) { return Economy::FindResource(all, name).Amount; });
    }
    Observable<int> StockOf(const char* name) {
        return AmountOf(name).Select([](std::int64_t amount) { return static_cast<int>(std::min<std::int64_t>(amount, INT32_MAX)); });
    }
    std::shared_ptr<Economy::IUserResources> _resources;
};

class BoardQuestions final : public IBoardQuestions {
public:
    BoardQuestions(std::function<QuestionScreenParts()> screenParts, std::function<LevelQuestionParts()> levelParts)
        : _screenParts(std::move(screenParts)), _levelParts(std::move(levelParts)) {}

    Ref<IQuestionView> CreateView(const Ref<SceneObject>& parent, QuestionScreenSurroundings surroundings) override {
        const Ref<QuestionView> view = InstantiateAs<QuestionView>("Views/QuestionView", parent);
        view->Initialize(_screenParts(), std::move(surroundings));
        view->Object()->SetActive(false);
        view->Object()->SetAsFirstSibling();
        return view;
    }
    std::shared_ptr<IStartQuestionFlow> CreateFlow(std::function<Ref<IQuestionView>()> questionView,
                                                   std::shared_ptr<Modes::AnotherChance::IShowAnotherChance> showAnotherChance) override {
        return std::make_shared<StartQuestionFlow>(_levelParts(), std::move(questionView), std::move(showAnotherChance));
    }

private:
    std::function<QuestionScreenParts()> _screenParts;
    std::function<LevelQuestionParts()> _levelParts;
};

}  // namespace

std::shared_ptr<IImageService> MakeImageService() {
    return std::make_shared<ImageService>(std::make_shared<HttpImageService>(), std::make_shared<MemoryImageRepository>());
}

std::shared_ptr<ITopicQuestionService> MakeTopicQuestionService(const QuestionSources& sources) {
    return std::make_shared<TopicQuestionService>(std::make_shared<TopicQuestionApi>(BackendOf(sources)), sources.ImageService, sources.NotifyEvent);
}

std::shared_ptr<IQuestionServiceProxy> MakeQuestionManager(const QuestionSources& sources, std::shared_ptr<ITopicQuestionService> topics,
                                                           std::function<void(bool)> showWaiting) {
    const auto gateway = std::make_shared<QuestionApi>(BackendOf(sources));
    const auto flipper = std::make_shared<QuestionTypeFlipper>();
    const auto service = [&] { return std::make_shared<QuestionService>(gateway, sources.ImageService, flipper, sources.NotifyEvent); };
    return std::make_shared<ProxyQuestionService>(service(), std::move(topics), service(), std::move(showWaiting));
}

std::shared_ptr<IShuffleQuestionAnswers> MakeShuffleQuestionAnswers() { return std::make_shared<ShuffleQuestionAnswers>(); }
std::shared_ptr<ITopicsConfigurationStrategy> MakeLocalTopicsConfigurationStrategy() { return std::make_shared<LocalTopicsConfigurationStrategy>(); }
std::shared_ptr<QuestionUserResourcesGateway> MakeQuestionUserResourcesAdapter(std::shared_ptr<Economy::IUserResources> resources) {
    return std::make_shared<QuestionUserResourcesAdapter>(std::move(resources));
}
std::shared_ptr<IBoardQuestions> MakeBoardQuestions(std::function<QuestionScreenParts()> screenParts,
                                                    std::function<LevelQuestionParts()> levelParts) {
    return std::make_shared<BoardQuestions>(std::move(screenParts), std::move(levelParts));
}

}  // namespace Vandrel::Trivia
