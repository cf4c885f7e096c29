#include "hex/register.h"

#include "ads/ads_provider.h"
#include "backend/accessors.h"
#include "board/config.h"
#include "board/level_transition.h"
#include "board/stars.h"
#include "economy/metrics.h"
#include "economy/user_resources.h"
#include "engine/check.h"
#include "engine/resources.h"
#include "foundation/dependency_manager.h"
#include "hex/gateways.h"
#include "json/value.h"
#include "logic/domain/level_data.h"
#include "logic/features/attempts.h"
#include "logic/features/star_gates.h"
#include "logic/game/first_steps.h"
#include "logic/game/metrics.h"
#include "logic/register.h"
#include "logic/state/create_grid.h"
#include "shell/boot.h"
#include "shell/error_popup.h"
#include "spare/register.h"
#include "store/mini_shop.h"
#include "streams/broker.h"
#include "trivia/question_service.h"
#include "trivia/tile_questions.h"
#include "ui/loading_spinner.h"
#include "views/popups/goals.h"
#include "views/register.h"

namespace Vandrel::Hex {
namespace {

using D = DependencyManager;
namespace Services = ServiceProvider;
namespace Repositories = RepositoryProvider;

void RegisterNeighbours() {
    D::Register<IUserPlayerPrefs>([] { return Services::UserPlayerPrefs(); });
    D::Register<ILocalPlayerPrefs>([] { return Services::LocalPlayerPrefs(); });
    D::Register<IGameSettingsService>([] { return Services::GameSettings(); });
    D::Register<MessageBroker>([] { return std::make_shared<MessageBroker>(MessageBroker::Default()); });
    D::Register<IWebClient>([] { return Services::WebClient(); });
    D::Register<Board::IPlayerGateway>([] { return Services::PlayerGateway(); });
    D::Register<Board::ILevelService>([] { return Services::LevelService(); });
    D::Register<Board::IMapService>([] { return Services::MapService(); });
    D::Register<Board::ILevelStarsService>([] { return Services::LevelStarsService(); });
    D::Register<Board::ILevelTimesPlayedRepository>([] { return Repositories::LevelTimesPlayedRepository(); });
    D::Register<Board::IInMemoryObtainedAttempts>([] { return Repositories::InMemoryObtainedAttempts(); });
    D::Register<Economy::IUserResources>([] { return Services::UserResources(); });
    D::Register<Economy::MetricsModule>([] { return Services::MetricsModule(); });
    D::Register<Ads::IAdsProvider>([] { return Services::AdsProvider(); });
    D::Register<Trivia::IQuestionServiceProxy>([] { return Services::QuestionManager(); });
    D::Register<Trivia::ITileQuestions>([] { return Services::TileQuestions(); });
    D::Register<Board::IGameConfig>([] { return Services::GetConfig(); });
    D::Register<ICoreGameplayIdolGateway>([] { return Services::HexIdol(); });
    D::Register<Ui::IOnboardings>([] { return Services::Onboardings(); });
    D::Register<Ui::ILoadingSpinner>([] { return Services::LoadingSpinner(); });
    D::Register<Shell::IErrorPopupProvider>([] { return Services::ErrorPopupProvider(); });
    D::Register<Shell::IOverlayTransition>([] { return Services::LevelTransition(); });
    D::Register<Store::INotEnoughCoins>([] { return Services::NotEnoughCoins(); });
}

void CheckLevels() {
    AssetChecks::OfFiles(".txt", [](const std::string& file, const std::string& text, const auto& wrong) {
        if (!file.starts_with("Levels/hex/")) return;
        try {
            ReadLevel(text);
        } catch (const LevelFault& fault) {
            wrong(fault.Line, fault.Why);
        }
    });
    AssetChecks::OfAll([](const auto& wrong) {
        const std::string file = "Levels/levels.json";
        for (const JsonValue& board : JsonValue::ParseWithComments(Resources::Text(file).ValueOr(""), file).At("maps").Items())
            for (const JsonValue& level : board.At("levels").Items()) {
                const std::string type = level.String("levelType"), map = "Levels/hex/" + std::to_string(level.Integer("level")) + ".txt";
                const Maybe<std::string> text = Resources::Text(map);
                if (text.HasValue() != type.starts_with("Hex")) {
                    wrong(map, 1, text ? "isn't needed: its level is " + type + " in " + file : "is missing, and " + file + " needs it");
                    continue;
                }
                try {
                    if (text && Board::NameOf(ReadLevel(*text).LevelType) != type) wrong(map, 1, "isn't " + type + ", as " + file + " has it");
                } catch (const LevelFault&) {  // told with the map
                }
            }
    });
}

template <class C, class T>
void Provide(const Accessor<T>& accessor) {
    accessor.Provide([]() -> std::shared_ptr<T> { return D::Resolve<C>(); });
}

void TellFirstSteps() {
    const auto bus = *D::Resolve<MessageBroker>();
    Services::Onboardings()->RegisterSteps(FirstSteps(bus, D::Resolve<HexGameConfig>(), D::Resolve<LevelInPlay>()));
    bus.Receive<Ui::OnboardingStartStepEvent>().Subscribe(
        ForTheProcess, [metrics = D::Resolve<HexMetrics>()](const Ui::OnboardingStartStepEvent& step) {
            metrics->TrackEventWith("gpy_step_started", {{"step_id", step.StepName}, {"config_id", step.ConfigName}});
        });
}

// The game may be loaded anew in the middle of a level, which is then taken up as after a restart of the program: nobody
// keeps anything of it in memory.
void ForgetWhatWasCutShort() {
    const auto bus = *D::Resolve<MessageBroker>();
    const auto isOpen = std::make_shared<bool>(false);
    bus.Receive<SubLevelStartEvent>().Subscribe(ForTheProcess, [isOpen] { *isOpen = true; });
    // Not when it closes: the popup of a lost level that goes with its map closes it, too, and nobody clears that away.
    bus.Receive<ResetRepositoriesEvent>().Subscribe(ForTheProcess, [isOpen] { *isOpen = false; });
    bus.Receive<Shell::PlayerReadyEvent>().Subscribe(ForTheProcess, [bus, isOpen, attempts = D::Resolve<HexAttempts>()] {
        if (!std::exchange(*isOpen, false)) return;
        attempts->ClearAttempts();
        bus.Publish(ResetRepositoriesEvent());
    });
}

}  // namespace

void RegisterHex() {
    RegisterNeighbours();
    RegisterRules();
    RegisterViews();
    RegisterSpare();
    CheckLevels();
    Provide<HexGameConfig>(Services::HexGameConfig);
    Provide<LoadSubLevel>(Services::HexMaps);
    Provide<CreateGrid>(Services::HexCreateGrid);
    Provide<CreateUnfinishedGrid>(Services::HexCreateUnfinishedGrid);
    Provide<ShouldPlayUnfinishedLevel>(Services::HexShouldPlayUnfinishedLevel);
    Provide<UnfinishedLevelRepository>(Repositories::UnfinishedLevelRepository);
    Provide<IHexMainViewNavigationService>(Services::HexMainViewNavigation);
    Provide<PaywallService>(Services::PaywallService);
    Provide<ShowGoalPopup>(Services::GoalPopupsNavigation);
    Shell::Boot::At(Shell::BootStep::CoreGameplay, StartRules);
    Shell::Boot::At(Shell::BootStep::CoreGameplay, ForgetWhatWasCutShort);
    Shell::Boot::At(Shell::BootStep::Onboarding, TellFirstSteps);
}

}  // namespace Vandrel::Hex
