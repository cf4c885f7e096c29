#include "spare/flow_layout.h"

#include "engine/layout.h"
#include "engine/object.h"

namespace Vandrel::Ui {

FlowLayoutGroup::Result FlowLayoutGroup::SetLayout(const std::vector<Child>& children, const Style& style) {
    const float room = std::max(0.0f, style.width - style.padding.left - style.padding.right);
    const auto width = [&](std::size_t i) { return std::min(children[i].preferred.x, room); };
    Result result{std::vector<Area>(children.size()), style.padding.top};
    std::vector<std::size_t> order(children.size());
    for (std::size_t i = 0; i < order.size(); ++i) order[i] = style.fromBelow ? order.size() - 1 - i : i;

    float top = 0;
    for (std::size_t first = 0; first < order.size();) {
        float wide = 0, high = 0;
        std::size_t end = first;
        for (; end < order.size(); ++end) {
            const float with = end == first ? width(order[end]) : wide + style.wordsSpacing + width(order[end]);
            if (end > first && with > room) break;
            wide = with;
            high = std::max(high, children[order[end]].preferred.y);
        }
        std::vector<std::size_t> row(order.begin() + long(first), order.begin() + long(end));
        if (style.fromBelow) std::ranges::reverse(row);
        const auto flexible = std::ranges::count_if(row, [&](std::size_t i) { return children[i].flexible; });
        const float extra = style.expandWidth && flexible > 0 ? (room - wide) / float(flexible) : 0;
        const float upper = style.fromBelow ? -top - high : top;  // from the lower end, whose place isn't known yet
        float x = style.padding.left + (style.expandWidth ? 0 : (room - wide) * style.x);
        for (const std::size_t i : row) {
            const Vec2 size{width(i) + (children[i].flexible ? extra : 0), style.expandHeight ? high : children[i].preferred.y};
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

FlowLayoutGroup::Given& FlowLayoutGroup::SizesOf(const Ref<SceneObject>& child) {
    const Vec2 now = child->Size();
    auto found = std::ranges::find(_given, child, &Given::child);
    if (found == _given.end()) found = _given.insert(found, {child, now, now});
    if (found->given != now) found->own = now;  // by somebody else
    return *found;
}

void FlowLayoutGroup::OnLateUpdate() {
    const auto has = [this](const char* word) { return _align.find(word) != std::string::npos; };
    const auto padding = [this](std::size_t i) { return i < _padding.size() ? _padding[i] : 0; };
    const Style style{Object()->Size().x,
                      WordsSpacing,
                      LinesSpacing,
                      {padding(0), padding(1), padding(2), padding(3)},
                      has("right")  ? 1.0f
                      : has("left") ? 0.0f
                                    : 0.5f,
                      has("bottom") ? 1.0f
                      : has("top")  ? 0.0f
                                    : 0.5f,
                      has("bottom"),
                      ChildForceExpandWidth,
                      ChildForceExpandHeight};
    std::erase_if(_given, [](const Given& one) { return !one.child; });
    std::vector<Ref<SceneObject>> objects;
    std::vector<Child> children;
    for (const Ref<SceneObject>& object : Object()->Children()) {
        const Ref<LayoutElement> element = object->Get<LayoutElement>();
        if (!object->ActiveSelf() || (element && element->ignored)) continue;
        Child child{SizesOf(object).own};
        if (element) {
            child.flexible = element->flexible.x > 0;
            if (element->preferred.x > 0) child.preferred.x = element->preferred.x;
            if (element->preferred.y > 0) child.preferred.y = element->preferred.y;
        }
        objects.push_back(object);
        children.push_back(child);
    }
    const Result result = SetLayout(children, style);
    for (std::size_t i = 0; i < objects.size(); ++i) {
        const Area& place = result.places[i];
        const Vec2 pivot = objects[i]->Pivot();
        SizesOf(objects[i]).given = place.size;
        objects[i]->SetAnchors({0, 1}, {0, 1});
        objects[i]->SetSize(place.size);
        objects[i]->SetAnchoredPosition({place.min.x + place.size.x * pivot.x, -place.min.y - place.size.y * (1 - pivot.y)});
    }
    if (Object()->Size().y != result.height) Object()->SetSize({Object()->Size().x, result.height});
}

}  // namespace Vandrel::Ui
