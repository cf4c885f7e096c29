#include "logic/features/dont_block_tile.h"

namespace Vandrel::Hex {

DontBlockTileOffer::DontBlockTileOffer(std::shared_ptr<LevelInPlay> level, std::shared_ptr<ICoreGameplayEventBus> eventBus,
                                       std::shared_ptr<GridTilesService> tiles) {
    eventBus->Receive<QuestionAnsweredEvent>().Where([](const QuestionAnsweredEvent& answer) { return !answer.Answer; }).Subscribe(_life, [=] {
        tiles->BlockTile(level->Character.LoadSelected());
    });
}

}  // namespace Vandrel::Hex
