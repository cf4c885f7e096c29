#include "views/map/grid_view.h"

#include "engine/scene.h"
#include "foundation/easings.h"
#include "foundation/tween.h"
#include "views/tiles/tile_look.h"

namespace Vandrel::Hex {
namespace {

constexpr Vec2 Step{147, 152};      // to the next column, and to the next row
constexpr Vec2 Lowest{135, -1752};  // of the first column, from the map's upper left corner
constexpr Vec2 TileSize{196, 152};
constexpr float Middle = -112;    // of all tiles, from the middle of the screen
constexpr Vec2 Room{1110, 1440};  // for all tiles: larger maps are drawn smaller
constexpr float CurtainOpens = 0.45f, BetweenLinks = 0.25f, BetweenRows = 0.04f, FlightDuration = 0.6f;  // seconds

// Lower tiles lie in front; odd columns stand half a tile higher.
int HeightOf(Coordinates at) { return 2 * at.Y + (at.HasColumnEven() ? 0 : 1); }

}  // namespace

Vec2 UnityHexagonGrid::PlaceOf(Coordinates at) { return Lowest + Vec2{Step.x * float(at.X), Step.y / 2 * float(HeightOf(at))}; }

Vec2 UnityHexagonGrid::OnScreen(float column, float row) const {
    constexpr float StageUnits = 204.8f;  // in a world unit
    const Vec2 fromCorner = Lowest + Vec2{Step.x * column, Step.y * row};
    const Vec2 world = _places->LocalToWorld(fromCorner - Vec2{_places->Size().x, -_places->Size().y} * 0.5f);
    const Ref<SceneObject> screen = Object()->Parent();
    return world * StageUnits + screen->Size() * 0.5f;
}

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

Ref<SceneObject> UnityHexagonGrid::FaceOf(Coordinates at) const {
    const Ref<UnityGridTile> tile = Find(at);
    return tile ? tile->Object() : Ref<SceneObject>();
}

void UnityHexagonGrid::Prepare(const HexWorld& world, const std::vector<Coordinates>& visible, float zoom) {
    std::vector<Vec2> places;
    for (const Coordinates at : visible) places.push_back(PlaceOf(at));
    _ground->Grow(world, places, Step);

    Vec2 low = places.at(0), high = low;
    for (const Vec2 place : places) {
        low = {std::min(low.x, place.x), std::min(low.y, place.y)};
        high = {std::max(high.x, place.x), std::max(high.y, place.y)};
    }
    const Vec2 middle = (low + high) * 0.5f - Vec2{Object()->Size().x, -Object()->Size().y} * 0.5f;
    // At once: growing before the player's eyes would take longer to draw than a frame lasts.
    const Vec2 size = high - low + TileSize;
    const float scale = std::min({Object()->Scale().x * zoom, Room.x / size.x, Room.y / size.y});
    Object()->SetScale({scale, scale});
    Object()->SetAnchoredPosition(Vec2{0, Middle} - middle * scale);
}

// The first time that it is seen, the tiles rise from behind to the front, and the cat drops in.
void UnityHexagonGrid::OnEnabled() {
    if (_tiles.empty() || std::exchange(_hasRisen, true)) return;
    int highest = 0;
    for (const auto& [at, tile] : _tiles) highest = std::max(highest, HeightOf(at));
    for (const auto& [at, tile] : _tiles) tile->Rise(CurtainOpens + BetweenRows * float(highest - HeightOf(at)) / 2);
    _character->DropIn();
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

void UnityHexagonGrid::ShowChain(const std::vector<std::pair<Coordinates, Tile>>& completed, const std::vector<int>& steps) {
    for (std::size_t i = 0; i < completed.size(); ++i)
        Timer(TimeSpan::FromSeconds(BetweenLinks * float(steps.at(i)))).Subscribe(*this, [this, at = completed[i].first, tile = completed[i].second] {
            const Ref<UnityGridTile> drawn = Find(at);
            if (!drawn) return;
            Fly(drawn->Drawing(), at, _objectives->PlaceOf(tile.GetTypeTile()));
            if (const std::string item = tile.GetItemIfHas(); !item.empty()) Fly(PictureOfItem(item), at, _objectives->PlaceOf(item));
            drawn->Show(tile);
        });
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

void UnityHexagonGrid::Fly(const Sprite& picture, Coordinates from, const Ref<SceneObject>& to) {
    const Ref<UnityGridTile> tile = Find(from);
    if (!tile || !to || !Object()->ActiveInScene()) return;
    const Ref<Image> flying = InstantiateAs<Image>(_flying.path, _above);
    flying->SetPicture(picture);
    const Vec2 start = tile->Object()->WorldPosition(), end = to->WorldPosition();
    RxTween::Make(0, 1, FlightDuration, Easings::QuadInOut)
        .Subscribe(
            *this,
            [=](float part) {
                flying->Object()->SetWorldPosition(Vec2::Lerp(start, end, part) + Vec2{0, 4 * part * (1 - part)});
            },
            {}, [flying] { flying->Object()->Destroy(); });
}

void UnityHexagonGrid::ShowStarTaken(Coordinates from) { Fly({"art/star"}, from, _starsPlace); }

void UnityHexagonGrid::ShowKeyTaken(Coordinates from, const Maybe<Coordinates>& padlock) {
    if (const Ref<UnityGridTile> tile = padlock ? Find(*padlock) : Ref<UnityGridTile>()) Fly({"art/hex-key"}, from, tile->Object());
}

void UnityHexagonGrid::ShowReward(Coordinates from, int amount) {
    const Ref<UnityGridTile> tile = Find(from);
    if (!tile || !Object()->ActiveInScene()) return;
    const Ref<Text> label = InstantiateAs<Text>(_reward.path, _above);
    label->SetValue("+" + std::to_string(amount));
    label->Object()->Parent()->SetWorldPosition(tile->Object()->WorldPosition());
    label->Object()->Parent()->Get<ClipPlayer>()->Play("Rise").Subscribe(*this, [label] { label->Object()->Parent()->Destroy(); });
}

}  // namespace Vandrel::Hex
