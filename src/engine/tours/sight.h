#pragma once

#include "engine/graphics.h"
#include "engine/object.h"

namespace Vandrel {

// What a person sees of the scene at this moment: inside the window, not cut off, not covered, and opaque enough to
// read. Holds plain pointers, so it is made anew for each look.
class Sight {
public:
    struct Thing {
        SceneObject* object;
        std::string text;  // of a Text
        Area place;        // stage units from the stage's middle
    };
    Sight();

    // Texts that read like this and objects of this name, front first. A * stands for anything.
    std::vector<Thing> Find(const std::string& words) const;
    // Everything visible: texts as they read, and names of objects. For messages.
    std::string Describe() const;

private:
    struct Drawn {
        SceneObject* object;
        const Text* text;    // null: another graphic
        const Image* image;  // likewise
        Area place;
        Area clip;
        float opacity;
        mutable signed char visible = -1;  // -1: not looked at yet
    };
    bool Visible(std::size_t order) const;
    bool CoveredAt(std::size_t order, Vec2 at) const;

    std::vector<Drawn> _drawn;  // in drawing order
    std::vector<SceneObject*> _objects;
};

bool Reads(const std::string& text, const std::string& pattern);

}  // namespace Vandrel
