#pragma once

#include "board/level_type.h"
#include "engine/object.h"
#include "foundation/accessor.h"
#include "streams/observable.h"
#include "trivia/level_question_flow.h"

namespace Vandrel::Board {

enum class TileType { Question = 0, Finish = 1, Start = 2, Decoration = 3, Path = 4, PickAPrize = 5, HexLevel = 6 };

// A tile as the flows see it. A kind with nothing to show answers at once.
class ITile {
public:
    virtual ~ITile() = default;
    virtual Observable<Unit> ShowLevelAsAvailable() = 0;
    virtual Observable<Ref<ITile>> ShowLevelAsActive() = 0;
    virtual void ResetAnimation() = 0;
    virtual Observable<bool> ShowIntro() = 0;
    virtual Observable<Trivia::LevelResult> Play() = 0;
    virtual Vec2 GetPivotPosition() = 0;  // world units: where the pawn stands
    virtual Ref<SceneObject> GetPivotTransform() = 0;
    virtual bool IsMovementBlocker() = 0;
    virtual Observable<Ref<ITile>> Move(int currentPosition, int targetPosition) = 0;
    virtual TileType GetTileType() = 0;
    virtual void UpdateTileNumber() = 0;
    virtual LevelType GetLevelType() = 0;
    virtual Observable<bool> ShowGoalPopup(bool canClosePopup) = 0;
    virtual Observable<Unit> ShowLevelAsCompleteForFirstTime() = 0;
    virtual int GetLevelNumber() = 0;
    virtual int GetNumberOfQuestions() = 0;
    virtual Observable<Unit> ShowRewardCompleted() = 0;
};

class ITileRepository {
public:
    virtual ~ITileRepository() = default;
    virtual Ref<ITile> GetTile(int currentPosition) = 0;  // below 0: the last one
    virtual std::vector<Ref<ITile>> GetAll() = 0;
    virtual std::vector<Ref<ITile>> GetAllOfType(TileType tileType) = 0;
    virtual void Clear() = 0;
    virtual void Add(Ref<ITile> tile) = 0;
    virtual int GetPositionFromLevel(int level) = 0;  // -1: no tile has it
};

class ICurrentTileService {
public:
    virtual ~ICurrentTileService() = default;
    virtual Ref<ITile> Get() = 0;
};

}  // namespace Vandrel::Board

namespace Vandrel::RepositoryProvider {
inline constexpr Accessor<Board::ITileRepository> TileRepository{"RepositoryProvider.TileRepository"};
}
namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Board::ICurrentTileService> CurrentTileService{"ServiceProvider.CurrentTileService"};
}
