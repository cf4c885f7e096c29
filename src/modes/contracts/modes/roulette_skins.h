#pragma once

#include "collectibles/skins.h"
#include "foundation/accessor.h"

// Skins of the category wheel: where they come from, which one was won last.
namespace Vandrel::Modes::Roulettes {

inline constexpr const char* ClassicRouletteId = "Classic";

// Skins that were downloaded are kept apart by what they are for.
enum class BundleRouletteType { Playable = 0, RewardPreview = 1 };

class IWebRequestService {
public:
    virtual ~IWebRequestService() = default;
    virtual Observable<TemplateRef> GetFrom(const std::string& url, const std::string& assetName, BundleRouletteType type) = 0;
    virtual void UpdatePlayableWithLastPreview() = 0;
};

class IGetCustomRoulettesConfig {  // the catalogue
public:
    virtual ~IGetCustomRoulettesConfig() = default;
    virtual Observable<Collectibles::Skins> Execute() = 0;
};
class IGetUserRoulettes : public Collectibles::IGetUserCollectibles {};
class IGetCustomRouletteForReward {
public:
    virtual ~IGetCustomRouletteForReward() = default;
    virtual void Execute(const std::string& rouletteId) = 0;  // it is shown to the player at the next wheel
};
class IGetRoulettePreviewsForMissions {
public:
    virtual ~IGetRoulettePreviewsForMissions() = default;
    virtual void Execute() = 0;
};
// What the start of a board reads ahead, so that neither the wheel nor its inventory has to wait.
class ILoadRoulettes {
public:
    virtual ~ILoadRoulettes() = default;
    virtual void Execute() = 0;
};

struct LastUnlockedRoulette {
    std::string Id;
    TemplateRef Prefab;
    bool operator==(const LastUnlockedRoulette&) const = default;
};
class ILastRouletteUnlockedRepository {
public:
    virtual ~ILastRouletteUnlockedRepository() = default;
    virtual bool HasToShow() = 0;
    virtual LastUnlockedRoulette Get() = 0;
    virtual void ClearHasToShow() = 0;
    virtual void Set(const TemplateRef& prefab, const std::string& rouletteId) = 0;
};
class ILastCustomRoulettePrefabRepository {
public:
    virtual ~ILastCustomRoulettePrefabRepository() = default;
    virtual Maybe<TemplateRef> Get(const std::string& rouletteId) = 0;
    virtual void Set(const TemplateRef& prefab, const std::string& rouletteId) = 0;
};

}  // namespace Vandrel::Modes::Roulettes

namespace Vandrel::ActionsProvider {
inline constexpr Accessor<Modes::Roulettes::ILoadRoulettes> LoadRoulettes{"ActionsProvider.LoadRoulettes"};
inline constexpr Accessor<Collectibles::IGetCollectible> GetCustomRoulette{"ActionsProvider.GetCustomRoulette"};
inline constexpr Accessor<Collectibles::IGetCollectiblePreview> GetCustomRoulettePreview{"ActionsProvider.GetCustomRoulettePreview"};
inline constexpr Accessor<Modes::Roulettes::IGetUserRoulettes> GetUserRoulettes{"ActionsProvider.GetUserRoulettes"};
inline constexpr Accessor<Modes::Roulettes::IGetCustomRoulettesConfig> GetCustomRoulettesConfig{"ActionsProvider.GetCustomRoulettesConfig"};
inline constexpr Accessor<Modes::Roulettes::IGetCustomRouletteForReward> GetCustomRouletteForReward{"ActionsProvider.GetCustomRouletteForReward"};
inline constexpr Accessor<Modes::Roulettes::IGetRoulettePreviewsForMissions> GetRoulettePreviewForMissions{
    "ActionsProvider.GetRoulettePreviewForMissions"};
}  // namespace Vandrel::ActionsProvider

namespace Vandrel::RepositoryProvider {
inline constexpr Accessor<Collectibles::ISelectedCollectibleRepository> SelectedRouletteRepository{"RepositoryProvider.SelectedRouletteRepository"};
inline constexpr Accessor<Modes::Roulettes::ILastRouletteUnlockedRepository> LastRouletteUnlockedRepository{
    "RepositoryProvider.LastRouletteUnlockedRepository"};
inline constexpr Accessor<Modes::Roulettes::ILastCustomRoulettePrefabRepository> LastCustomRoulettePrefabRepository{
    "RepositoryProvider.LastCustomRoulettePrefabRepository"};
}  // namespace Vandrel::RepositoryProvider

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Modes::Roulettes::IWebRequestService> EquippedRouletteWebRequestService{
    "ServiceProvider.EquippedRouletteWebRequestService"};
}
