#include "trivia/register.h"

#include "backend/accessors.h"
#include "backend/game_settings.h"
#include "backend/links.h"
#include "backend/player_identity.h"
#include "backend/region.h"
#include "backend/settings.h"
#include "economy/user_resources.h"
#include "foundation/wiring.h"
#include "images/image_service.h"
#include "level/board_questions.h"
#include "package/tile_questions.h"
#include "register_parts.h"
#include "shell/messages.h"
#include "shell/navigation_service.h"
#include "shell/waiting.h"
#include "spare/register.h"
#include "supply/proxy_question_service.h"
#include "supply/temple_question_service.h"
#include "supply/topic_question_service.h"
#include "supply/topics_from_afar.h"
#include "texts/translator.h"
#include "trivia/random.h"

namespace Vandrel::Trivia {
namespace {

using std::make_shared;
using std::shared_ptr;

QuestionBackend Backend() {
    return {ServiceProvider::WebClient(),
            [] { return QlvSettings::GetStringOrDefault("BackendUrl"); },
            [] { return QlvSettings::GetStringOrDefault("GameID"); },
            [] { return ServiceProvider::PlayerIdentity()->UserId(); },
            [] { return Translation::TranslatorProvider::GetCurrentLanguage(); },
            [] { return ServiceProvider::RegionService()->GetRegion(); }};
}

void ShowWaiting(bool waiting) {
    if (waiting) Shell::ShowSpinnerOverBrightScreen();
    else Shell::NavigationService::HideSpinnerLoadingView();
}

shared_ptr<TopicQuestionService> TopicQuestions() {
    return One<TopicQuestionService>([] {
        return make_shared<TopicQuestionService>(make_shared<TopicQuestionApi>(Backend()), ServiceProvider::ImageService(),
                                                 EventsProvider::NotifyEvent());
    });
}

void ProvideQuestions() {
    Singleton<ImageService>(ServiceProvider::ImageService,
                            [] { return make_shared<ImageService>(make_shared<HttpImageService>(), make_shared<MemoryImageRepository>()); });
    Singleton<ProxyQuestionService>(ServiceProvider::QuestionManager, [] {
        return ProxyQuestionService::Over(Backend(), ServiceProvider::ImageService(), EventsProvider::NotifyEvent(),
                                          TopicQuestions(), ShowWaiting);
    });
    Singleton<ProxyQuestionService>(ServiceProvider::TempleQuestionManager, "TempleQuestionManager", [] {
        const auto isUsingNewQuestionServer = [] { return ServiceProvider::GameSettings()->GetBool("temple_trial_new_question_server", true); };
        const auto questions = make_shared<TempleQuestionService>(make_shared<TempleQuestionApi>(Backend(), isUsingNewQuestionServer),
                                                                  ServiceProvider::ImageService(), EventsProvider::NotifyEvent());
        return make_shared<ProxyQuestionService>(questions, TopicQuestions(), questions, ShowWaiting);
    });
    Singleton<ShuffleQuestionAnswers>(ServiceProvider::ShuffleQuestionAnswers, [] { return make_shared<ShuffleQuestionAnswers>(); });
    Singleton<TopicsConfigurationStrategyProvider>(ServiceProvider::TopicsConfigurationStrategyProvider, [] {
        return make_shared<TopicsConfigurationStrategyProvider>(
            make_shared<LocalTopicsConfigurationStrategy>(),
            make_shared<AddressableTopicsConfigurationStrategy>(
                AddressableTopicsConfigurationStrategy::From(
                    WholeLink(QlvSettings::GetStringOrDefault("SkinContent", "/content") + "/RemoteContent/Android/topics/topics_configuration")),
                make_shared<HttpImageService>()),
            ServiceProvider::GameSettings());
    });
    Singleton<UnityRandomService>(ServiceProvider::GetRandomService, [] { return make_shared<UnityRandomService>(); });
}

class PlayersMeans final : public QuestionUserResourcesGateway {
public:
    explicit PlayersMeans(shared_ptr<Economy::IUserResources> resources) : _resources(std::move(resources)) {}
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
    shared_ptr<Economy::IUserResources> _resources;
};

QuestionScreenParts ScreenParts() {
    return {ServiceProvider::ConsumePowerUp(),
            ServiceProvider::GetConfig(),
            EventsProvider::NotifyEvent(),
            ServiceProvider::ImageService(),
            ServiceProvider::GameplayTracker(),
            ServiceProvider::ShuffleQuestionAnswers(),
            ServiceProvider::AudioContext(),
            ServiceProvider::QuestionManager(),
            ServiceProvider::PlayerGateway(),
            RepositoryProvider::TileRepository(),
            ServiceProvider::GameSettings(),
            make_shared<PlayersMeans>(ServiceProvider::UserResources()),
            ServiceProvider::TopicsConfigurationStrategyProvider(),
            MessageBroker::Default().Receive<Shell::CoinsChanged>().AsUnit()};
}

LevelQuestionParts LevelParts() {
    return {ServiceProvider::QuestionManager(), ServiceProvider::GameSettings(), ServiceProvider::PlayerGateway(), ServiceProvider::LevelService(),
            RepositoryProvider::InMemoryObtainedAttempts()};
}

}  // namespace

void RegisterTrivia() {
    RegisterQuestionScreen();
    RegisterSpare();
    AddAnswerCommand();
    ProvideQuestions();
    ServiceProvider::BoardQuestions.Provide([] { return make_shared<BoardQuestions>(ScreenParts, LevelParts); });
    ServiceProvider::TileQuestions.Provide([] { return make_shared<TileQuestions>(ScreenParts); });
}

}  // namespace Vandrel::Trivia
