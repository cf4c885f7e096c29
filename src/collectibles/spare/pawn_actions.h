#pragma once

#include "collectibles/items.h"
#include "collectibles/skins.h"
#include "foundation/accessor.h"

namespace Vandrel::Collectibles {

// All pawns there are, the built-in one first.
class GetPawnsConfig final : public ICollectiblesConfigService {
public:
    GetPawnsConfig(std::shared_ptr<ICollectibleService> items, std::function<std::string()> currentUser)
        : _items(std::move(items)), _currentUser(std::move(currentUser)) {}
    Observable<Skins> Get() override;

private:
    std::shared_ptr<ICollectibleService> _items;
    std::function<std::string()> _currentUser;
};

// The player's own.
class GetUserPawns final : public IGetUserCollectibles {
public:
    GetUserPawns(std::shared_ptr<ICollectibleService> items, std::function<std::string()> currentUser)
        : _items(std::move(items)), _currentUser(std::move(currentUser)) {}
    Observable<Skins> Execute() override { return ForceExecute(); }
    Observable<Skins> ForceExecute() override;

private:
    std::shared_ptr<ICollectibleService> _items;
    std::function<std::string()> _currentUser;
};

}  // namespace Vandrel::Collectibles

namespace Vandrel::ActionsProvider {
inline constexpr Accessor<Collectibles::ICollectiblesConfigService> GetPawnsConfig{"ActionsProvider.GetPawnsConfig"};
inline constexpr Accessor<Collectibles::IGetUserCollectibles> GetUserPawns{"ActionsProvider.GetUserPawns"};
}  // namespace Vandrel::ActionsProvider
