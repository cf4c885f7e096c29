#include "logic/cartridge/quendale_game.h"

#include "engine/scene.h"

namespace Vandrel::Board {

Ref<QuendaleGame> QuendaleGame::Load(const Ref<SceneObject>& container) {
    static Ref<QuendaleGame> game;
    if (!game) {
        game = InstantiateAs<QuendaleGame>("Carts/QuendaleLoader", container);
        for (const TemplateRef& prepared : game->_prepared) Instantiate(prepared, game->Object())->SetActive(false);
    }
    game->Object()->SetParent(container);
    game->Object()->StretchOverParent();
    return game;
}

}  // namespace Vandrel::Board
