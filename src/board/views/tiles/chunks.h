#pragma once

#include "views/tiles/simple_tiles.h"

namespace Vandrel::Board {

// A ready-made piece of a board with its tiles.
class ChunkView final : public Component {
public:
    float Top() const { return _top; }
    float Bottom() const { return _bottom; }
    float Height() const { return _top - _bottom; }
    void SetTop(float top) { _top = top; }
    void SetBottom(float bottom) { _bottom = bottom; }
    Ref<SceneObject> TilesContainer() const { return _tilesContainer; }
    const std::vector<Ref<TileBaseView>>& GetTiles() const { return _tiles; }
    void CalculateSize();  // from what is drawn in it; its origin always counts

private:
    Ref<SceneObject> _tilesContainer = Field("tilesContainer", &_tilesContainer);
    std::vector<Ref<TileBaseView>> _tiles = Field("tiles", &_tiles);
    float _top = Field("top", &_top, 100.0f);  // from its pivot, stage units
    float _bottom = Field("bottom", &_bottom, -100.0f);
};

// Puts the pieces of a board on top of one another and makes its content as high as they are.
class ChunkViewLayout final : public Component {
public:
    // Reverses the list in place, then goes from the lowest piece up.
    void LayoutChunks(std::vector<Ref<ChunkView>>& chunks);
    static void PositionChunk(const Ref<ChunkView>& chunk, float& yOffset);

private:
    Ref<SceneObject> _chunksContainer = Field("chunksContainer", &_chunksContainer, Ref<SceneObject>());
    float _topPadding = Field("topPadding", &_topPadding, 500.0f);
    float _bottomPadding = Field("bottomPadding", &_bottomPadding, 300.0f);
};

}  // namespace Vandrel::Board
