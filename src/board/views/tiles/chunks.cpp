#include "views/tiles/chunks.h"

#include "engine/graphics.h"

namespace Vandrel::Board {

void ChunkView::CalculateSize() {
    _top = _bottom = 0;
    for (const Ref<Graphic>& graphic : Object()->AllInChildren<Graphic>()) {
        const Ref<SceneObject> drawn = graphic->Object();
        if (drawn == Object()) continue;
        const float at = Object()->WorldToLocal(drawn->WorldPosition()).y, height = drawn->SizeDelta().y, pivot = drawn->Pivot().y;
        _bottom = std::min(_bottom, at - height * pivot);
        _top = std::max(_top, at + height * (1 - pivot));
    }
}

void ChunkViewLayout::LayoutChunks(std::vector<Ref<ChunkView>>& chunks) {
    if (!_chunksContainer) _chunksContainer = Object();
    float total = _topPadding + _bottomPadding;
    for (const Ref<ChunkView>& chunk : chunks) total += chunk->Height();
    const float width = Object()->SizeDelta().x;
    Object()->SetSizeDelta({width, total});
    _chunksContainer->SetSizeDelta({width, total});
    std::reverse(chunks.begin(), chunks.end());
    float yOffset = _bottomPadding;
    for (const Ref<ChunkView>& chunk : chunks) PositionChunk(chunk, yOffset);
}

void ChunkViewLayout::PositionChunk(const Ref<ChunkView>& chunk, float& yOffset) {
    chunk->Object()->SetAnchoredPosition({0, yOffset - chunk->Bottom()});
    yOffset += chunk->Height();
}

}  // namespace Vandrel::Board
