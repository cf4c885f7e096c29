#pragma once

#include "core/records.h"
#include "streams/maybe.h"

namespace Vandrel {
class IUserPlayerPrefs;
}

namespace Vandrel::PickAPrize {

// What the device keeps of a player's game, until it is over.
class BoardStateRepository {
public:
    explicit BoardStateRepository(std::shared_ptr<IUserPlayerPrefs> prefs) : _prefs(std::move(prefs)) {}
    Maybe<LocalBoardState> Get() const;  // a damaged one counts as none
    void Save(int stageNumber, BoardState boardState);
    void Delete();
    bool IsLost(const Stage& stage) const;  // the cross was found there, and the player hasn't answered it yet

private:
    std::shared_ptr<IUserPlayerPrefs> _prefs;
};

// How many further chances were paid for, for the statistics; and the stage that the last one has won, since a platform may
// go on telling it as it was drawn.
class RetriesRepository {
public:
    explicit RetriesRepository(std::shared_ptr<IUserPlayerPrefs> prefs) : _prefs(std::move(prefs)) {}
    void AddRetries(int retriesToAdd);
    int Get() const;
    void SaveWon(int stageNumber);  // 0: none
    bool IsWon(int stageNumber) const;
    void Delete();

private:
    std::shared_ptr<IUserPlayerPrefs> _prefs;
};

// How far this game has got: each stage counts once for the missions, however often the stall is left and opened again.
class StagesReachedRepository {
public:
    explicit StagesReachedRepository(std::shared_ptr<IUserPlayerPrefs> prefs) : _prefs(std::move(prefs)) {}
    void BeginGame();
    bool Reach(int stageNumber);  // false: it has counted before

private:
    std::shared_ptr<IUserPlayerPrefs> _prefs;
};

}  // namespace Vandrel::PickAPrize
