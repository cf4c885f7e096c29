#include "views/tiles/presenter.h"

namespace Vandrel::Hex {
namespace {
const TimeSpan TimeToThink = TimeSpan::FromSeconds(3);  // before the hint
}

TilesPresenter::TilesPresenter(Ref<ITilesView> view, std::shared_ptr<ICoreGameplayEventBus> eventBus, std::shared_ptr<HexGameConfig> config)
    : _view(std::move(view)) {
    _view->SetCategoryOnFog(config->IsCategoryOnFogEnabled());
    eventBus->Receive<GridUpdatedEvent>().Subscribe(_life, [this](const GridUpdatedEvent& updated) {
        for (const auto& [at, tile] : updated.UpdatedTiles) _view->UpdateTile(at, tile);
    });
    eventBus->Receive<AvailableCoordinatesEvent>().Subscribe(
        _life, [this](const AvailableCoordinatesEvent& available) { _view->ShowWithinReach(available.Coordinates); });
    eventBus->Receive<EnlightenTileEvent>().Subscribe(_life, [this](const EnlightenTileEvent& hint) { Enlighten(hint.Coordinates); });
    eventBus->Receive<BombTileSelectedEvent>().Subscribe(_life, [this](const BombTileSelectedEvent& bomb) { _view->ShowFuse(bomb.Coordinates); });
}

void TilesPresenter::Enlighten(Coordinates at) {
    _view->ShowEnlightened(Nothing);
    _hint.Dispose();
    _hint = Timer(TimeToThink).Subscribe(_life, [this, at] { _view->ShowEnlightened(at); });
}

}  // namespace Vandrel::Hex
