#pragma once

#include "graphics/looks.h"
#include "graphics/raster.h"

namespace Vandrel {

// One thing to paint: some quads, or triangles, of one picture in one manner.
struct Item {
    const void* owner = nullptr;  // to find it again in the next frame; never followed
    std::uint64_t mark = 0;       // differs when it would look different
    PixelArea bounds, clip;
    int round = -1, cut = -1, mix = -1;
    std::uint8_t grey = 0, flash = 0;
    bool soft = true;
    bool covers = false;  // nothing beneath its bounds can be seen
    const Bitmap* picture = nullptr;
    std::shared_ptr<const Bitmap> keep;
    std::size_t first = 0, count = 0;     // quads
    std::vector<int> triangles;           // not empty: the quads' corners in these triangles
    bool deep = false;                    // its quads lie above each other
    std::shared_ptr<const Bitmap> layer;  // all of it, where it lies on the screen
};

// Everything on the screen, in the order in which it is painted. It knows nothing of the scene.
class PictureList {
public:
    std::vector<Item> items;
    std::vector<std::array<QuadCorner, 4>> quads;
    std::vector<RoundClip> rounds;
    std::vector<Cut> cuts;
    std::vector<ColourMix> mixes;

    void Clear();
    void Close(Item& item);  // after its quads were added: works out bounds and mark, and takes it in
    // What is deep and looks as in the last frame is painted into one picture, and costs no more than that from then on.
    void KeepLayers(const PictureList& last);
    void Paint(const PixelSurface& to, const PixelArea& area, std::uint32_t ground) const;  // on any thread
    // What looks different from the other list, as a few areas that don't overlap much.
    std::vector<PixelArea> Differences(const PictureList& other) const;

private:
    void Paint(const PixelSurface& to, const Item& item, const PixelArea& part) const;
};

}  // namespace Vandrel
