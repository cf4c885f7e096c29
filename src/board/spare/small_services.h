#pragma once

#include "board/boards.h"
#include "board/pawn.h"
#include "board/stars.h"
#include "economy/rewards.h"
#include "economy/user_resources.h"
#include "engine/graphics.h"
#include "foundation/event.h"
#include "foundation/provider.h"
#include "users/profiles.h"

namespace Vandrel::Board {

class LevelToMapService final {
public:
    explicit LevelToMapService(std::shared_ptr<IBoardService> boards) : _boards(std::move(boards)) {}
    int GetMapWithLevel(int level) { return _boards->GetBoardForLevel(level); }

private:
    std::shared_ptr<IBoardService> _boards;
};

// What was decided when the game was built.
struct FeatureToggles {
    static constexpr bool RouletteEnabled = true, GoalPopupEnabled = true, NotifyWinLevel = true, TrackMonBuyAsProductOnly = true;
    static constexpr bool RewardBeforeQuestionEnds = false, ShowChestsAlways = false;

    static void Choose(bool enabled, auto yes) {
        if (enabled) yes();
    }
    static void Choose(bool enabled, auto yes, auto no) {
        if (enabled) yes();
        else no();
    }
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

// Objects of the board's scene that others look for: where coins and flags fly to, and the pawn of whom the player is up
// against. None while there is none, or once it has gone.
class BoardObjects {
public:
    static void SetCoinsContainer(const Ref<SceneObject>& container) { Set(CoinsContainerId, container); }
    static Ref<SceneObject> GetCoinsContainer() { return Get<SceneObject>(CoinsContainerId); }
    static void SetFlagsContainer(const Ref<SceneObject>& container) { Set(FlagsContainerId, container); }
    static Ref<SceneObject> GetFlagsContainer() { return Get<SceneObject>(FlagsContainerId); }
    static void SetOpponentView(const Ref<IPlayerView>& pawn) { Set(OpponentViewId, pawn); }
    static Ref<IPlayerView> GetOpponentView() { return Get<IPlayerView>(OpponentViewId); }

private:
    static constexpr const char *CoinsContainerId = "coins_container", *FlagsContainerId = "flags_container", *OpponentViewId = "OpponentView";
    template <class T>
    static void Set(const char* id, const Ref<T>& object) {
        Provider::Set<Ref<T>>(std::make_shared<Ref<T>>(object), id);
    }
    template <class T>
    static Ref<T> Get(const char* id) {
        const std::shared_ptr<Ref<T>> kept = Provider::Get<Ref<T>>(id);
        return kept ? *kept : Ref<T>();
    }
};

// Lets the counter of coins count up to what a reward brings.
class RewardCallback {
public:
    RewardCallback(std::shared_ptr<Economy::IUserResources> resources, std::shared_ptr<INotifyEvent> notifyEvent)
        : _resources(std::move(resources)), _notifyEvent(std::move(notifyEvent)) {}
    Observable<Unit> PrepareRewardCallbackEvent(const Economy::Reward& reward) const;

private:
    std::shared_ptr<Economy::IUserResources> _resources;
    std::shared_ptr<INotifyEvent> _notifyEvent;
};

}  // namespace Vandrel::Board
