#include "tests/support/hex_game.h"

#include "backend/web_client.h"
#include "board/stars.h"
#include "economy/metrics.h"
#include "economy/user_resources.h"
#include "foundation/dependency_manager.h"
#include "hex/gateways.h"
#include "hex/main_view_navigator.h"
#include "logic/register.h"
#include "logic/state/create_grid.h"
#include "stand_ins/headless.h"
#include "views/map/presenters.h"

namespace Vandrel::Hex {

using D = DependencyManager;

// All else: the screens, and the features that the rules need.
struct HexGame::Around final : Handled,
                               IHexGameplayView,
                               IHexagonGridView,
                               IHexMainViewNavigator,
                               IHexGameplayNavigator,
                               HexQuestionGateway,
                               IShowRewardsScreenGateway,
                               ICoreGameplayTopicsGateway,
                               ICoreGameplayIdolGateway,
                               Ui::ILoadingSpinner {
    explicit Around(HexGame& game) : game(game) {}
    HexGame& game;

    template <class T>
    Observable<T> Show(const std::string& what, T answer) {
        game.shown.push_back(what);
        if (game.fails != what) return Observable<T>::Return(answer);
        game.fails.clear();
        return Observable<T>::Throw(std::runtime_error(what + " failed"));
    }

    // --- The map ---
    Subject<Unit> appeared;
    Subject<Coordinates> clicks;
    Subject<CoreGameplayGameResult> finished;
    std::set<Coordinates> touchable;
    Coordinates cat;
    std::shared_ptr<HexGameplayPresenter> gameplay;
    std::shared_ptr<HexagonGridPresenter> grid;

    Ref<IHexMainView> Navigate(bool) override {
        touchable.clear();
        gameplay = D::CreateWith<HexGameplayPresenter>(Ref<IHexGameplayView>(this, PulseMark()));
        grid = D::CreateWith<HexagonGridPresenter>(Ref<IHexagonGridView>(this, PulseMark()));
        return Ref<IHexMainView>(this, PulseMark());
    }
    Observable<CoreGameplayGameResult> OnGameFinished() override { return finished; }
    Observable<Unit> OnAppear() override { return appeared; }
    void DrawMap(const HexSubLevelConfiguration&, int, float) override {}
    void FinishGame(const CoreGameplayGameResult& result) override {
        touchable.clear();
        finished.OnNext(result);
    }
    void DrawTile(Coordinates, const Tile&) override {}
    void SetTileInteractable(Coordinates at, bool interactable) override {
        if (interactable) touchable.insert(at);
        else touchable.erase(at);
    }
    void InitializeCharacter(Coordinates at) override { cat = at; }
    void UpdateCharacterPosition(Coordinates at) override { cat = at; }
    Observable<Coordinates> OnClick() override { return clicks; }

    // --- Questions ---
    Subject<QuestionAnsweredEvent> answers;
    bool asks = false;
    Observable<QuestionAnsweredEvent> Ask(const std::string& what, bool isForStar) {
        return Show("question " + what + (isForStar ? " for a star" : ""), Unit()).SelectMany([this] {
            asks = true;
            return answers.Take(1);
        });
    }
    Observable<QuestionAnsweredEvent> ShowQuestion(Category category, bool isForStar) override { return Ask(ToCategoryString(category), isForStar); }
    Observable<QuestionAnsweredEvent> ShowTopicQuestion(const std::string& topic, bool isForStar) override { return Ask(topic, isForStar); }
    void InitializeQuestions() override {}

    // --- Popups ---
    Observable<bool> NavigateToGoalPopUp(int, int, bool) override { return Show("goal", true); }
    Observable<Unit> NavigateToRulesPopUp() override { return Show("rules", Unit()); }
    Observable<Unit> NavigateToWinPopUp(int stars) override { return Show("won " + std::to_string(stars), Unit()); }
    Observable<Unit> NavigateToLosePopUp() override { return Show("lost", Unit()); }
    Observable<bool> NavigateToResignPopUp() override { return Show("resign", game.resigns); }
    Observable<Unit> NavigateToNotEnoughStarsPopup() override { return Show("no star yet", Unit()); }
    Observable<Category> NavigateToSelectCategoryPopup() override { return Show("category", Category::Art); }
    Observable<DontBlockTileChoice> NavigateToDontBlockTile(const std::string& skin, bool) override { return Show("offer " + skin, game.offer); }
    Observable<HexTimerAnotherChanceOption> NavigateToHexTimerAnotherChancePopup() override { return Show("more time", game.moreTime); }
    Observable<Unit> NavigateToPadlockUnlock() override { return Show("padlock opens", Unit()); }
    Observable<Unit> NavigateToPadlockLockedTooltip() override { return Show("padlock is shut", Unit()); }
    Observable<Unit> NavigateToPaywallFailedFeedback(const Paywall& paywall) override {
        return Show("gate at " + std::to_string(paywall.CurrentStars) + ", more in level " + std::to_string(paywall.LevelWithStars), Unit());
    }
    Observable<Unit> NavigateToPaywallCompletedFeedback(const Paywall&) override { return Show("star gate opens", Unit()); }

    // --- Other features ---
    Observable<Unit> ShowRewardPopUpWith(const std::vector<Shell::Reward>& rewards, bool) override {
        for (const Shell::Reward& reward : rewards) game.resources[reward.Type] += reward.Amount;
        return Show("chest", Unit());
    }
    Observable<std::string> Show(bool) override { return Show("topic", std::string("cats")); }
    void Show() override { game.shown.push_back("spinner"); }
    void Hide() override {}
    Observable<bool> ShowFreeTileRepairWhenAvailable(const std::string&) override { return Observable<bool>::Return(game.idolMends); }
};

namespace {

struct Player final : Board::IPlayerGateway {
    explicit Player(HexGame& game) : game(game) {}
    HexGame& game;
    Board::Player Get() override { return {0, game.map, game.level, game.level - 1}; }
    void SetPosition(int) override {}
    void SetLevel(int) override {}
    void SetLastLevel(int) override {}
    void SetMap(int) override {}
    void Initialize() override {}
    void Set(const Board::Player&) override {}
};
struct Levels final : Board::ILevelService {
    Board::LevelType GetLevelTypeForLevel(int level) override {
        const auto maps = D::Resolve<HexSubLevelConfigurationService>();
        return maps->Has(level) ? maps->Get(level).LevelType : Board::LevelType::Streak;
    }
    int GetQuestionsQuantityForLevel(int) override { return 3; }
    Trivia::QuestionCategory GetCategoryForLevel(int) override { return Trivia::QuestionCategory::Art; }
    bool IsLastLevel(int) override { return false; }
    Board::ChestReward GetRewardForLevel(int) override { return {}; }
    Trivia::QuestionDifficulty GetDifficultyForLevel(int) override { return {}; }
    int GetRetriesForLevel(int) override { return 2; }
    int GetRescueLevelTime(int) override { return 0; }
    bool LevelNumberHasReward(int) override { return false; }
    std::vector<Board::Level> GetLevelsWithReward() override { return {}; }
};
struct Maps final : Board::IMapService {
    static constexpr int LevelsOfEach = 18;
    Board::Map GetMapForLevel(int level) override {
        Board::Map map{(level - 1) / LevelsOfEach + 1, {}, false};
        for (int i = 1; i <= LevelsOfEach; ++i) map.Levels.push_back({.Number = (map.Number - 1) * LevelsOfEach + i});
        return map;
    }
    Board::Map GetCurrentMap() override { return GetMapForLevel(1); }
    Board::Map GetNextMap() override { return GetMapForLevel(1 + LevelsOfEach); }
    int GetMapNumber() override { return 1; }
    bool IsLevelBoss(int) override { return false; }
    int GetLastLevel() override { return 6 * LevelsOfEach; }
    bool EndsAtAFinish() override { return true; }
};
struct ObtainedAttempts final : Board::IInMemoryObtainedAttempts {
    int amount = 0;
    void Add(int more) override { amount += more; }
    int Get() override { return amount; }
    void Clear() override { amount = 0; }
};
struct TimesPlayed final : Board::ILevelTimesPlayedRepository {
    std::map<int, int> times;
    int Get(int level) override { return times[level]; }
    void Increment(int level) override { ++times[level]; }
};
struct Stars final : Board::ILevelStarsService {
    explicit Stars(HexGame& game) : game(game) {}
    HexGame& game;
    void SaveStarsFor(int level, int stars, int) override { game.stars[level] = std::max(game.stars[level], stars); }
    Observable<int> GetStarsFor(int level) override { return Observable<int>::Return(game.stars[level]); }
    Observable<Unit> Initialize() override { return Observable<Unit>::Return(Unit()); }
    Observable<std::vector<Board::StarsByLevel>> GetAllStarsInMemory() override {
        std::vector<Board::StarsByLevel> all;
        for (const auto& [level, won] : game.stars) all.push_back({game.map, level, won});
        return Observable<std::vector<Board::StarsByLevel>>::Return(all);
    }
};
struct Resources final : Economy::IUserResources {
    explicit Resources(HexGame& game) : game(game) {}
    HexGame& game;
    Observable<std::vector<Economy::QlvUserResource>> GetUserResources() override {
        return Observable<std::vector<Economy::QlvUserResource>>::Return({{"coins", game.resources["coins"], Nothing}, {"lives", 5, Nothing}});
    }
    void ResetCache() override {}
    void ModifyResource(const Economy::ModifyResourceEvent& event) override {
        const int sign = event.Operation == Economy::ResourceEventOperation::Increment ? 1 : -1;
        for (const Economy::QlvUserResource& resource : event.QlvResource) game.resources[resource.Name] += sign * resource.Amount;
    }
    Observable<Unit> Apply(const std::vector<Economy::ModifyResourceEvent>& events) override {
        return Observable<Unit>::Start([this, events] {
            for (const auto& event : events) ModifyResource(event);
        });
    }
    void ReportModified(const Economy::UserResourceModifiedEvent&) override {}
    Observable<Unit> OnUserResourcesModified() override { return Observable<Unit>::Never(); }
    Observable<Unit> OnUserResourcesModified(const std::vector<std::string>&) override { return Observable<Unit>::Never(); }
    Observable<Economy::GetUserResourcesEvent> OnUserResourcesRead() override { return Observable<Economy::GetUserResourcesEvent>::Never(); }
};

struct NoConnection final : IWebClient {
    std::shared_ptr<HttpWebRequest> Get(const std::string&) override { throw std::runtime_error("no connection"); }
    std::shared_ptr<HttpWebRequest> Post(const std::string& uri) override { return Get(uri); }
    std::shared_ptr<HttpWebRequest> Delete(const std::string& uri) override { return Get(uri); }
    std::shared_ptr<HttpWebRequest> Put(const std::string& uri) override { return Get(uri); }
};

char SignOf(const Tile& tile) {
    if (tile.Is(TileKind::Invisible)) return '.';
    if (tile.IsBlocked()) return 'x';
    if (tile.IsCompleted() && !tile.Is(TileKind::End)) return '-';
    if (tile.IsFog()) return '~';
    switch (tile.Kind()) {
        case TileKind::Question: return "shagec"[int(tile.GetCategory())];
        case TileKind::Topic: return 't';
        case TileKind::Star: return '*';
        case TileKind::Reward: return tile.IsChestReward() ? 'C' : '$';
        case TileKind::Key: return 'k';
        case TileKind::Padlock: return 'p';
        case TileKind::Bomb: return 'b';
        case TileKind::RadialBomb: return 'B';
        case TileKind::Start: return '-';
        case TileKind::End: return tile.IsCompleted() ? 'O' : '#';
        default: return 'o';
    }
}

}  // namespace

HexGame::HexGame(int level) : program(Headless()), level(level) {
    for (const char* on : {"hex_level_enabled", "level_tile_stars_enabled", "unfinished_sub_level_enabled", "new_player_movement_enabled",
                           "enlighten_tile_enabled", "fix_question_tiles", "tile_coins_enabled", "tile_bomb_enabled", "tile_radial_bomb_enabled",
                           "hex_keys_enabled", "tile_topic_enabled", "hex_chained_enabled", "hex_timer_enabled", "hex_chained_retries_enabled"})
        settings->OverrideFeature(on, "true");
    Start();
}

HexGame::HexGame(const std::string& level) : HexGame(7) { D::Resolve<HexSubLevelConfigurationService>()->Put(7, ReadLevel(level)); }

HexGame::~HexGame() {
    _around.reset();
    D::Clear();
}

void HexGame::Start() {
    _around = std::make_unique<Around>(*this);
    const auto borrow = [this]<class T>(T*) { D::Register<T>(std::shared_ptr<T>(std::shared_ptr<void>(), _around.get())); };
    borrow(static_cast<IHexMainViewNavigator*>(nullptr));
    borrow(static_cast<IHexGameplayNavigator*>(nullptr));
    borrow(static_cast<HexQuestionGateway*>(nullptr));
    borrow(static_cast<IShowRewardsScreenGateway*>(nullptr));
    borrow(static_cast<ICoreGameplayTopicsGateway*>(nullptr));
    borrow(static_cast<ICoreGameplayIdolGateway*>(nullptr));
    borrow(static_cast<Ui::ILoadingSpinner*>(nullptr));
    const auto prefs = std::make_shared<UserPlayerPrefsRepository>(player);
    D::Register<IUserPlayerPrefs>(prefs);
    D::Register<ILocalPlayerPrefs, LocalPlayerPrefsRepository>();
    D::Register<IGameSettingsService>(settings);
    D::Register<MessageBroker>();
    D::Register<Board::IPlayerGateway>(std::make_shared<Player>(*this));
    D::Register<IWebClient, NoConnection>();
    D::Register<Board::ILevelService, Levels>();
    D::Register<Board::IMapService, Maps>();
    D::Register<Board::IInMemoryObtainedAttempts, ObtainedAttempts>();
    D::Register<Board::ILevelTimesPlayedRepository, TimesPlayed>();
    D::Register<Board::ILevelStarsService>(std::make_shared<Stars>(*this));
    D::Register<Economy::IUserResources>(std::make_shared<Resources>(*this));
    D::Register<Economy::MetricsModule>(std::make_shared<Economy::MetricsModule>(
        nullptr, [this](const std::string& name, const Analytics::Properties& properties) { tracked.push_back(name + " " + properties.GetLog()); }));
    RegisterRules();
    StartRules();
}

void HexGame::Restart() {
    const auto levels = D::Resolve<HexSubLevelConfigurationService>();
    _around.reset();
    D::Clear();
    D::Register<HexSubLevelConfigurationService>(levels);
    Start();
}

void HexGame::Open(bool unfinished) {
    const std::shared_ptr<ICoreGameplayCreateGridGateway> afresh = D::Resolve<CreateGrid>();
    const std::shared_ptr<ICoreGameplayCreateUnfinishedGridGateway> takenUp = D::Resolve<CreateUnfinishedGrid>();
    (unfinished ? takenUp->Do() : afresh->Do()).Subscribe(_life);
    _around->finished.Take(1).Subscribe(_life, [this](const CoreGameplayGameResult& result) { results.push_back(result); });
    D::Resolve<IHexMainViewNavigationService>()->Navigate(true);
    Pass(1);
    _around->appeared.OnNext();
}

bool HexGame::CanTouch(int x, int y) const { return _around->touchable.contains({x, y}); }

void HexGame::Touch(int x, int y) {
    if (!CanTouch(x, y)) throw std::logic_error("the tile takes no touch:\n" + Map());
    _around->clicks.OnNext({x, y});
}

void HexGame::Answer(bool right) {
    if (!std::exchange(_around->asks, false)) throw std::logic_error("nothing is asked");
    _around->answers.OnNext({right, Category::Sport});
}

void HexGame::Resign() { Bus().Publish(GameResignedEvent()); }

std::string HexGame::Map() const {
    const auto grid = Level().Grid.Load();
    std::string map;
    for (int y = grid->Rows() - 1; y >= 0; --y)
        for (int x = 0; x < grid->Columns(); ++x) {
            map += _around->cat == Coordinates{x, y} ? '@' : SignOf(grid->GetTile({x, y}));
            map += x + 1 < grid->Columns() ? ' ' : '\n';
        }
    return map;
}

MessageBroker HexGame::Bus() const { return *D::Resolve<MessageBroker>(); }

LevelInPlay& HexGame::Level() const { return *D::Resolve<LevelInPlay>(); }

}  // namespace Vandrel::Hex
