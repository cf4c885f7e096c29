#pragma once

#include "board/cartridge.h"
#include "engine/component.h"

namespace Vandrel::Board {

// The board's root. There is one in the program; it moves into whichever screen plays the board.
class QuendaleGame final : public Component {
public:
    static Ref<QuendaleGame> Load(const Ref<SceneObject>& container);
    void NavigateToMatch() { _navigator->NavigateToGameplayView(); }
    const Ref<IBoardNavigator>& Navigator() const { return _navigator; }

private:
    Ref<IBoardNavigator> _navigator = Field("navigator", &_navigator);
    // Made at once and kept inactive, so that nobody waits for them later.
    std::vector<TemplateRef> _prepared = Field("prepared", &_prepared, std::vector<TemplateRef>());
};

}  // namespace Vandrel::Board
