#include "views/map/map_view.h"

#include "engine/lets_through.h"
#include "engine/scene.h"
#include "shell/transitions.h"

namespace Vandrel::Hex {

void UnityHexagonMapContent::DrawMap(const HexSubLevelConfiguration& configuration, int board, float zoom) {
    const HexWorld& world = *_worlds.at(std::size_t(std::max(board, 1) - 1) % _worlds.size());
    _back->SetPicture(world.Back);
    _head->SetPicture(world.Head);
    _foot->SetPicture(world.Foot);
    _lava->SetLook(world.Lava);
    if (world.Scenery) Instantiate(world.Scenery, _scenery);
    std::vector<Coordinates> visible;
    for (const TileConfigurationDTO& tile : configuration.Tiles)
        if (tile.type != "invisible") visible.push_back(tile.coordinates);
    _grid->Prepare(world, visible, zoom);
}

void UnityHexagonMapContent::CountPopups(int more) {
    _popups = std::max(0, _popups + more);  // one may come before the last has quite gone
    _idol->SetActive(_popups == 0);
    _isUnderPopup.Set(_popups > 0);
}

void UnityHexagonMapContent::FinishGame(const CoreGameplayGameResult& result) {
    const Subject<CoreGameplayGameResult> finished = _finished;  // the view may go with its overlay
    Object()->Add<LetsThrough>();
    DismissOverlay(std::make_shared<Shell::TransitionAlpha>(0.2f));
    finished.OnNext(result);
}

}  // namespace Vandrel::Hex
