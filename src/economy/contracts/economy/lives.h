#pragma once

#include "foundation/accessor.h"
#include "streams/observable.h"
#include "streams/time.h"

namespace Vandrel::Economy {

class IClock {
public:
    virtual ~IClock() = default;
    virtual DateTime Now() = 0;
};

class NotEnoughLivesException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Lives, refilled one by one: worked out anew from the clock each time they are read.
class UserLive {
public:
    UserLive(std::shared_ptr<IClock> clock, int quantity, int maxQuantity, int chargeTimeInSeconds, DateTime chargeTime);

    int MaxQuantity() const { return _maxQuantity; }
    int ChargeTimeInSeconds() const { return _chargeTimeInSeconds; }
    bool IsCharging() const { return _chargeTime != DateTime(); }
    int Quantity();
    DateTime ChargeTime();  // when the next life comes; the empty date: not charging
    bool HasLives() { return Quantity() > 0; }
    bool IsChargingWithoutMaxLives() { return Quantity() < _maxQuantity && IsCharging(); }
    bool HasMaxQuantity() const { return _quantity >= _maxQuantity; }
    bool CanCharge() const;
    void StartCharging();
    void UpdateState();
    void Consume();  // throws NotEnoughLivesException

private:
    int _maxQuantity, _chargeTimeInSeconds, _quantity;
    DateTime _chargeTime;
    std::shared_ptr<IClock> _clock;
};

class IUserLivesService {
public:
    virtual ~IUserLivesService() = default;
    virtual std::shared_ptr<UserLive> Get() = 0;
    virtual Observable<Unit> LoadLives() = 0;
};

// Among the player's preferences, since each level's beginning.
inline constexpr const char* LevelIsFreeKey = "LevelIsFree";

class IHasInfiniteLives {
public:
    virtual ~IHasInfiniteLives() = default;
    virtual bool Execute() = 0;
};
// The gate before a level: true at once with lives; else what the no-more-lives popup answers.
class ITryToPurchaseLives {
public:
    virtual ~ITryToPurchaseLives() = default;
    virtual Observable<bool> Execute(int boardId, int levelId) = 0;
};

}  // namespace Vandrel::Economy

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Economy::IUserLivesService> UserLiveService{"ServiceProvider.UserLiveService"};
inline constexpr Accessor<Economy::ITryToPurchaseLives> TryToPurchaseLives{"ServiceProvider.TryToPurchaseLives"};
}  // namespace Vandrel::ServiceProvider
namespace Vandrel::ActionsProvider {
inline constexpr Accessor<Economy::IHasInfiniteLives> HasInfiniteLives{"ActionsProvider.HasInfiniteLives"};
// The same when the level in play began: it took no life then, and gives none back.
inline constexpr Accessor<Economy::IHasInfiniteLives> LevelIsFree{"ActionsProvider.LevelIsFree"};
}  // namespace Vandrel::ActionsProvider
