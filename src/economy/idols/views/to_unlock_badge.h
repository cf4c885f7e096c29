#pragma once

#include "board/level_tile.h"
#include "engine/component.h"
#include "idols/idols_service.h"
#include "streams/broker.h"

namespace Vandrel::Idols {

// Stands on the tile of the level where an idol waits, until it was found.
class UnityIdolToUnlockBadgeWidget final : public Component, public Board::ILevelTileWidget {
public:
    void Provide(std::shared_ptr<IdolsService> idols, const MessageBroker& bus);
    void Initialize(int levelNumber) override;

private:
    void Present();

    TemplateRef _badge = Field("badge", &_badge);
    std::shared_ptr<IdolsService> _idols;
    int _levelNumber = 0;
};

}  // namespace Vandrel::Idols
