#include "views/widgets/common.h"

#include "engine/object.h"
#include "streams/observable.h"

namespace Vandrel::Board {

namespace {

constexpr float Band = 6;  // world units from the middle; the screen has 5

}  // namespace

bool IsInVisibleBand(const Ref<SceneObject>& container) {
    const std::array<Vec2, 4> corners = container->WorldCorners();
    return corners[1].y >= -Band && corners[0].y <= Band;
}

void DisableGameObjectOnHide::OnCreated() {
    EveryUpdate().Subscribe(this, [this] {
        const bool visible = IsInVisibleBand(_container);
        if (Object()->ActiveSelf() != visible) Object()->SetActive(visible);
    });
}

void BoardNumberView::Show(bool useRandomBoards, const std::string& boardId) {
    Object()->SetActive(useRandomBoards);
    constexpr std::size_t word = std::string_view("board").size();  // of "board-7"
    _label->RefreshByPosition({boardId.size() > word ? boardId.substr(word) : boardId});
}

}  // namespace Vandrel::Board
