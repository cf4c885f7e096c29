#pragma once

#include <gtest/gtest.h>

#include "backend/overrideable_game_settings.h"
#include "board/game_events.h"
#include "engine/program.h"
#include "logic/domain/player_gateway.h"
#include "logic/domain/tiles.h"
#include "logic/flow/board_flows.h"

namespace Vandrel::Board {

// What the board asks of everything around it, step by step, and one step that goes wrong.
class Script {
public:
    enum class Fault { None, Fails, Throws, SaysNothing };

    template <class T>
    Observable<T> Answer(const std::string& step, T value) {
        switch (Take(step)) {
            case Fault::Fails: return Observable<T>::Throw(std::runtime_error(step + " failed"));
            case Fault::Throws: throw std::runtime_error(step + " threw");
            case Fault::SaysNothing: return Observable<T>::Empty();
            default: return Observable<T>::Return(value);
        }
    }
    void Call(const std::string& step) {
        if (Take(step) != Fault::None) throw std::runtime_error(step + " threw");
    }
    int Count(const std::string& step) const { return int(std::count(steps.begin(), steps.end(), step)); }

    std::vector<std::string> steps;
    std::string faulty;  // goes wrong the next time it's asked for
    Fault fault = Fault::None;
    int pawnAt = -1;  // where the player sees it

private:
    Fault Take(const std::string& step);
};

struct FakeTile final : Handled, ILevelTile {
    FakeTile(Script& script, TileType type, int level) : script(script), type(type), level(level) {}
    Ref<ITile> Me() { return Ref<ITile>(this, PulseMark()); }

    Script& script;
    TileType type;
    int level;
    LevelType levelType = LevelType::Streak;
    Trivia::LevelResult result;
    bool goalAccepted = true, introAccepted = true;
    std::function<void()> outcome;  // of a start tile, once it is through

    Observable<Unit> ShowLevelAsAvailable() override { return script.Answer("tile available", Unit()); }
    Observable<Ref<ITile>> ShowLevelAsActive() override { return script.Answer("tile active", Me()); }
    void ResetAnimation() override {}
    Observable<bool> ShowIntro() override { return script.Answer("tile intro", introAccepted); }
    Observable<Trivia::LevelResult> Play() override {
        return script.Answer("tile play", result).DoOnCompleted([this] {
            if (outcome) outcome();
        });
    }
    Vec2 GetPivotPosition() override { return {}; }
    Ref<SceneObject> GetPivotTransform() override { return {}; }
    bool IsMovementBlocker() override { return type == TileType::Finish; }
    Observable<Ref<ITile>> Move(int from, int to) override;
    TileType GetTileType() override { return type; }
    void UpdateTileNumber() override {}
    LevelType GetLevelType() override { return levelType; }
    Observable<bool> ShowGoalPopup(bool) override { return script.Answer("goal popup", goalAccepted); }
    Observable<Unit> ShowLevelAsCompleteForFirstTime() override { return script.Answer("tile completed", Unit()); }
    int GetLevelNumber() override { return level; }
    int GetNumberOfQuestions() override { return 3; }
    Observable<Unit> ShowRewardCompleted() override { return script.Answer("tile reward", Unit()); }
    bool IsTileTopic() override { return false; }
    void SetAppearance() override { ++redrawn; }
    Observable<Modes::Roulettes::RouletteEvent> ShowRoulette() override { return Observable<Modes::Roulettes::RouletteEvent>::Never(); }
    void HideRoulette() override {}
    Observable<Unit> OnTileClick() override { return Observable<Unit>::Never(); }
    int redrawn = 0;
};

// A loaded board whose tiles are: start, level 1, level 2, a step of path, level 3, finish. The player has won level 1
// and stands on level 2.
class BoardGame {
public:
    BoardGame();
    ~BoardGame();
    void Load();  // makes the flows and starts the visit
    // The player's way into the level under the pawn; true: its goal was shown.
    bool TapPlay();
    bool IsAtRest() const;
    void Cover(bool covered);  // something lies over the board
    FakeTile& Tile(int position) { return *tiles[std::size_t(position)]; }
    FakeTile& CurrentTile() { return Tile(player->Get().Position); }
    std::vector<std::string> Published(const char* key) const;  // the analytics events of that key, as text

    struct View;
    Program program;
    Script script;
    std::shared_ptr<OverrideableGameSettings> settings = std::make_shared<OverrideableGameSettings>(nullptr);
    std::shared_ptr<InMemoryPlayerGateway> player = std::make_shared<InMemoryPlayerGateway>();
    std::vector<std::unique_ptr<FakeTile>> tiles;
    std::shared_ptr<TileRepository> repository = std::make_shared<TileRepository>();
    std::unique_ptr<View> view;
    std::vector<EventPtr> published;
    int lastKnownLevel = 99;
    int lives = 5, errorPopups = 0, stars = -1;
    bool hasChest = false, paywallDue = false;
    bool triesAgain = false;  // after the next lost level
    int paywallAt = 0;        // the level that stands behind one; 0: none
    Hex::CoreGameplayGameResult hexResult;
    bool hexLevelUnfinished = false;
    std::function<void(bool played)> endPrizes;  // of a level with prizes to pick
    Subject<Unit> playButton;
    BoardSurroundings surroundings;
    std::unique_ptr<BoardFlows> flows;
};

}  // namespace Vandrel::Board
