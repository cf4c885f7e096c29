#pragma once

#include "engine/component.h"
#include "engine/geometry.h"

namespace Vandrel::Ui {

// Children side by side and row below row, like the words of a paragraph. Its height follows.
class FlowLayoutGroup final : public Component {
public:
    struct Child {
        Vec2 preferred;
        bool flexible = false;  // takes its share of what a row has left, if the group wants that
    };
    struct Style {
        float width = 0;
        float wordsSpacing = 0, linesSpacing = 0;
        Edges padding;
        float x = 0, y = 0;      // where rows and what is in them stand: 0 left or top, 1 right or bottom
        bool fromBelow = false;  // the first row is the lowest one, filled with the last children
        bool expandWidth = false, expandHeight = false;
    };
    struct Result {
        std::vector<Area> places;  // from the upper left corner, y down
        float height = 0;
    };
    static Result SetLayout(const std::vector<Child>& children, const Style& style);

    void OnLateUpdate() override;  // the layout pass that follows moves what is inside

private:
    // A child that was given another size than its own, which it gets back where there is room.
    struct Given {
        Ref<SceneObject> child;
        Vec2 own, given;
    };
    Given& SizesOf(const Ref<SceneObject>& child);

    float WordsSpacing = Field("spacing", &WordsSpacing, 0), LinesSpacing = Field("rowSpacing", &LinesSpacing, 0);
    std::vector<float> _padding = Field("padding", &_padding, std::vector<float>{0, 0, 0, 0});  // left, bottom, right, top
    std::string _align = Field("align", &_align, "top left");
    bool ChildForceExpandWidth = Field("expandWidth", &ChildForceExpandWidth, false);  // LayoutElements say who is flexible
    bool ChildForceExpandHeight = Field("expandHeight", &ChildForceExpandHeight, false);
    std::vector<Given> _given;
};

}  // namespace Vandrel::Ui
