#include "engine/resources.h"
#include "engine/scene.h"
#include "foundation/dependency_manager.h"
#include "tests/support/hex_game.h"
#include "views/tiles/tile_view.h"

namespace Vandrel::Hex {
namespace {

// Whatever becomes of a tile, there is a drawing of it.
TEST(TileLook, IsDrawnForEveryTileOfEveryLevel) {
    HexGame game;
    const auto config = DependencyManager::Resolve<HexGameConfig>();
    for (int level = 1; level <= 108; ++level) {
        if (!Resources::Text("Levels/hex/" + std::to_string(level) + ".txt")) continue;
        for (const TileConfigurationDTO& from : DependencyManager::Resolve<HexSubLevelConfigurationService>()->Get(level).Tiles)
            for (const char* state : {"default", "completed", "blocked"}) {
                if (from.type == "obstacle" && state == std::string("completed")) continue;  // nothing does that
                TileConfigurationDTO dto = from;
                dto.state = state;
                const TileLook look = LookOf(Tile(dto, *config));
                const std::string place = "level " + std::to_string(level) + ", " + from.coordinates.ToString() + " " + from.type + " " + state;
                EXPECT_TRUE(Resources::HasSprite(look.Base.name)) << place << ": " << look.Base.name;
                if (look.Drawing) {
                    EXPECT_TRUE(Resources::HasSprite(look.Drawing.name)) << place << ": " << look.Drawing.name;
                }
            }
    }
}

// The idol may have mended the tile: nothing has changed then, and no other hint comes.
TEST(Tile, BobsAsTheHintAlsoAfterAQuestionHasCoveredIt) {
    HexGame game;
    Classes::Component<UnityGridTile>("UnityGridTile");
    const Ref<SceneObject> map = SceneObject::Create("Map");
    const Ref<UnityGridTile> tile = InstantiateAs<UnityGridTile>("Hex/Tile", map);
    const auto bobs = [&] {
        const Vec2 before = tile->Object()->Find("Body")->WorldPosition();
        game.Pass(0.3);
        return tile->Object()->Find("Body")->WorldPosition() != before;
    };
    tile->SetEnlightened(true);
    game.Pass(0.1);
    EXPECT_TRUE(bobs());
    map->SetActive(false);
    game.Pass(1);
    map->SetActive(true);
    game.Pass(0.1);
    EXPECT_TRUE(bobs());
    tile->SetEnlightened(false);
    game.Pass(0.2);
    EXPECT_FALSE(bobs());
}

}  // namespace
}  // namespace Vandrel::Hex
