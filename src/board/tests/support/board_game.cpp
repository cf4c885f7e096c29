#include "tests/support/board_game.h"

#include "audio/audio_context.h"
#include "device/app_rater.h"
#include "foundation/event_parameters.h"
#include "foundation/json_record.h"
#include "leagues/trophies.h"
#include "logic/domain/config.h"
#include "logic/domain/tracker.h"
#include "missions/feedback.h"
#include "modes/another_chance.h"
#include "shell/error_popup.h"
#include "stand_ins/ads.h"
#include "stand_ins/headless.h"
#include "stand_ins/tagger.h"
#include "ui/level_end.h"

namespace Vandrel::Board {

Script::Fault Script::Take(const std::string& step) {
    steps.push_back(step);
    return step == faulty ? (faulty.clear(), std::exchange(fault, Fault::None)) : Fault::None;
}

Observable<Ref<ITile>> FakeTile::Move(int, int to) {
    return script.Answer("tile move", Me()).Do([&script = script, to] { script.pawnAt = to; });
}

// Keeps what a player would see of the board at rest.
struct BoardGame::View final : Handled, IGameplayView, IWinLevelWithNoRewardView {
    explicit View(Script& script) : script(script) {}
    Script& script;
    int playLevel = -1;  // of the button that plays on; -1: it isn't shown
    bool scrolls = false, homeButtons = false, templeTrial = false, covered = false;

