#pragma once

#include "streams/subject.h"
#include "views/hud/tasks.h"
#include "views/interfaces.h"
#include "views/map/character_view.h"
#include "views/map/ground.h"
#include "views/tiles/tile_view.h"

namespace Vandrel::Hex {

// The tiles of a level and the cat on them. Invisible tiles have no object.
class UnityHexagonGrid final : public Component, public IHexagonGridView {
public:
    void Prepare(const HexWorld& world, const std::vector<Coordinates>& visible, float zoom);  // the ground below the tiles to come
    void OnEnabled() override;

    void DrawTile(Coordinates at, const Tile& tile) override;
    void SetTileInteractable(Coordinates at, bool interactable) override;
    void InitializeCharacter(Coordinates at) override { _character->SetStartingPosition(PlaceOf(at), TilesBehind(at)); }
    void UpdateCharacterPosition(Coordinates at) override { _character->UpdatePosition(PlaceOf(at), TilesBehind(at)); }
    Observable<Coordinates> OnClick() override { return _clicks.AsObservable(); }

    // What tiles look like, once they are drawn.
    void SetCategoryOnFog(bool isSeen) { _categoryOnFog = isSeen; }  // of tiles that are drawn from now on
    void UpdateTile(Coordinates at, const Tile& tile);               // with a motion, if the player looks on
    void ShowWithinReach(const std::vector<Coordinates>& at);
    void ShowEnlightened(const Maybe<Coordinates>& at);  // the hint, in place of the one before
    // Tiles of chained levels are completed one after the other, and fly to their tasks; steps: from the one that was played.
    void ShowChain(const std::vector<std::pair<Coordinates, Tile>>& completed, const std::vector<int>& steps);
    void ShowFuse(Coordinates bomb);       // it explodes soon
    void ShowStarTaken(Coordinates from);  // it flies to the others
    void ShowKeyTaken(Coordinates from, const Maybe<Coordinates>& padlock);
    void ShowReward(Coordinates from, int amount);

    Vec2 OnScreen(float column, float row) const;   // stage units from the screen's lower left corner
    Ref<SceneObject> TileAt(Coordinates at) const;  // what is touched; absent where there is none
    Ref<SceneObject> FaceOf(Coordinates at) const;  // its middle is that of the tile's face; absent where there is no tile
    TimeSpan Fuse() const { return TimeSpan::FromSeconds(_fuse); }

private:
    static Vec2 PlaceOf(Coordinates at);
    int TilesBehind(Coordinates at) const;
    Ref<UnityGridTile> Find(Coordinates at) const;
    void Fly(const Sprite& picture, Coordinates from, const Ref<SceneObject>& to);

    Ref<SceneObject> _places = Field("tiles", &_places);
    TemplateRef _template = Field("tile", &_template);
    Ref<HexGround> _ground = Field("ground", &_ground);
    Ref<CharacterView> _character = Field("character", &_character);
    Ref<SceneObject> _above = Field("above", &_above);  // for what flies
    TemplateRef _flying = Field("flying", &_flying);
    TemplateRef _reward = Field("reward", &_reward);
    Ref<UnityHexHudTargetView> _objectives = Field("objectives", &_objectives);
    Ref<SceneObject> _starsPlace = Field("stars", &_starsPlace);
    float _fuse = Field("fuse", &_fuse, 1.0f);  // seconds from a bomb's touch to its blast
    std::map<Coordinates, Ref<UnityGridTile>> _tiles;
    bool _hasRisen = false;
    Subject<Coordinates> _clicks;
    bool _categoryOnFog = false;
};

}  // namespace Vandrel::Hex
