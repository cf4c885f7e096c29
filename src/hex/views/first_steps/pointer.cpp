#include "views/first_steps/pointer.h"

#include "engine/scene.h"
#include "views/map/map_view.h"

namespace Vandrel::Hex {

void HexPointer::OnLateUpdate() {
    const bool isSeen = _what && _what->ActiveInScene();
    _pointer->SetActive(isSeen);
    if (isSeen) _pointer->SetWorldPosition(_what->WorldPosition());
}

HexPointerPresenter::HexPointerPresenter(Ref<HexPointer> view, std::shared_ptr<LevelInPlay> level, std::shared_ptr<TryToEnlightenTile> hint,
                                         std::shared_ptr<TilesInteractabilityService> touches, MessageBroker eventBus)
    : _view(std::move(view)), _level(std::move(level)), _hint(std::move(hint)), _touches(std::move(touches)) {
    const auto update = [this] { Update(); };
    eventBus.Receive<AvailableCoordinatesEvent>().Subscribe(_life, update);
    eventBus.Receive<RestoreTilesInteractabilityEvent>().Subscribe(_life, update);
    eventBus.Receive<DisableTilesInteractabilityEvent>().Subscribe(_life, update);
    Update();
}

void HexPointerPresenter::Update() {
    if (!_view) return;  // its line has just gone
    const bool waits = _touches->AdmitTouches() && _level->UnfinishedLevel.LevelIsSet();
    _view->Show(waits);
    if (waits) _view->PointAt(FindTarget());
}

Ref<SceneObject> HexPointerPresenter::FindTarget() const {
    const Ref<UnityHexagonMapContent> map = FindInScene<UnityHexagonMapContent>();
    if (!map) return {};
    if (_view->Target() == "tasks") return map->Hud()->Objectives()->Object();
    const Maybe<Coordinates> at = FindTile();
    return at ? map->Grid()->FaceOf(*at) : Ref<SceneObject>();
}

Maybe<Coordinates> HexPointerPresenter::FindTile() const {
    const auto grid = _level->Grid.Load();
    const auto find = [&grid](std::initializer_list<TileKind> kinds, bool alsoInFog) {
        return grid->Find([=](const Tile& tile) {
            const bool fits = std::find(kinds.begin(), kinds.end(), tile.Kind()) != kinds.end();
            return fits && tile.IsAccessible() && !tile.IsCompleted() && (alsoInFog || tile.WasDiscovered());
        });
    };
    const std::string& target = _view->Target();
    Maybe<Coordinates> found;
    if (target == "star") found = find({TileKind::Star}, false);  // the hint leads to the others
    if (target == "gate") found = grid->Find(TileKind::End);
    if (target == "key") found = find({TileKind::Key}, true);
    if (target == "bomb") found = find({TileKind::Bomb, TileKind::RadialBomb}, true);
    if (target == "chain")
        for (const Coordinates at : grid->GetGroupedCoordinatesToUnFog(_level->Character.Load()))
            if (!found && grid->GetTile(at).HasQuestion() && !grid->GetTile(at).IsCompleted() && grid->GetChain(at).size() > 1) found = at;
    return found || target.empty() ? found : _hint->GetTileToBeEnlighten();
}

}  // namespace Vandrel::Hex
