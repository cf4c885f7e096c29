#pragma once

#include "board/level_type.h"
#include "foundation/accessor.h"
#include "streams/observable.h"
#include "trivia/question.h"

namespace Vandrel::Board {

struct Level {
    int Number = 0;  // unique across all maps
    Board::LevelType LevelType = Board::LevelType::Regular;
    int QuestionsQty = 0;
    Trivia::QuestionCategory Category = Trivia::QuestionCategory::Art;
    std::string RewardEvent;  // blank: none
    Trivia::QuestionDifficulty Difficulty = Trivia::QuestionDifficulty::XLevel;
    int Retries = 0;
    int Time = 0;  // seconds of a rescue level
    bool operator==(const Level&) const = default;
};

struct Map {
    int Number = 0;
    std::vector<Level> Levels;  // by their numbers; at least one
    bool HasBoss = false;
    int GetFirstLevel() const { return Levels.front().Number; }
    int GetLastLevel() const { return Levels.back().Number; }
    bool LevelIsInMap(int level) const { return GetFirstLevel() <= level && level <= GetLastLevel(); }
    bool operator==(const Map&) const = default;
};

// The reward that a won level pays: a chest by its id, or a bonus level.
struct ChestReward {
    std::string RewardType;
    std::string BonusLevelId;
    bool HasReward() const { return RewardType.find_first_not_of(" \t\r\n") != std::string::npos; }
    bool IsBonusLevel() const { return HasReward() && RewardType == BonusLevelId; }
    bool operator==(const ChestReward&) const = default;
};

class ILevelsConfigurationRepository {
public:
    virtual ~ILevelsConfigurationRepository() = default;
    virtual void Store(const std::vector<Map>& maps) = 0;  // throws on a repeated number, and then keeps what it had
    virtual Level GetLevel(int number) = 0;                // an empty one if there is none
    virtual std::vector<Map> GetMaps() = 0;
    virtual std::vector<Level> GetLevelsWithReward() = 0;
};

class ILevelService {
public:
    virtual ~ILevelService() = default;
    virtual LevelType GetLevelTypeForLevel(int level) = 0;
    virtual int GetQuestionsQuantityForLevel(int level) = 0;
    virtual Trivia::QuestionCategory GetCategoryForLevel(int level) = 0;
    virtual bool IsLastLevel(int level) = 0;
    virtual ChestReward GetRewardForLevel(int level) = 0;
    virtual Trivia::QuestionDifficulty GetDifficultyForLevel(int level) = 0;
    virtual int GetRetriesForLevel(int level) = 0;
    virtual int GetRescueLevelTime(int level) = 0;
    virtual bool LevelNumberHasReward(int level) = 0;
    virtual std::vector<Level> GetLevelsWithReward() = 0;
};

class IMapService {
public:
    virtual ~IMapService() = default;
    virtual Map GetCurrentMap() = 0;
    virtual Map GetNextMap() = 0;
    virtual Map GetMapForLevel(int level) = 0;
    virtual int GetMapNumber() = 0;
    virtual bool IsLevelBoss(int levelNumber) = 0;
    virtual int GetLastLevel() = 0;    // of the last map
    virtual bool EndsAtAFinish() = 0;  // else the server has fewer levels than the last board: the way ends on one of its tiles
};

// Extra attempts that the player got for the level at hand.
class IInMemoryObtainedAttempts {
public:
    virtual ~IInMemoryObtainedAttempts() = default;
    virtual void Add(int amount) = 0;
    virtual int Get() = 0;
    virtual void Clear() = 0;
};

}  // namespace Vandrel::Board

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Board::ILevelService> LevelService{"ServiceProvider.LevelService"};
inline constexpr Accessor<Board::IMapService> MapService{"ServiceProvider.MapService"};
}  // namespace Vandrel::ServiceProvider
namespace Vandrel::RepositoryProvider {
inline constexpr Accessor<Board::ILevelsConfigurationRepository> LevelsConfigurationRepository{"RepositoryProvider.LevelsConfigurationRepository"};
inline constexpr Accessor<Board::IInMemoryObtainedAttempts> InMemoryObtainedAttempts{"RepositoryProvider.InMemoryObtainedAttempts"};
}  // namespace Vandrel::RepositoryProvider
