#pragma once

#include "engine/component.h"

namespace Vandrel {

// Arranges the active children in sibling order; inactive ones take no room. Fields may be written at any time: the
// next layout sees it, and equal values cost nothing.
class LayoutGroup : public Component {
public:
    enum class Kind { Row, Column, Grid };
    LayoutGroup();

    Kind kind = Field("kind", &kind);
    float spacing = Field("spacing", &spacing, 0.0f);
    std::vector<float> padding = Field("padding", &padding, std::vector<float>());  // left, bottom, right, top
    std::string align = Field("align", &align, "centre");                           // e.g. "left", "top right"
    bool stretch = Field("stretch", &stretch, false);                               // children fill the cross direction
    bool share = Field("share", &share, false);                                     // children share the room along the line
    Vec2 cell = Field("cell", &cell, Vec2());                                       // grids
    int columns = Field("columns", &columns, 0);                                    // grids; 0: as many as fit
    float rowSpacing = Field("rowSpacing", &rowSpacing, -1.0f);                     // grids; below 0: as `spacing`
    bool backwards = Field("backwards", &backwards, false);

private:
    friend class LayoutPass;
    void OnEnabled() override;
    void OnDisabled() override;

    // A child that was given another size than its own, which it would ask for again.
    struct Given {
        Ref<SceneObject> child;
        Vec2 own, given;
    };
    std::vector<Given> _given;
    std::uint64_t _arranged = 0;  // stands for the fields' values as they were then
};

void ReadField(LayoutGroup::Kind& to, const std::string& word, const FieldSource&);

// What a child asks of its layout group; without it, its own size.
class LayoutElement : public Component {
public:
    LayoutElement();
    Vec2 preferred = Field("preferred", &preferred, Vec2());
    Vec2 flexible = Field("flexible", &flexible, Vec2());
    bool ignored = Field("ignored", &ignored, false);

private:
    friend class LayoutPass;
    void OnEnabled() override;
    void OnDisabled() override;
    std::uint64_t _arranged = 0;
};

// Makes the object as large as its text, picture or layout group wants it.
class Fitter : public Component {
public:
    Fitter();
    bool width = Field("width", &width, false);
    bool height = Field("height", &height, true);
    Vec2 least = Field("least", &least, Vec2());  // no smaller than this
    Vec2 most = Field("most", &most, Vec2());     // no larger; 0: as large as it wants

private:
    friend class LayoutPass;
    void OnEnabled() override;
};

}  // namespace Vandrel
