#include "logic/cartridge/quendale_game.h"

#include "engine/template.h"

namespace Vandrel::Board {

Ref<QuendaleGame> QuendaleGame::Load(const Ref<SceneObject>& container) {
    static Ref<QuendaleGame> game;
    if (!game) {
        game = InstantiateAs<QuendaleGame>(Template<"Carts/QuendaleLoader">, container);
        for (const TemplateRef& prepared : game->_prepared) Instantiate(prepared, game->Object())->SetActive(false);
    }
    game->Object()->SetParent(container);
    game->Object()->StretchOverParent();
    return game;
}

}  // namespace Vandrel::Board
