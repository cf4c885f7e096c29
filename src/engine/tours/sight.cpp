#include "tours/sight.h"

#include "scene/internals.h"

namespace Vandrel {

using Internals = SceneInternals;

namespace {

constexpr float Readable = 0.4f;   // opacity
constexpr float Covering = 0.5f;
constexpr float MostlyShown = 0.8f;  // of its area; less is cut off

Area Bounds(const SceneObject& object, const Area& own) {
    const Matrix& m = Internals::ToStage(object);
    const Vec2 max = own.Max();
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    for (const Vec2 corner : {own.min, Vec2{own.min.x, max.y}, max, Vec2{max.x, own.min.y}}) {
        const Vec2 at = m.Apply(corner);
        low = {std::min(low.x, at.x), std::min(low.y, at.y)};
        high = {std::max(high.x, at.x), std::max(high.y, at.y)};
    }
    return {low, high - low};
}

Area Common(const Area& a, const Area& b) {
    const Vec2 low{std::max(a.min.x, b.min.x), std::max(a.min.y, b.min.y)};
    const Vec2 high{std::min(a.Max().x, b.Max().x), std::min(a.Max().y, b.Max().y)};
    return {low, {std::max(0.0f, high.x - low.x), std::max(0.0f, high.y - low.y)}};
}

float Surface(const Area& a) { return a.size.x * a.size.y; }

bool IsBelow(const SceneObject* object, const SceneObject* top) {
    for (; object; object = Internals::Parent(*object))
        if (object == top) return true;
    return false;
}

}  // namespace

bool Reads(const std::string& text, const std::string& pattern) {
    const std::size_t star = pattern.find('*');
    if (star == std::string::npos) return text == pattern;
    if (text.compare(0, star, pattern, 0, star) != 0) return false;
    const std::string rest = pattern.substr(star + 1);
    for (std::size_t at = star; at <= text.size(); ++at)
        if (Reads(text.substr(at), rest)) return true;
    return false;
}

Sight::Sight() {
    struct Around {
        float opacity;
        Area clip;
    };
    const Vec2 stage = Internals::StageSize();
    const Around whole{1, {stage * -0.5f, stage}};
    std::vector<Around> around{whole};
    Internals::DrawingWalk walk;
    walk.layer = [&](SceneObject& top) {
        around = {whole};
        // A layer of its own still fades with what it hangs on.
        for (const SceneObject* up = Internals::Parent(top); up; up = Internals::Parent(*up))
            if (const CanvasGroup* group = Internals::First<CanvasGroup>(*up)) around.back().opacity *= group->Alpha();
    };
    walk.enter = [&](SceneObject& object) {
        Around here = around.back();
        bool masks = false;
        for (Component* c : Internals::Components(object)) {
            if (!c->ActiveAndEnabled()) continue;
            if (const CanvasGroup* group = dynamic_cast<CanvasGroup*>(c)) here.opacity *= group->Alpha();
            masks = masks || dynamic_cast<Mask*>(c);
        }
        if (masks) here.clip = Common(here.clip, Bounds(object, Internals::Rectangle(object)));
        for (Component* c : Internals::Components(object)) {
            const Graphic* graphic = dynamic_cast<Graphic*>(c);
            if (!graphic || !c->ActiveAndEnabled()) continue;
            const Image* image = dynamic_cast<const Image*>(graphic);
            if (image && !image->Picture()) continue;
            const Text* text = dynamic_cast<const Text*>(graphic);
            float opacity = here.opacity * graphic->Tint().a / 255;
            if (text) opacity *= text->TextColour().a / 255.0f;
            _drawn.push_back({&object, text, Bounds(object, Internals::Rectangle(object)), here.clip, opacity});
        }
        _objects.push_back(&object);
        around.push_back(here);
        return true;
    };
    walk.leave = [&](SceneObject&) { around.pop_back(); };
    Internals::Walk(walk);
}

bool Sight::CoveredAt(std::size_t order, Vec2 at) const {
    for (std::size_t i = order + 1; i < _drawn.size(); ++i) {
        const Drawn& above = _drawn[i];
        if (above.opacity < Covering || !above.place.Contains(at) || !above.clip.Contains(at)) continue;
        if (above.text || IsBelow(above.object, _drawn[order].object)) continue;
        return true;
    }
    return false;
}

bool Sight::Visible(std::size_t order) const {
    const Drawn& drawn = _drawn[order];
    if (drawn.visible >= 0) return drawn.visible;
    drawn.visible = false;
    if (drawn.opacity < Readable || (drawn.text && drawn.text->Value().empty())) return false;
    if (Surface(drawn.place) <= 0 || Surface(Common(drawn.place, drawn.clip)) < MostlyShown * Surface(drawn.place)) return false;
    int covered = 0;
    for (const Vec2 part : {Vec2{0.5f, 0.5f}, {0.25f, 0.3f}, {0.75f, 0.3f}, {0.25f, 0.7f}, {0.75f, 0.7f}})
        covered += CoveredAt(order, drawn.place.min + drawn.place.size * part);
    drawn.visible = drawn.text ? covered <= 1 : covered < 5;
    return drawn.visible;
}

std::vector<Sight::Thing> Sight::Find(const std::string& words) const {
    std::vector<Thing> found;
    for (std::size_t i = _drawn.size(); i-- > 0;) {
        const Text* text = _drawn[i].text;
        if (text && Reads(text->Value(), words) && Visible(i)) found.push_back({_drawn[i].object, text->Value(), _drawn[i].place});
    }
    for (std::size_t i = _objects.size(); i-- > 0;) {
        SceneObject* object = _objects[i];
        if (!Reads(object->Name(), words)) continue;
        // An object is there when something of it can be seen.
        for (std::size_t d = 0; d < _drawn.size(); ++d) {
            if (!IsBelow(_drawn[d].object, object) || !Visible(d)) continue;
            found.push_back({object, "", Bounds(*object, Internals::Rectangle(*object))});
            break;
        }
    }
    return found;
}

std::string Sight::Describe() const {
    std::string texts, names;
    std::set<std::string> named;
    for (std::size_t i = 0; i < _drawn.size(); ++i) {
        if (!Visible(i)) continue;
        if (const Text* text = _drawn[i].text) texts += (texts.empty() ? "\"" : ", \"") + text->Value() + "\"";
        for (const SceneObject* o = _drawn[i].object; o; o = Internals::Parent(*o))
            if (named.insert(o->Name()).second) names += (names.empty() ? "" : ", ") + o->Name();
    }
    return "texts: " + (texts.empty() ? "none" : texts) + "\nobjects: " + (names.empty() ? "none" : names);
}

}  // namespace Vandrel
