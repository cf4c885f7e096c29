#include "backend/overrideable_game_settings.h"
#include "foundation/event_parameters.h"
#include "json/value.h"
#include "logic/domain/boards.h"
#include "logic/domain/tracker.h"
#include "logic/levels/levels.h"
#include "spare/first_steps.h"
#include "spare/flow_when.h"
#include "spare/transactions.h"
#include "spare/turn_timer.h"
#include "streams/scheduler.h"
#include "tests/support/board_game.h"

namespace Vandrel::Board {
namespace {

TEST(Positions, MovesPassOverSceneryAndStopAtTheFinish) {
    using T = TileType;
    Script script;
    std::vector<std::unique_ptr<FakeTile>> tiles;
    const auto repository = std::make_shared<TileRepository>();
    for (const T type : {T::Start, T::Question, T::Question, T::Decoration, T::Decoration, T::Question, T::Question, T::Question, T::Finish}) {
        tiles.push_back(std::make_unique<FakeTile>(script, type, 0));
        repository->Add(tiles.back()->Me());
    }
    const TilePositions positions(repository);
    EXPECT_EQ(positions.CalculateTargetTilePosition(1, 2), 2);
    EXPECT_EQ(positions.CalculateTargetTilePosition(1, 3), 5) << "each piece of scenery that is reached moves the end on";
    EXPECT_EQ(positions.CalculateTargetTilePosition(5, 12), 8) << "the finish blocks";
    EXPECT_EQ(positions.CalculateWaypointPosition(6, 5), 8);
    EXPECT_EQ(positions.CalculateTileNumber(2), 2);
    EXPECT_EQ(positions.CalculateTileNumber(5), 3);
    EXPECT_THROW(positions.CalculateTileNumber(4), std::logic_error);
    EXPECT_EQ(positions.GetPathTiles(6).size(), 3u);
    EXPECT_EQ(positions.CalculateTileIndex(tiles[5]->Me()), 5);
}

TEST(Levels, PlayWithTheWheelWhileTheirOwnGameIsSwitchedOff) {
    const auto settings = std::make_shared<OverrideableGameSettings>(nullptr);
    const auto levels = std::make_shared<InMemoryLevelsConfigurationRepository>();
    LevelService service(levels, settings);
    const struct {
        LevelType type;
        std::vector<const char*> switches;
    } cases[] = {{LevelType::Topic, {"enable_topics"}},
                 {LevelType::PickAPrize, {"pickaprize_feature"}},
                 {LevelType::HexLevel, {"hex_level_enabled"}},
                 {LevelType::HexChained, {"hex_level_enabled", "hex_chained_enabled"}},
                 {LevelType::Rescue, {}}};
    for (const auto& [type, switches] : cases) {
        levels->Store({Map{.Number = 1, .Levels = {Level{.Number = 1, .LevelType = type}}}});
        for (const char* one : switches) settings->OverrideFeature(one, "true");
        EXPECT_EQ(service.GetLevelTypeForLevel(1), type);
        for (const char* one : switches) {
            settings->OverrideFeature(one, "false");
            EXPECT_EQ(service.GetLevelTypeForLevel(1), LevelType::Streak) << one;
            settings->OverrideFeature(one, "true");
        }
    }
}

// Two boards of three levels: a server may have sorted its levels in another way, and may have more.
TEST(Levels, LieOnTheBoardsThatThereAre) {
    BoardService boards(BoardsConfiguration::From(
        JsonValue::Parse(R"({"maps": [{"map": 1, "world": "a", "levels": [1, 2, 3]}, {"map": 2, "world": "b", "levels": [4, 5, 6]}]})")));
    const auto lies = [&](const std::vector<std::vector<int>>& maps) {
        std::vector<Map> fromServer;
        for (const std::vector<int>& levels : maps) {
            fromServer.push_back({int(fromServer.size()) + 11, {}, true});
            for (const int level : levels) fromServer.back().Levels.push_back({.Number = level});
        }
        std::string text;
        for (const Map& map : OnBoards(fromServer, boards))
            text += std::to_string(map.Number) + ":" + std::to_string(map.GetFirstLevel()) + "-" + std::to_string(map.GetLastLevel()) + " ";
        return text;
    };
    EXPECT_EQ(lies({{1, 2, 3}, {4, 5, 6}}), "1:1-3 2:4-6 ");
    EXPECT_EQ(lies({{1, 2, 3}, {4, 5, 6}, {7, 8, 9}}), "1:1-3 2:4-6 ");
    EXPECT_EQ(lies({{1, 2}, {3, 4}, {5, 6, 7}}), "1:1-3 2:4-6 ");
    EXPECT_EQ(lies({{1, 2, 3, 4, 5}}), "1:1-3 2:4-5 ");
    EXPECT_EQ(lies({{2}, {}, {5}}), "1:1-3 2:4-5 ");  // nobody stands on a level that isn't there
    EXPECT_THROW(lies({{100, 101}}), std::invalid_argument);
}

// A table of its own that a host may have: no flow is in charge.
TEST(GameFlowWhen, HearsEventsOfItsKind) {
    struct One final : IGameFlowEvent {
        int number = 1;
    };
    struct Other final : IGameFlowEvent {};
    struct Flow final : IGameFlow {
        Subject<FlowEventPtr> events;
        Observable<FlowEventPtr> Events() override { return events.AsObservable(); }
    } flow;
    Lifetime life;
    int sum = 0, heard = 0;
    GameFlowWhen::When<One>(flow, life, [&](const One& one) { sum += one.number; });
    Subscription once = GameFlowWhen::When<One>(flow, life, [&] { ++heard; });
    flow.events.OnNext(std::make_shared<One>());
    flow.events.OnNext(std::make_shared<Other>());
    once.Dispose();
    flow.events.OnNext(std::make_shared<One>());
    EXPECT_EQ(sum, 2);
    EXPECT_EQ(heard, 1);
}

TEST(TurnTimer, CountsWholeSecondsAndWarnsOnce) {
    MainLoop loop;
    Lifetime life;
    std::vector<float> told;
    int timeouts = 0, warnings = 0;
    TurnTimer timer(
        8, [&] { ++timeouts; }, [&](float remaining) { told.push_back(remaining); });
    timer.OnStartLowTime().Subscribe(life, [&] { ++warnings; });
    timer.StartTimer();
    EXPECT_EQ(told, std::vector<float>({8}));
    loop.Advance(TimeSpan::FromSeconds(2.5));
    timer.PauseTimer();
    loop.Advance(TimeSpan::FromSeconds(30));
    EXPECT_EQ(told, std::vector<float>({8, 7, 6}));
    EXPECT_EQ(warnings, 0);
    timer.ResumeTimer();
    loop.Advance(TimeSpan::FromSeconds(6.5));
    EXPECT_EQ(told, std::vector<float>({8, 7, 6, 6, 5, 4, 3, 2, 1, 0}));
    EXPECT_EQ(timeouts, 0);
    loop.Advance(TimeSpan::FromSeconds(1));
    EXPECT_EQ(timeouts, 1);
    EXPECT_EQ(warnings, 1);
}

TEST(FirstSteps, LastThroughTheFirstMatchAndFiveQuestionsMore) {
    UserFTUEService steps(std::make_shared<MemoryUserFTUERepository>());
    steps.AddFirstMatchId("ana", "A");
    steps.AddFirstMatchId("ana", "B");  // the first one stays
    for (int i = 0; i < 9; ++i) steps.AddQuestionSeenId("ana", "A", "q");
    for (int i = 0; i < 5; ++i) steps.AddQuestionSeenId("ana", "B", "q");
    EXPECT_TRUE(steps.HasFtue("ana", "B"));
    steps.AddQuestionSeenId("ana", "B", "q");
    EXPECT_FALSE(steps.HasFtue("ana", "B"));
    EXPECT_TRUE(steps.HasFtue("ana", "A"));
}

TEST(TrackEconomy, LivesAreNoPowerUps) {
    std::vector<EventPtr> told;
    const auto transactions = std::make_shared<TransactionTracker>();
    TrackEconomy economy(std::make_shared<NotifyEvent>([&](const EventPtr& event) { told.push_back(event); }), transactions,
                         std::make_shared<GameplayTracker>());
    using E = ResourceTransactionEvent;
    transactions->Add(TransactionType::Earn, ResourceType::coins, E::CorrectAnswer, 10);
    transactions->Add(TransactionType::Earn, ResourceType::coins, E::CorrectAnswer, 15);
    transactions->Add(TransactionType::Earn, ResourceType::coins, E::PurchaseCoins, 100);
    transactions->Add(TransactionType::Earn, ResourceType::lives, E::PurchaseLives, 1);
    transactions->Add(TransactionType::Spent, ResourceType::lives, E::Unknown, 1);
    economy.Execute();
    ASSERT_EQ(told.size(), 2u);
    EXPECT_EQ(told[0]->Parameters.at("amount"), JsonValue(125));
    EXPECT_EQ(told[0]->Parameters.at("correctAnswer"), JsonValue(25));
    EXPECT_EQ(told[0]->Parameters.at("referral"), JsonValue("gameplay_minishop"));
    EXPECT_EQ(told[1]->Parameters.at("type"), JsonValue("lives"));
}

}  // namespace
}  // namespace Vandrel::Board
