#pragma once

#include "board/level_type.h"
#include "engine/ref.h"
#include "foundation/accessor.h"
#include "streams/observable.h"

// How the board enters levels that are played on a hexagon map, and what it hears of them.
namespace Vandrel::Hex {

struct CoreGameplayGameResult {
    bool IsGameWon = false;
    int Stars = 0;
};

class IHexMainView {
public:
    virtual ~IHexMainView() = default;
    virtual Observable<CoreGameplayGameResult> OnGameFinished() = 0;
};

class IHexMainViewNavigationService {
public:
    virtual ~IHexMainViewNavigationService() = default;
    virtual Ref<IHexMainView> Navigate(bool showLoading) = 0;
};

// One unit once the map is built.
class ICoreGameplayCreateGridGateway {
public:
    virtual ~ICoreGameplayCreateGridGateway() = default;
    virtual Observable<Unit> Do() = 0;
};
class ICoreGameplayCreateUnfinishedGridGateway {
public:
    virtual ~ICoreGameplayCreateUnfinishedGridGateway() = default;
    virtual Observable<Unit> Do() = 0;
};

class ICoreGameplayShouldPlayUnfinishedLevel {
public:
    virtual ~ICoreGameplayShouldPlayUnfinishedLevel() = default;
    virtual bool Execute() = 0;
};

class IHexMaps {
public:
    virtual ~IHexMaps() = default;
    virtual bool HasMap(int level, Board::LevelType kind) = 0;  // false: it can only be played as questions
};

// Switches that can be set from afar, read anew on each call.
class IHexGameConfigGateway {
public:
    virtual ~IHexGameConfigGateway() = default;
    virtual bool IsPaywallEnabled() = 0;
    virtual bool IsStarTilesEnabled() = 0;
};

// The level that was left in the middle.
class IUnfinishedLevelRepository {
public:
    virtual ~IUnfinishedLevelRepository() = default;
    virtual void Save(int level) = 0;
    virtual int GetLevel() = 0;  // -1: none
    virtual void Clear() = 0;
    virtual bool LevelIsSet() = 0;
};

}  // namespace Vandrel::Hex

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Hex::IHexMainViewNavigationService> HexMainViewNavigation{"ServiceProvider.HexMainViewNavigation"};
inline constexpr Accessor<Hex::ICoreGameplayCreateGridGateway> HexCreateGrid{"ServiceProvider.HexCreateGrid"};
inline constexpr Accessor<Hex::ICoreGameplayCreateUnfinishedGridGateway> HexCreateUnfinishedGrid{"ServiceProvider.HexCreateUnfinishedGrid"};
inline constexpr Accessor<Hex::ICoreGameplayShouldPlayUnfinishedLevel> HexShouldPlayUnfinishedLevel{"ServiceProvider.HexShouldPlayUnfinishedLevel"};
inline constexpr Accessor<Hex::IHexMaps> HexMaps{"ServiceProvider.HexMaps"};
inline constexpr Accessor<Hex::IHexGameConfigGateway> HexGameConfig{"ServiceProvider.HexGameConfig"};
}  // namespace Vandrel::ServiceProvider
namespace Vandrel::RepositoryProvider {
inline constexpr Accessor<Hex::IUnfinishedLevelRepository> UnfinishedLevelRepository{"RepositoryProvider.UnfinishedLevelRepository"};
}