    void SailToPlayersBoard() override {}
    void InitializePlayerPositions(int position, int) override { script.pawnAt = position; }
    void InitializeTilesAlphaAndColor(int) override {}
    Observable<Unit> DisableWaypointEffect() override { return script.Answer("waypoint", Unit()); }
    void InitializeUserIndicator(const std::string&) override {}
    void CenterCamera() override {}
    Observable<Unit> CenterCameraOnTile(Ref<ITile>) override { return script.Answer("camera on tile", Unit()); }
    Observable<Unit> PlayCameraIntro() override { return script.Answer("camera intro", Unit()); }
    void EnableCameraScroll(bool enable) override { scrolls = enable; }
    void InitializeCamera(bool) override {}
    void ShowTabBar() override {}
    void HideTabBar() override {}
    bool IsInFront() override { return playLevel != -1 && !covered; }
    void HideCallToAction() override { playLevel = -1; }
    void ShowCallToAction(int levelNumber) override { playLevel = levelNumber; }
    void HideBanner() override {}
    void ShowHud() override {}
    void ShowNoAdsTimer(TimeSpan) override {}
    void HideNoAdsTimer() override {}
    void ShowPawnIndicator() override {}
    void HidePawnIndicator() override {}
    void GoToTempleTrial() override { templeTrial = true; }
    void HideHomeButtons() override { homeButtons = false, playLevel = -1; }
    void ShowHomeButtons() override { homeButtons = true; }
    Observable<Unit> Show() override { return script.Answer("level won", Unit()); }
};

namespace {

// All else around the board: it answers what the script says.
struct Around {
    explicit Around(BoardGame& game) : game(game), script(game.script) {}
    BoardGame& game;
    Script& script;
};

struct Tutorial final : Around, ILevelTutorial {
    using Around::Around;
    Observable<Unit> Execute(LevelType) override { return script.Answer("tutorial", Unit()); }
};
struct LevelEnd final : Around, Ui::IShowLevelEndPopUp {
    using Around::Around;
    Observable<bool> Execute(int, bool) override { return script.Answer("level lost", std::exchange(game.triesAgain, false)); }
};
struct Trophies final : Around, Leagues::IShowEarnedTrophiesAction {
    using Around::Around;
    Observable<Unit> Execute() override { return script.Answer("trophies", Unit()); }
};
struct LevelTrophies final : Around, Leagues::IGrantLevelCompletedTrophiesAction {
    using Around::Around;
    void Execute(int) override { script.Call("grant trophies"); }
};
struct Levels final : ILevelService {
    LevelType GetLevelTypeForLevel(int) override { return LevelType::Streak; }
    int GetQuestionsQuantityForLevel(int) override { return 3; }
    Trivia::QuestionCategory GetCategoryForLevel(int) override { return Trivia::QuestionCategory::Art; }
    bool IsLastLevel(int level) override { return level == 99; }
    ChestReward GetRewardForLevel(int) override { return {}; }
    Trivia::QuestionDifficulty GetDifficultyForLevel(int) override { return {}; }
    int GetRetriesForLevel(int) override { return 0; }
    int GetRescueLevelTime(int) override { return 0; }
    bool LevelNumberHasReward(int) override { return false; }
    std::vector<Level> GetLevelsWithReward() override { return {}; }
};
struct MapsStarted final : Around, IMapStartedRepository {
    using Around::Around;
    bool Get(const std::string&) override { return false; }
    void Set(const std::string&) override { script.Call("map started"); }
};
struct Reports final : Around, IFinishLevelService {
    using Around::Around;
    Observable<Unit> Notify(int, int starsCollected) override {
        game.stars = starsCollected;
        return script.Answer("report win", Unit());
    }
    Observable<Unit> SendWhatIsLeft() override { return Observable<Unit>::Return(Unit()); }
};
struct Chests final : Around, IQuestionRewardService {
    using Around::Around;
    Observable<bool> ShowChestReward() override { return script.Answer("chest", false); }
    bool CurrentTileHasReward() override { return game.hasChest; }
    void OweChest() override {}
    Observable<Unit> GiveWhatIsOwed() override { return Observable<Unit>::Return(Unit()); }
};
struct Jumps final : Around, IJumpPlayerMovementFactory {
    using Around::Around;
    struct Jump final : Around, ITileMovementBehaviour {
        using Around::Around;
        Observable<Ref<ITile>> Execute(int, int target) override {
            return script.Answer("jump", game.repository->GetTile(target)).Do([&script = script, target] { script.pawnAt = target; });
        }
    };
    std::shared_ptr<ITileMovementBehaviour> Fabricate() override { return std::make_shared<Jump>(game); }
};
struct LivesGate final : Around, ValidateLivesGateway {
    using Around::Around;
    Observable<bool> Invoke(int, int) override { return script.Answer("lives", game.lives > 0); }
};
struct Resources final : Around, FlowUserResourceGateway {
    using Around::Around;
    Observable<int> GetNoAdsPurchasedAmount() override { return script.Answer("no ads", 0); }
    void ConsumeLife(const std::string&, const std::string&, const std::string&, int) override {
        script.Call("consume life");
        --game.lives;
    }
    void ConsumeLifeStillDue(const std::string&, const std::string&) override {}
    void ReturnLife(const std::string&, const std::string&) override { ++game.lives; }
};
struct Switches final : GameplayFeatureCheckerGateway {
    bool IsReplayLevelEnabled() override { return true; }
    bool IsHexLevelEnabled() override { return true; }
    bool IsBonusLevelEnabled() override { return false; }
    bool IsFirstTimeAutomaticLevelEntry() override { return false; }
    bool IsInterstitialOnLevelLostEnabled() override { return true; }
};
struct Core final : Around, IFlowCoreGameplayGateway {
    using Around::Around;
    Subject<Unit> opened;
    void PublishMapRefreshed() override { script.Call("map refreshed"); }
    void PublishUnlockPaywall(int) override { opened.OnNext(); }
    Observable<Unit> ListenToPaywallUnlockedEvent() override { return opened; }
    void UpdateLevelStarsAndReplays(int) override { script.Call("stars"); }
};
struct Paywall final : Around, IFlowPaywallGateway {
    using Around::Around;
    Observable<bool> CanMoveToTileLevel(int level) override {
        EXPECT_FALSE(game.view->homeButtons) << "one could be tapped while the pawn walks and a level opens";
        return script.Answer("paywall", level != game.paywallAt);
    }
    Observable<bool> ShouldUnlockNextPaywall() override { return script.Answer("paywall due", game.paywallDue); }
    Observable<int> GetNextPaywallLevel() override { return script.Answer("paywall level", 3); }
    Observable<Unit> ShowPaywallFeedbackWith(bool, int) override { return script.Answer("paywall feedback", Unit()); }
    Observable<bool> IsNextPaywallUnlocked() override { return Observable<bool>::Return(true); }
};
struct NoOffer final : Store::IShouldOpenProgressiveIapPopUp {
    Observable<bool> Get() override { return Observable<bool>::Return(false); }
};
struct ErrorPopup final : Around, Shell::IErrorPopupProvider {  // the player presses its button at once
    using Around::Around;
    using Text = const std::string&;
    void OpenErrorPopUp(std::exception_ptr, Text, Text, Text, std::function<void()>) override { ++game.errorPopups; }
    void OpenInAppErrorPopUp(std::exception_ptr, Text, Text, Text, Text, std::function<void()> pressed, std::function<void()>) override {
        ++game.errorPopups;
        pressed();
    }
    void OpenInitializationErrorPopUp(std::exception_ptr, Text, Text, Text, Text, std::function<void()>) override {}
    void OpenGenericInAppErrorPopUp(std::exception_ptr, Text) override {}
    void OpenGenericInitializationErrorPopUp(std::exception_ptr, Text) override {}
};
struct Ads final : Around, Vandrel::Ads::NoAds {
    using Around::Around;
    Observable<Unit> ShowInterstitial() override { return script.Answer("interstitial", Unit()); }
};
struct Lives final : Around, Economy::IUserLivesService {
    using Around::Around;
    struct Clock final : Economy::IClock {
        DateTime Now() override { return DateTime(2026, 1, 1); }
    };
    std::shared_ptr<Economy::UserLive> Get() override {
        return std::make_shared<Economy::UserLive>(std::make_shared<Clock>(), game.lives, 5, 1800, DateTime());
    }
    Observable<Unit> LoadLives() override { return script.Answer("load lives", Unit()); }
};
struct Account final : Users::IUserAccountService {
    Maybe<Users::User> Get() override { return Nothing; }
    Observable<Users::UserId> GetUserIdAsync() override { return Observable<Users::UserId>::Return({"ana"}); }
    Observable<Unit> Logout() override { return Observable<Unit>::Return(Unit()); }
    Users::UserId GetUserId() override { return {"ana"}; }
    Observable<Unit> InitUser() override { return Observable<Unit>::Return(Unit()); }
    bool HasIdentityWithProvider(const std::string&) override { return false; }
    Users::UserEmail GetUserEmail() override { return {}; }
    bool IsLoggedOnlyWithFacebook() override { return false; }
    bool IsLoggedWithFacebook() override { return false; }
    Users::UserName GetUserName() override { return {}; }
    std::string GetPictureUrl() override { return ""; }
    Observable<Unit> ChangePassword(const Users::EmailPassword&) override { return Observable<Unit>::Return(Unit()); }
};
struct NewOffers final : Around, Modes::AnotherChance::IResetAnotherChance {
    using Around::Around;
    Observable<Unit> Execute() override { return script.Answer("another chance", Unit()); }
};
struct Rater final : Around, Device::IAppRaterService {
    using Around::Around;
    void RegisterWinLevelEvent() override { script.Call("rater counts"); }
    Observable<bool> ShowPreRater() override { return script.Answer("rater", false); }
};
struct PendingMission final : Missions::IMissionFeedbackRepository {
    Maybe<Missions::WQOMission> mission;
    Maybe<Missions::WQOMission> Get() override { return mission; }
    void Set(const Maybe<Missions::WQOMission>& other) override { mission = other; }
    void Reset() override { mission = Nothing; }
};
struct MissionFeedback final : Around, Missions::IClassicMissionsFeedback {
    using Around::Around;
    void ShowFeedback(const Missions::WQOMission&) override { script.Call("mission feedback"); }
    void SetActive(bool) override { script.Call("missions on"); }
};
// Levels on a hexagon map, each over after a second.
struct HexLevels final : Around,
                         Handled,
                         Hex::ICoreGameplayShouldPlayUnfinishedLevel,
                         Hex::IUnfinishedLevelRepository,
                         Hex::IHexGameConfigGateway,
                         Hex::ICoreGameplayCreateGridGateway,
                         Hex::ICoreGameplayCreateUnfinishedGridGateway,
                         Hex::IHexMainViewNavigationService,
                         Hex::IHexMainView {
    using Around::Around;
    bool Execute() override { return std::exchange(game.hexLevelUnfinished, false); }
    void Save(int) override {}
    int GetLevel() override { return -1; }
    void Clear() override {}
    bool LevelIsSet() override { return false; }
    bool IsPaywallEnabled() override { return true; }
    bool IsStarTilesEnabled() override { return true; }
    Observable<Unit> Do() override { return script.Answer("hex grid", Unit()); }
    Ref<Hex::IHexMainView> Navigate(bool) override {
        script.Call("hex map");
        return Ref<Hex::IHexMainView>(this, PulseMark());
    }
    Observable<Hex::CoreGameplayGameResult> OnGameFinished() override {
        return script.Answer("hex game", game.hexResult).Delay(TimeSpan::FromSeconds(1));
    }
};
struct Notes final : Around, INotifyEvent {
    using Around::Around;
    void Execute(const EventPtr& event) override { game.published.push_back(event); }
};
struct Prizes final : Around, GameFlow {
    using Around::Around;
    void End(bool played) {
        if (played) Emit<LevelFinished>(true);
        else Emit<LevelCancelled>();
    }
};

}  // namespace

BoardGame::BoardGame() : program(Headless()), view(std::make_unique<View>(script)) {
    using std::make_shared;
    const std::pair<TileType, int> board[] = {{TileType::Start, 0}, {TileType::Question, 1}, {TileType::Question, 2},
                                              {TileType::Path, 0},  {TileType::Question, 3}, {TileType::Finish, -1}};
    for (const auto& [type, level] : board) {
        tiles.push_back(std::make_unique<FakeTile>(script, type, level));
        repository->Add(tiles.back()->Me());
    }
    player->Set(Player(2, 1, 2, 1));

    const auto hex = make_shared<HexLevels>(*this);
    const auto prizes = make_shared<Prizes>(*this);
    endPrizes = [flow = prizes.get()](bool played) { flow->End(played); };
    BoardSurroundings& s = surroundings;
    s.view = Ref<IGameplayView>(view.get(), view->PulseMark());
    s.onCallToActionClick = playButton;
    s.wonView = Ref<IWinLevelWithNoRewardView>(view.get(), view->PulseMark());
    s.levelTutorial = make_shared<Tutorial>(*this);
    s.levelEndPopUp = make_shared<LevelEnd>(*this);
    s.startPickAPrize = prizes;
    s.showEarnedTrophies = make_shared<Trophies>(*this);
    s.player = player;
    s.tiles = repository;
    s.currentTile = make_shared<CurrentTileService>(player, repository);
    s.tracker = make_shared<GameplayTracker>();
    s.levels = make_shared<Levels>();
    s.config = make_shared<QuendaleConfig>(settings);
    s.mapStarted = make_shared<MapsStarted>(*this);
    s.finishLevel = make_shared<Reports>(*this);
    s.questionReward = make_shared<Chests>(*this);
    s.currentState = make_shared<InMemoryFlowCurrentState>();
    s.jumps = make_shared<Jumps>(*this);
    s.validateLives = make_shared<LivesGate>(*this);
    s.userResources = make_shared<Resources>(*this);
    s.featureChecker = make_shared<Switches>();
    s.coreGameplay = make_shared<Core>(*this);
    s.paywall = make_shared<Paywall>(*this);
    s.atRest = make_shared<AtRest>();
    s.settings = settings;
    s.notifyEvent = make_shared<Notes>(*this);
    s.errorPopup = make_shared<ErrorPopup>(*this);
    s.ads = make_shared<Ads>(*this);
    s.audio = make_shared<Audio::AudioContext>();
    s.tagger = make_shared<Analytics::DeafTagger>();
    s.economyEvents = make_shared<Analytics::EconomyEventsProvider>();
    s.userAccount = make_shared<Account>();
    s.userLives = make_shared<Lives>(*this);
    s.resetAnotherChance = make_shared<NewOffers>(*this);
    s.shouldOpenOffer = make_shared<NoOffer>();
    s.isLastKnownLevel = [this](int level) { return level == lastKnownLevel; };
    s.isAway = [] { return false; };
    s.appRater = make_shared<Rater>(*this);
    s.grantLevelTrophies = make_shared<LevelTrophies>(*this);
    s.missionsFeedback = make_shared<MissionFeedback>(*this);
    s.pendingMission = make_shared<PendingMission>();
    s.hexShouldPlayUnfinishedLevel = hex;
    s.hexUnfinishedLevel = hex;
    s.hexConfig = hex;
    s.hexCreateGrid = hex;
    s.hexCreateUnfinishedGrid = hex;
    s.hexNavigation = hex;
}

BoardGame::~BoardGame() = default;

void BoardGame::Load() {
    flows = std::make_unique<BoardFlows>(surroundings);
    Tile(0).outcome = [this] { flows->MoveFromEmptyTile(); };
    flows->OnLoad();
    flows->OnStart();
}

bool BoardGame::TapPlay() {
    if (view->playLevel < 0) return false;
    const int before = script.Count("goal popup");
    playButton.OnNext();
    return script.Count("goal popup") > before;
}

void BoardGame::Cover(bool covered) { view->covered = covered; }

bool BoardGame::IsAtRest() const { return view->playLevel == player->Get().Level && view->scrolls && script.pawnAt == player->Get().Position; }

std::vector<std::string> BoardGame::Published(const char* key) const {
    std::vector<std::string> found;
    for (const EventPtr& event : published)
        if (event->EventId == key) found.push_back(ToJson(event->Parameters).ToText());
    return found;
}

}  // namespace Vandrel::Board
