#pragma once

#include "graphics/raster.h"

namespace Vandrel {

enum class PictureFit { Stretched, Sliced, Tiled };

// Sprites in the sizes in which they are shown. Texture pages are read when something on them is needed and dropped
// soon after; what stays are the pictures on screen, at their size there. Main thread only.
class PictureStore {
public:
    struct Facts {
        Vec2 size;      // stage units, with what bleeds
        Edges borders;  // stage units; what keeps its size when sliced
        bool sliced = false;
        Edges bleed;      // stage units beyond the rectangle
        int number = -1;  // in the index; -1: made at run time
    };
    static const Facts* Find(const std::string& name);  // null: no such sprite, which is logged once
    static bool Has(const std::string& name);

    // The sprite drawn over width x height pixels, `scale` pixels a stage unit. Null if there is none, or if it was
    // put on the list of those to be made.
    static std::shared_ptr<const Bitmap> Fitted(const std::string& name, PictureFit fit, int width, int height, float scale);
    static std::shared_ptr<const Bitmap> AtOnce(const std::string& name, int width, int height);  // for those who can wait
    // It will be wanted soon, as when a board is scrolled: its page is read beside the frame loop.
    static void Foresee(const std::string& name, PictureFit fit, int width, int height, float scale);
    // Makes all that are on the list. Pages that have to be read for it are read beside the frame loop, and so are more
    // pictures made than fit in a frame; until they are there, the answer is Reading. `patient`: it waits for them.
    enum class Made { None, All, Reading };
    static Made MakeListed(bool patient);

    // Made at run time; its name. If it came as a file, only that is kept, and decoded when somebody shows it.
    static std::string Add(std::shared_ptr<const Bitmap> picture, std::shared_ptr<const std::string> file = nullptr);
    static void Forget(const std::string& name);
    // Any thread. Throws with a reason.
    static std::shared_ptr<const Bitmap> DecodeBytes(const std::string& bytes);

    static void SetFolder(const std::string& baked);  // throws if no baked pictures are there
    static void Tidy();                               // once a frame: drops what wasn't used for a while
    static void DropAll();
    static std::size_t Bytes();
};

}  // namespace Vandrel
