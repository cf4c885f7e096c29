#include "layout/layout_pass.h"

#include "engine/graphics.h"
#include "scene/internals.h"

namespace Vandrel {

using Internals = SceneInternals;

LayoutGroup::LayoutGroup() = default;
LayoutElement::LayoutElement() = default;
Fitter::Fitter() = default;

void ReadField(LayoutGroup::Kind& to, const std::string& word, const FieldSource&) {
    if (word == "Row") to = LayoutGroup::Kind::Row;
    else if (word == "Column") to = LayoutGroup::Kind::Column;
    else if (word == "Grid") to = LayoutGroup::Kind::Grid;
    else throw std::runtime_error("'" + word + "' is no kind of layout group: Row, Column or Grid");
}

void LayoutGroup::OnEnabled() { Internals::MarkLayout(*Object()); }
void LayoutGroup::OnDisabled() { _given.clear(); }
void LayoutElement::OnEnabled() { Internals::MarkLayout(*Object()); }
void LayoutElement::OnDisabled() { Internals::MarkLayout(*Object()); }
void Fitter::OnEnabled() { Internals::MarkLayout(*Object()); }

namespace {

float PaddingAt(const LayoutGroup& group, std::size_t side) { return side < group.padding.size() ? group.padding[side] : 0; }
bool Sideways(float Vec2::*axis) { return axis == &Vec2::x; }
// Lower or left side first.
float PaddingBefore(const LayoutGroup& group, float Vec2::*axis) { return PaddingAt(group, Sideways(axis) ? 0 : 1); }
float PaddingAfter(const LayoutGroup& group, float Vec2::*axis) { return PaddingAt(group, Sideways(axis) ? 2 : 3); }

// Where free room goes: 0 all after, 1 all before (the lower or left side).
float Alignment(const LayoutGroup& group, float Vec2::*axis) {
    const auto says = [&](const char* word) { return group.align.find(word) != std::string::npos; };
    if (Sideways(axis)) return says("left") ? 0 : says("right") ? 1 : 0.5f;
    return says("bottom") ? 0 : says("top") ? 1 : 0.5f;
}

struct GridShape {
    int columns, rows;
    Vec2 cell, spacing;
};
GridShape ShapeOf(const SceneObject& object, const LayoutGroup& group, const std::vector<SceneObject*>& children) {
    GridShape shape{group.columns, 0, group.cell, {group.spacing, group.rowSpacing < 0 ? group.spacing : group.rowSpacing}};
    if (shape.cell == Vec2() && !children.empty()) shape.cell = children.front()->Size();
    const int count = int(children.size());
    if (shape.columns <= 0) {
        const float room = object.Size().x - PaddingAt(group, 0) - PaddingAt(group, 2) + shape.spacing.x;
        const float pitch = shape.cell.x + shape.spacing.x;
        shape.columns = pitch > 0 ? std::clamp(int((room + 0.01f) / pitch), 1, std::max(1, count)) : 1;
    }
    shape.rows = (count + shape.columns - 1) / shape.columns;
    return shape;
}

float Sum(int count, float each, float spacing) { return count > 0 ? count * (each + spacing) - spacing : 0; }

}  // namespace

std::vector<SceneObject*> LayoutPass::Arranged(SceneObject& object, const LayoutGroup& group) {
    std::vector<SceneObject*> children;
    for (SceneObject* child : Internals::Children(object)) {
        if (!child->ActiveSelf()) continue;
        const LayoutElement* element = Internals::FirstLive<LayoutElement>(*child);
        if (!element || !element->ignored) children.push_back(child);
    }
    if (group.backwards) std::reverse(children.begin(), children.end());
    return children;
}

// Its own size, also when a group has stretched it since.
float LayoutPass::OwnSize(SceneObject& object, Axis axis) {
    const SceneObject* parent = Internals::Parent(object);
    if (const LayoutGroup* group = parent ? Internals::FirstLive<LayoutGroup>(*parent) : nullptr)
        for (const LayoutGroup::Given& given : group->_given)
            if (given.child.Peek() == &object && given.child && std::abs(given.given.*axis - object.Size().*axis) < 0.01f) return given.own.*axis;
    return object.Size().*axis;
}

float LayoutPass::Wanted(SceneObject& object, Axis axis) {
    if (const LayoutElement* element = Internals::FirstLive<LayoutElement>(object); element && element->preferred.*axis > 0)
        return element->preferred.*axis;
    const Fitter* fitter = Internals::FirstLive<Fitter>(object);
    if (fitter && (Sideways(axis) ? fitter->width : fitter->height)) {
        const float content = std::max(Content(object, axis), fitter->least.*axis);
        return fitter->most.*axis > 0 ? std::min(content, fitter->most.*axis) : content;
    }
    return OwnSize(object, axis);
}

float LayoutPass::Content(SceneObject& object, Axis axis) {
    if (LayoutGroup* group = Internals::FirstLive<LayoutGroup>(object)) return GroupContent(object, *group, axis);
    if (const Text* text = Internals::FirstLive<Text>(object)) return text->Preferred(Sideways(axis) ? 0 : object.Size().x).*axis;
    if (const Image* image = Internals::FirstLive<Image>(object); image && image->Picture()) return Pictures::Size(image->Picture()).*axis;
    return OwnSize(object, axis);
}

float LayoutPass::GroupContent(SceneObject& object, LayoutGroup& group, Axis axis) {
    const std::vector<SceneObject*> children = Arranged(object, group);
    float length = 0;
    if (group.kind == LayoutGroup::Kind::Grid) {
        const GridShape shape = ShapeOf(object, group, children);
        const int across = std::min(shape.columns, int(children.size()));
        length = Sum(Sideways(axis) ? across : shape.rows, shape.cell.*axis, shape.spacing.*axis);
    } else if ((group.kind == LayoutGroup::Kind::Row) == Sideways(axis)) {
        for (SceneObject* child : children) length += Wanted(*child, axis) + group.spacing;
        if (!children.empty()) length -= group.spacing;
    } else {
        for (SceneObject* child : children) length = std::max(length, Wanted(*child, axis));
    }
    return length + PaddingBefore(group, axis) + PaddingAfter(group, axis);
}

// `start` is counted from the parent's lower left corner.
void LayoutPass::Give(LayoutGroup& group, SceneObject& child, Axis axis, float start, float length) {
    const float own = OwnSize(child, axis), parent = Internals::Parent(child)->Size().*axis;
    auto kept = std::find_if(group._given.begin(), group._given.end(), [&](const auto& g) { return g.child.Peek() == &child; });
    if (std::abs(own - length) > 0.01f || kept != group._given.end()) {
        if (kept == group._given.end()) kept = group._given.insert(kept, {Ref<SceneObject>(&child), child.Size(), child.Size()});
        kept->own.*axis = own;
        kept->given.*axis = length;
    }
    const float low = child.AnchorMin().*axis, high = child.AnchorMax().*axis, pivot = child.Pivot().*axis;
    Vec2 size = child.SizeDelta(), at = child.AnchoredPosition();
    size.*axis = length - parent * (high - low);
    at.*axis = start + length * pivot - parent * (low + (high - low) * pivot);
    child.SetSizeDelta(size);
    child.SetAnchoredPosition(at);
}

void LayoutPass::ArrangeLine(SceneObject& object, LayoutGroup& group, Axis axis) {
    const std::vector<SceneObject*> children = Arranged(object, group);
    if (children.empty()) return;
    const float before = PaddingBefore(group, axis), after = PaddingAfter(group, axis);
    const float room = object.Size().*axis - before - after - group.spacing * (children.size() - 1);
    std::vector<float> lengths, weights;
    float used = 0, weight = 0;
    for (SceneObject* child : children) {
        const LayoutElement* element = Internals::FirstLive<LayoutElement>(*child);
        const float flexible = element ? element->flexible.*axis : 0;
        lengths.push_back(Wanted(*child, axis));
        weights.push_back(flexible > 0 ? flexible : group.share ? 1 : 0);
        used += lengths.back();
        weight += weights.back();
    }
    // Where there is too little room, texts that may shrink give way.
    for (std::size_t i = 0; i < children.size() && used > room && Sideways(axis) && !group.share; ++i) {
        const Text* text = Internals::FirstLive<Text>(*children[i]);
        if (!text || !text->MayShrink()) continue;
        const float less = std::min(used - room, lengths[i]);
        lengths[i] -= less, used -= less;
    }
    for (std::size_t i = 0; i < children.size(); ++i) {
        if (group.share) lengths[i] = std::max(0.0f, room * weights[i] / weight);
        else if (weight > 0 && room > used) lengths[i] += (room - used) * weights[i] / weight;
    }
    const float free = weight > 0 && (group.share || room > used) ? 0 : room - used;
    // Rows run to the right, columns downwards.
    const bool down = !Sideways(axis);
    float at = before + free * Alignment(group, axis);
    if (down) at = object.Size().*axis - after - free * (1 - Alignment(group, axis));
    for (std::size_t i = 0; i < children.size(); ++i) {
        Give(group, *children[i], axis, down ? at - lengths[i] : at, lengths[i]);
        at += down ? -lengths[i] - group.spacing : lengths[i] + group.spacing;
    }
}

void LayoutPass::ArrangeAcross(SceneObject& object, LayoutGroup& group, Axis axis) {
    const float before = PaddingBefore(group, axis), room = object.Size().*axis - before - PaddingAfter(group, axis);
    for (SceneObject* child : Arranged(object, group)) {
        const float length = group.stretch ? room : Wanted(*child, axis);
        Give(group, *child, axis, before + (room - length) * Alignment(group, axis), length);
    }
}

void LayoutPass::ArrangeGrid(SceneObject& object, LayoutGroup& group, Axis axis) {
    const std::vector<SceneObject*> children = Arranged(object, group);
    const GridShape shape = ShapeOf(object, group, children);
    const float cell = shape.cell.*axis, pitch = cell + shape.spacing.*axis;
    const int count = Sideways(axis) ? std::min(shape.columns, int(children.size())) : shape.rows;
    const float before = PaddingBefore(group, axis);
    const float free = object.Size().*axis - before - PaddingAfter(group, axis) - Sum(count, cell, shape.spacing.*axis);
    const float start = before + free * Alignment(group, axis);
    for (int i = 0; i < int(children.size()); ++i) {
        const int place = Sideways(axis) ? i % shape.columns : shape.rows - 1 - i / shape.columns;
        Give(group, *children[i], axis, start + place * pitch, cell);
    }
}

void LayoutPass::Along(SceneObject& object, Axis axis, bool placed) {
    if (!object.ActiveSelf()) return;
    if (!placed) {
        const Fitter* fitter = Internals::FirstLive<Fitter>(object);
        if (fitter && (Sideways(axis) ? fitter->width : fitter->height)) {
            Vec2 size = object.Size();
            size.*axis = Wanted(object, axis);
            object.SetSize(size);
        }
    }
    LayoutGroup* group = Internals::FirstLive<LayoutGroup>(object);
    if (group) {
        std::erase_if(group->_given, [](const LayoutGroup::Given& g) { return !g.child; });
        if (group->kind == LayoutGroup::Kind::Grid) ArrangeGrid(object, *group, axis);
        else if ((group->kind == LayoutGroup::Kind::Row) == Sideways(axis)) ArrangeLine(object, *group, axis);
        else ArrangeAcross(object, *group, axis);
    }
    for (SceneObject* child : Internals::Children(object)) {
        const LayoutElement* element = group ? Internals::FirstLive<LayoutElement>(*child) : nullptr;
        Along(*child, axis, group && !(element && element->ignored));
    }
}

void LayoutPass::Arrange(SceneObject& top) {
    const SceneObject* parent = Internals::Parent(top);
    const LayoutElement* element = Internals::FirstLive<LayoutElement>(top);
    const bool placed = parent && Internals::FirstLive<LayoutGroup>(*parent) && !(element && element->ignored);
    Along(top, &Vec2::x, placed);
    Along(top, &Vec2::y, placed);
}

namespace {
struct Sum64 {
    std::uint64_t value = 14695981039346656037u;
    void Add(const void* data, std::size_t size) {
        for (std::size_t i = 0; i < size; ++i) value = (value ^ static_cast<const unsigned char*>(data)[i]) * 1099511628211u;
    }
};
}  // namespace

// Fields are plain members, so whoever writes one needn't tell: their values are held against those of the last time.
void LayoutPass::MarkWritten() {
    const auto compare = [](Component& c, std::uint64_t& before, const Sum64& now) {
        if (now.value == before) return;
        before = now.value;
        Internals::MarkLayout(*c.Object());
    };
    Internals::EachLive<LayoutGroup>([&](LayoutGroup& g) {
        Sum64 now;
        const float numbers[] = {float(g.kind), g.spacing, g.rowSpacing,     float(g.stretch),  float(g.share),
                                 g.cell.x,      g.cell.y,  float(g.columns), float(g.backwards)};
        now.Add(numbers, sizeof numbers);
        now.Add(g.padding.data(), g.padding.size() * sizeof(float));
        now.Add(g.align.data(), g.align.size());
        compare(g, g._arranged, now);
    });
    Internals::EachLive<LayoutElement>([&](LayoutElement& e) {
        Sum64 now;
        const float numbers[] = {e.preferred.x, e.preferred.y, e.flexible.x, e.flexible.y, float(e.ignored)};
        now.Add(numbers, sizeof numbers);
        compare(e, e._arranged, now);
    });
}

void LayoutPass::Frame() {
    MarkWritten();
    std::vector<SceneObject*> tops;
    const std::vector<Ref<SceneObject>> marks = Internals::TakeLayoutMarks();
    for (const Ref<SceneObject>& mark : marks) {
        // A changed size matters to the group around it, and to what fits itself to that group.
        SceneObject* top = &*mark;
        for (SceneObject* up = Internals::Parent(*top); up && (Internals::FirstLive<LayoutGroup>(*up) || Internals::FirstLive<Fitter>(*up));
             up = Internals::Parent(*up))
            top = up;
        if (std::find(tops.begin(), tops.end(), top) == tops.end()) tops.push_back(top);
    }
    const auto isBelowAnother = [&](SceneObject* object) {
        for (const SceneObject* up = Internals::Parent(*object); up; up = Internals::Parent(*up))
            if (std::find(tops.begin(), tops.end(), up) != tops.end()) return true;
        return false;
    };
    std::vector<SceneObject*> highest;
    for (SceneObject* top : tops)
        if (top->ActiveInScene() && !isBelowAnother(top)) highest.push_back(top);
    Internals::Arranging([&] {
        for (SceneObject* top : highest) Arrange(*top);
    });
}

void LayoutPass::Install() {
    static bool once = false;
    if (std::exchange(once, true)) return;
    Internals::SetArranger(&LayoutPass::Arrange);
    Internals::OnFrame(FrameStep::Layout, &LayoutPass::Frame);
}

}  // namespace Vandrel
