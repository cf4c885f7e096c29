#include "views/map/grid_view.h"

#include "engine/scene.h"

namespace Vandrel::Hex {
namespace {

constexpr Vec2 Step{147, 152};      // to the next column, and to the next row
constexpr Vec2 Lowest{135, -1752};  // of the first column, from the map's upper left corner
constexpr Vec2 Middle{576, -1144};  // of a map that has all places; smaller ones lie there, too

// Lower tiles lie in front; odd columns stand half a tile higher.
int HeightOf(Coordinates at) { return 2 * at.Y + (at.HasColumnEven() ? 0 : 1); }

}  // namespace

Vec2 UnityHexagonGrid::PlaceOf(Coordinates at) { return Lowest + Vec2{Step.x * float(at.X), Step.y / 2 * float(HeightOf(at))}; }

int UnityHexagonGrid::TilesBehind(Coordinates at) const {
    return int(std::count_if(_tiles.begin(), _tiles.end(), [at](const auto& other) { return HeightOf(other.first) >= HeightOf(at); }));
}

Ref<UnityGridTile> UnityHexagonGrid::Find(Coordinates at) const {
    const auto found = _tiles.find(at);
    return found == _tiles.end() ? Ref<UnityGridTile>() : found->second;
}

Ref<SceneObject> UnityHexagonGrid::TileAt(Coordinates at) const {
    const Ref<UnityGridTile> tile = Find(at);
    return tile ? tile->Tappable() : Ref<SceneObject>();
}

void UnityHexagonGrid::GrowGround(const HexWorld& world, const std::vector<Coordinates>& visible) {
    std::vector<Vec2> places;
    for (const Coordinates at : visible) places.push_back(PlaceOf(at));
    _ground->Grow(world, places, Step);

    Vec2 low = places.at(0), high = low;
    for (const Vec2 place : places) {
        low = {std::min(low.x, place.x), std::min(low.y, place.y)};
        high = {std::max(high.x, place.x), std::max(high.y, place.y)};
    }
    Object()->SetAnchoredPosition((Middle - (low + high) * 0.5f) * Object()->Scale().x + Object()->AnchoredPosition());
}

void UnityHexagonGrid::DrawTile(Coordinates at, const Tile& tile) {
    if (tile.Is(TileKind::Invisible)) return;
    const Ref<UnityGridTile> drawn = InstantiateAs<UnityGridTile>(_template.path, _places);
    drawn->Object()->SetName("Tile " + std::to_string(at.X) + " " + std::to_string(at.Y));
    drawn->Object()->SetAnchoredPosition(PlaceOf(at));
    drawn->Object()->SetSiblingIndex(TilesBehind(at));
    drawn->SetInteractable(false);
    drawn->SetCategoryOnFog(_categoryOnFog);
    drawn->Show(tile);
    drawn->Clicked().Subscribe(*this, [this, at] { _clicks.OnNext(at); });
    _tiles[at] = drawn;
}

void UnityHexagonGrid::SetTileInteractable(Coordinates at, bool interactable) {
    if (const Ref<UnityGridTile> tile = Find(at)) tile->SetInteractable(interactable);
}

void UnityHexagonGrid::UpdateTile(Coordinates at, const Tile& tile) {
    if (const Ref<UnityGridTile> drawn = Find(at)) drawn->Show(tile);
}

void UnityHexagonGrid::ShowWithinReach(const std::vector<Coordinates>& reachable) {
    for (const auto& [at, tile] : _tiles) tile->SetWithinReach(std::find(reachable.begin(), reachable.end(), at) != reachable.end());
}

void UnityHexagonGrid::ShowEnlightened(const Maybe<Coordinates>& hint) {
    for (const auto& [at, tile] : _tiles) tile->SetEnlightened(hint == at);
}

void UnityHexagonGrid::ShowFuse(Coordinates bomb) {
    if (const Ref<UnityGridTile> tile = Find(bomb)) tile->Play("Fuse");
}

}  // namespace Vandrel::Hex
