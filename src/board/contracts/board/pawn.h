#pragma once

#include "engine/object.h"
#include "foundation/accessor.h"
#include "streams/observable.h"

namespace Vandrel::Board {

// The player's pawn on the board.
class IPlayerView {
public:
    virtual ~IPlayerView() = default;
    virtual Ref<SceneObject> RectTransform() = 0;
    virtual Observable<Unit> ExitDoor() = 0;
    virtual Observable<Unit> EnterDoor() = 0;
    virtual Observable<Unit> ShowLeagueFeedback(int pendingTrophies) = 0;
    virtual Observable<Unit> ShowCelebration() = 0;
    virtual Observable<Unit> ShowStart() = 0;
    virtual void SetVisible(bool visible) = 0;
    virtual void SetFlip(int flip) = 0;  // 1: looks to the right, -1: to the left
    virtual int GetFlip() = 0;
    // Hops from one to the next; `step` hears the index of each but the first, `finished` comes once.
    virtual void MoveTo(const std::vector<Vec2>& worldPositions, std::function<void()> finished, std::function<void(int)> step = nullptr) = 0;
    virtual void TeleportTo(Vec2 worldPosition, std::function<void()> finished) = 0;
    virtual void SetPosition(Vec2 worldPosition) = 0;
    virtual Vec2 GetPreviousPosition() = 0;  // before the last placement; world units
    virtual Vec2 GetPreviousLocalPosition() = 0;
};

// Where the pawn of the loaded board can be found; one that was destroyed reads as absent.
class PlayerViewRepository {
public:
    void Set(const Ref<IPlayerView>& player) { _player = player; }
    Ref<IPlayerView> Get() const { return _player; }

private:
    Ref<IPlayerView> _player;
};

}  // namespace Vandrel::Board

namespace Vandrel::RepositoryProvider {
inline constexpr Accessor<Board::PlayerViewRepository> PlayerViewRepository{"RepositoryProvider.PlayerViewRepository"};
}
