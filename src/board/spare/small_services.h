#pragma once

#include "board/boards.h"
#include "board/stars.h"
#include "engine/graphics.h"
#include "users/profiles.h"

namespace Vandrel::Board {

class LevelToMapService final {
public:
    explicit LevelToMapService(std::shared_ptr<IBoardService> boards) : _boards(std::move(boards)) {}
    int GetMapWithLevel(int level) { return _boards->GetBoardForLevel(level); }

private:
    std::shared_ptr<IBoardService> _boards;
};

// Who plays, as the board shows it.
struct QuendaleUser {
    std::string Id, Name;
    Sprite AvatarSprite;
    static QuendaleUser Empty() { return {}; }
    bool operator==(const QuendaleUser&) const = default;
};
class QuendaleUserProvider final {
public:
    explicit QuendaleUserProvider(std::shared_ptr<Users::IProfileService> profiles) : _profiles(std::move(profiles)) {}
    Observable<QuendaleUser> GetUser(const std::string& userId) {
        return _profiles->Get(userId).Select([](const Users::DisplayedProfile& p) { return QuendaleUser{p.UserId, p.Name, p.Picture}; });
    }

private:
    std::shared_ptr<Users::IProfileService> _profiles;
};

struct ChestSpawnResult {
    bool CanSpawn = false;
    int SpawnIndex = -1;
    static ChestSpawnResult Valid(int spawnIndex) { return {true, spawnIndex}; }
    static ChestSpawnResult Invalid() { return {}; }
};

// Steps that the pawn still has to walk.
class ExtraStepsMemoryRepository final {
public:
    void Put(int steps) { _steps = steps; }
    int Get() { return _steps; }
    bool HasSteps() { return _steps > 0; }

private:
    int _steps = 0;
};

// Stars won on a stretch of levels, both ends included.
class StarsIntervalCalculator {
public:
    explicit StarsIntervalCalculator(std::shared_ptr<ILevelStarsService> stars) : _stars(std::move(stars)) {}
    Observable<int> GetWonStars(int fromLevel, int toLevel);

private:
    std::shared_ptr<ILevelStarsService> _stars;
};

}  // namespace Vandrel::Board
