#include "wiring.h"

#include "backend/accessors.h"
#include "backend/player_identity.h"
#include "backend/region.h"
#include "backend/settings.h"
#include "board/config.h"
#include "board/levels.h"
#include "board/player.h"
#include "board/tile.h"
#include "board/tracker.h"
#include "economy/power_up.h"
#include "economy/user_resources.h"
#include "foundation/event.h"
#include "foundation/wiring.h"
#include "localisation_audio_ui/audio.h"
#include "localisation_audio_ui/translator.h"
#include "shell/global_objects.h"
#include "shell/navigation_service.h"
#include "trivia/parts.h"
#include "trivia/random.h"

namespace Vandrel {
namespace {

Trivia::QuestionSources Sources() {
    return {ServiceProvider::WebClient(),
            [] { return ApplicationSettings::GetString("BackendUrl"); },
            [] { return QlvSettings::GetStringOrDefault("GameID"); },
            [] { return ServiceProvider::PlayerIdentity()->UserId(); },
            [] { return Translation::TranslatorProvider::GetCurrentLanguage(); },
            [] { return ServiceProvider::RegionService()->GetRegion(); },
            ServiceProvider::ImageService(),
            EventsProvider::NotifyEvent()};
}

void ShowWaiting(bool waiting) {
    if (waiting) Shell::NavigationService::ShowSpinnerLoadingView();
    else Shell::NavigationService::HideSpinnerLoadingView();
}

Trivia::QuestionScreenParts ScreenParts() {
    using namespace ServiceProvider;
    return {ConsumePowerUp(),
            GetConfig(),
            EventsProvider::NotifyEvent(),
            ImageService(),
            GameplayTracker(),
            ShuffleQuestionAnswers(),
            AudioContext(),
            QuestionManager(),
            PlayerGateway(),
            RepositoryProvider::TileRepository(),
            Feature(),
            Trivia::MakeQuestionUserResourcesAdapter(UserResources()),
            TopicsConfigurationStrategyProvider(),
            Shell::UnityGlobalObjectsProvider::OnCoinsChanged().Raised()};
}

Trivia::LevelQuestionParts LevelParts() {
    return {ServiceProvider::QuestionManager(), ServiceProvider::Feature(), ServiceProvider::PlayerGateway(), ServiceProvider::LevelService(),
            RepositoryProvider::InMemoryObtainedAttempts()};
}

void JoinTrivia() {
    using namespace Trivia;
    RegisterQuestionScreen();
    AddAnswerCommand();
    Singleton<IImageService>(ServiceProvider::ImageService, MakeImageService);
    Singleton<ITopicQuestionService>(ServiceProvider::TopicQuestionService, [] { return MakeTopicQuestionService(Sources()); });
    Singleton<IQuestionServiceProxy>(ServiceProvider::QuestionManager,
                                     [] { return MakeQuestionManager(Sources(), ServiceProvider::TopicQuestionService(), ShowWaiting); });
    Singleton<IShuffleQuestionAnswers>(ServiceProvider::ShuffleQuestionAnswers, MakeShuffleQuestionAnswers);
    Singleton<ITopicsConfigurationStrategy>(ServiceProvider::TopicsConfigurationStrategyProvider, MakeLocalTopicsConfigurationStrategy);
    Singleton<IRandomService>(ServiceProvider::GetRandomService, [] { return std::make_shared<UnityRandomService>(); });
    ServiceProvider::BoardQuestions.Provide([] { return MakeBoardQuestions(ScreenParts, LevelParts); });
}

const Wiring trivia("trivia", JoinTrivia);

}  // namespace
}  // namespace Vandrel
