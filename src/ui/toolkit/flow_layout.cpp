#include "toolkit/flow_layout.h"

#include "engine/object.h"

namespace Vandrel::Ui {

FlowLayoutGroup::Result FlowLayoutGroup::SetLayout(const std::vector<Vec2>& sizes, const Style& style) {
    const float room = std::max(0.0f, style.width - style.padding.left - style.padding.right);
    Result result{std::vector<Area>(sizes.size()), style.padding.top};
    std::vector<std::size_t> order(sizes.size());
    for (std::size_t i = 0; i < order.size(); ++i) order[i] = style.fromBelow ? order.size() - 1 - i : i;

    float top = 0;
    for (std::size_t first = 0; first < order.size();) {
        float wide = 0, high = 0;
        std::size_t end = first;
        for (; end < order.size(); ++end) {
            const float width = std::min(sizes[order[end]].x, room), with = end == first ? width : wide + style.wordsSpacing + width;
            if (end > first && with > room) break;
            wide = with;
            high = std::max(high, sizes[order[end]].y);
        }
        std::vector<std::size_t> row(order.begin() + long(first), order.begin() + long(end));
        if (style.fromBelow) std::ranges::reverse(row);
        const float upper = style.fromBelow ? -top - high : top;  // from the lower end, whose place isn't known yet
        float x = style.padding.left + (room - wide) * style.x;
        for (const std::size_t i : row) {
            const Vec2 size{std::min(sizes[i].x, room), sizes[i].y};
            result.places[i] = {{x, upper + (high - size.y) * style.y}, size};
            x += size.x + style.wordsSpacing;
        }
        top += high + (end < order.size() ? style.linesSpacing : 0);
        first = end;
    }
    for (Area& place : result.places) place.min.y += style.padding.top + (style.fromBelow ? top : 0);
    result.height = style.padding.top + top + style.padding.bottom;
    return result;
}

void FlowLayoutGroup::OnLateUpdate() {
    const auto has = [this](const char* word) { return _align.find(word) != std::string::npos; };
    const auto padding = [this](std::size_t i) { return i < _padding.size() ? _padding[i] : 0; };
    const Style style{Object()->Size().x, WordsSpacing, LinesSpacing, {padding(0), padding(1), padding(2), padding(3)},
                      has("right") ? 1.0f : has("left") ? 0.0f : 0.5f, has("bottom") ? 1.0f : has("top") ? 0.0f : 0.5f, has("bottom")};
    std::vector<Ref<SceneObject>> children;
    std::vector<Vec2> sizes;
    for (const Ref<SceneObject>& child : Object()->Children())
        if (child->ActiveSelf()) {
            children.push_back(child);
            sizes.push_back(child->Size());
        }
    const Result result = SetLayout(sizes, style);
    for (std::size_t i = 0; i < children.size(); ++i) {
        const Area& place = result.places[i];
        const Vec2 pivot = children[i]->Pivot();
        children[i]->SetAnchors({0, 1}, {0, 1});
        children[i]->SetSize(place.size);
        children[i]->SetAnchoredPosition({place.min.x + place.size.x * pivot.x, -place.min.y - place.size.y * (1 - pivot.y)});
    }
    if (Object()->Size().y != result.height) Object()->SetSize({Object()->Size().x, result.height});
}

}  // namespace Vandrel::Ui
