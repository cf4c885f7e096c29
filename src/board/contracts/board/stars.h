#pragma once

#include "foundation/accessor.h"
#include "streams/observable.h"

namespace Vandrel::Board {

struct StarsByLevel {
    int BoardId = 0, LevelNumber = 0, StarsCollected = 0;
    bool operator==(const StarsByLevel&) const = default;
};

// The best result of every level. While stars on tiles are switched off, all levels have none.
class ILevelStarsService {
public:
    virtual ~ILevelStarsService() = default;
    virtual void SaveStarsFor(int levelNumber, int starsWon, int boardId) = 0;  // fewer than before change nothing
    virtual Observable<int> GetStarsFor(int levelNumber) = 0;
    virtual Observable<Unit> Initialize() = 0;  // one unit, also when the server can't be reached
    virtual Observable<std::vector<StarsByLevel>> GetAllStarsInMemory() = 0;
};

// How often each level was played on this device.
class ILevelTimesPlayedRepository {
public:
    virtual ~ILevelTimesPlayedRepository() = default;
    virtual int Get(int level) = 0;
    virtual void Increment(int level) = 0;
};

// The flows have changed what tiles show: stars are read again.
struct MapRefreshedEvent {};

}  // namespace Vandrel::Board

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Board::ILevelStarsService> LevelStarsService{"ServiceProvider.LevelStarsService"};
}
namespace Vandrel::RepositoryProvider {
inline constexpr Accessor<Board::ILevelTimesPlayedRepository> LevelTimesPlayedRepository{"RepositoryProvider.LevelTimesPlayedRepository"};
}
