/*
 * Works out what somebody could see on the stage at one moment, and finds it by text or by name.
 * The constructor walks the scene and notes for each active graphic its bounds, the clip of the
 * masks around it and its opacity, multiplied down the tree. Find and Describe then ask Visible,
 * which weighs opacity, cutting off and, through CoveredAt, what was drawn later. The order of
 * _drawn therefore carries meaning: a later entry lies above. Entries hold plain pointers, so a
 * Sight must not be used once its objects are gone.
 */
#include "tours/sight.h"

#include "graphics/collector.h"
#include "graphics/pictures.h"
#include "scene/internals.h"

namespace Vandrel {

using Internals = SceneInternals;

namespace {

constexpr float Readable = 0.4f;  // opacity
// From this opacity on, a graphic hides what lies beneath. One between the two limits can be seen
// and still be seen through.
constexpr float Covering = 0.5f;
// Of its area; with less shown it is cut off. Backdrops are wider than most windows.
constexpr float MostOfText = 0.8f, MostOfPicture = 0.5f;

Area Bounds(const SceneObject& object, const Area& own) {
    const Matrix& m = Internals::ToStage(object);
    const Vec2 max = own.Max();
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    // Turning or flipping can make any corner the outermost, so all four are mapped. The result is
    // an upright box, larger than the object if that is turned: a square with side 1 at 45 degrees
    // gives about 1.41.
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
    // Areas that don't meet get size 0. Left negative, gaps of -10 and -10 would multiply to a
    // surface of 100.
    return {low, {std::max(0.0f, high.x - low.x), std::max(0.0f, high.y - low.y)}};
}

// The part of a text's rectangle that has letters.
Area Lettered(Text& text, const Area& own) {
    const auto& state = LookOf::StateOf(text);
    const Vec2 size = LookOf::StateOf(text).Lay(own.size).text.size;
    const float aside = state.align == Text::Align::Left ? 0 : state.align == Text::Align::Right ? 1 : 0.5f;
    // Shares out the spare room: letters 80 wide in a field of 200, aligned right, start at (200 -
    // 80) * 1 = 120. Without this, the empty part of a wide field would count as text that is
    // covered or cut off.
    return {own.min + (own.size - size) * Vec2{aside, state.upright}, size};
}

// How opaque a picture is, coarsely: its frame or glow lets see what lies beneath, its plate doesn't.
class Coarse {
public:
    static float Opacity(const Image& image, const Area& own, Vec2 at) {
        const Sprite sprite = image.Picture();
        // No picture means a plain, filled rectangle. A picture without facts counts as clear, so
        // it hides nothing.
        if (!sprite) return 1;
        const PictureStore::Facts* facts = PictureStore::Find(sprite.name);
        if (!facts) return 0;
        // Gives the place in the picture, from 0 to 1, that is drawn at a distance from the low
        // side. Unsliced pictures stretch evenly between their bleeds. Sliced ones keep their
        // borders at full size, and what lies between counts as the middle. With size 100, bleeds
        // 10, borders 30 and length 400, a distance of 5 gives 0.15, 395 gives 0.85 and 200 gives
        // 0.5.
        const auto along = [&](float from, float length, float size, float low, float high, float borderLow, float borderHigh) {
            if (!facts->sliced) return (low + (from / length) * (size - low - high)) / size;
            if (from + low < borderLow) return (low + from) / size;
            if (length - from + high < borderHigh) return 1 - (high + length - from) / size;
            return 0.5f;
        };
        const Edges &bleed = facts->bleed, &border = facts->borders;
        const float x = along(at.x - own.min.x, own.size.x, facts->size.x, bleed.left, bleed.right, border.left, border.right);
        const float y = along(at.y - own.min.y, own.size.y, facts->size.y, bleed.bottom, bleed.top, border.bottom, border.top);
        const std::vector<std::uint8_t>& map = MapOf(sprite.name);
        const auto cell = [](float part) { return std::clamp(int(part * Cells), 0, Cells - 1); };
        // The map starts with the top row while y grows upwards, so the row is counted from the
        // other end.
        return map[std::size_t(Cells - 1 - cell(y)) * Cells + cell(x)] / 255.0f;
    }

private:
    static constexpr int Cells = 32;
    static const std::vector<std::uint8_t>& MapOf(const std::string& name) {
        static auto& maps = *new std::map<std::string, std::vector<std::uint8_t>>;
        std::vector<std::uint8_t>& map = maps[name];
        // Read once for each name and then kept, so looking at a picture again costs only a
        // lookup.
        if (!map.empty()) return map;
        // Opaque until known otherwise: if AtOnce gives no bitmap, the picture covers with its
        // whole rectangle.
        map.assign(Cells * Cells, 255);
        if (const std::shared_ptr<const Bitmap> bitmap = PictureStore::AtOnce(name, Cells, Cells))
            for (std::size_t i = 0; i < map.size() && i < bitmap->px.size(); ++i) map[i] = std::uint8_t(bitmap->px[i] >> 24);
        return map;
    }
};

float Surface(const Area& a) { return a.size.x * a.size.y; }

// "Popup/Ok": an Ok somewhere below a Popup.
bool IsCalled(const SceneObject& object, const std::string& words) {
    const std::size_t slash = words.rfind('/');
    if (slash == std::string::npos) return Reads(object.Name(), words);
    // The last part has to fit the object itself, the rest may fit at any height above it. Other
    // ancestors are still tried when a nearer one fails, so for "A/B/C" a B without an A above it
    // doesn't end the search.
    if (!Reads(object.Name(), words.substr(slash + 1))) return false;
    for (const SceneObject* up = Internals::Parent(object); up; up = Internals::Parent(*up))
        if (IsCalled(*up, words.substr(0, slash))) return true;
    return false;
}

}  // namespace

bool Reads(const std::string& text, const std::string& pattern) {
    const std::size_t star = pattern.find('*');
    if (star == std::string::npos) return text == pattern;
    if (text.compare(0, star, pattern, 0, star) != 0) return false;
    const std::string rest = pattern.substr(star + 1);
    // Lets the star stand for ever longer pieces, down to the whole rest: "Score *" fits "Score
    // 12" once at reaches the end and the empty tail meets the empty pattern. Hence <= and not <.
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
    // A stack whose back is what the next object inherits. enter pushes what holds for the
    // children and leave takes it off again.
    std::vector<Around> around{whole};
    Internals::DrawingWalk walk;
    walk.layer = [&](SceneObject& top) {
        // Starting over drops the masks further up, so they don't clip a layer; only the fading is
        // gathered again below.
        around = {whole};
        // A layer of its own still fades with what it hangs on.
        for (const SceneObject* up = Internals::Parent(top); up; up = Internals::Parent(*up))
            if (const CanvasGroup* group = Internals::First<CanvasGroup>(*up)) around.back().opacity *= group->Alpha();
    };
    walk.enter = [&](SceneObject& object) {
        Around here = around.back();
        bool masks = false;
        // A pass of its own before the graphics, because a group or mask also affects graphics on
        // the same object, whichever component comes first.
        for (Component* c : Internals::Components(object)) {
            if (!c->ActiveAndEnabled()) continue;
            if (const CanvasGroup* group = dynamic_cast<CanvasGroup*>(c)) here.opacity *= group->Alpha();
            masks = masks || dynamic_cast<Mask*>(c);
        }
        if (masks) here.clip = Common(here.clip, Bounds(object, Internals::Rectangle(object)));
        for (Component* c : Internals::Components(object)) {
            Graphic* graphic = dynamic_cast<Graphic*>(c);
            if (!graphic || !c->ActiveAndEnabled()) continue;
            const Image* image = dynamic_cast<const Image*>(graphic);
            if (image && image->Picture()) PictureStore::Find(image->Picture().name);  // tells if it is missing
            Text* text = dynamic_cast<Text*>(graphic);
            // The factors multiply: a group at 0.5, a full tint and a text colour with alpha 102
            // make 0.5 * 1 * 0.4 = 0.2, too faint to read.
            float opacity = here.opacity * graphic->Tint().a / 255;
            if (text) opacity *= text->TextColour().a / 255.0f;
            const Area own = Internals::Rectangle(object);
            // A text with no opacity isn't laid out; Visible turns it away before it looks at the
            // place.
            _drawn.push_back({&object, text, image, Bounds(object, text && opacity > 0 ? Lettered(*text, own) : own), here.clip, opacity});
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
        // Letters leave gaps, so a text never covers. Neither do parts of the object itself, or a
        // button would be hidden by what it contains.
        if (above.text || Internals::IsWithin(*above.object, *_drawn[order].object)) continue;
        if (!above.image) return true;
        // The point goes back into the picture's own coordinates, since its box on the stage may
        // include corners that a turned picture doesn't fill. Both opacities count: 0.9 * 0.5 =
        // 0.45 doesn't cover.
        const Vec2 local = Internals::ToStage(*above.object).Inverse().Apply(at);
        if (above.opacity * Coarse::Opacity(*above.image, Internals::Rectangle(*above.object), local) >= Covering) return true;
    }
    return false;
}

bool Sight::Visible(std::size_t order) const {
    const Drawn& drawn = _drawn[order];
    // Negative means not tested yet. The answer is kept, as one entry may be asked for by many
    // searches; setting it to false first lets the early returns below leave it right.
    if (drawn.visible >= 0) return drawn.visible;
    drawn.visible = false;
    if (drawn.opacity < Readable || (drawn.text && drawn.text->Value().empty())) return false;
    // A text of 100 by 20 has to show 1600 of its 2000. An empty place is refused first, because 0
    // < 0 would let it pass.
    if (Surface(drawn.place) <= 0 || Surface(Common(drawn.place, drawn.clip)) < (drawn.text ? MostOfText : MostOfPicture) * Surface(drawn.place))
        return false;
    int covered = 0;
    for (const Vec2 part : {Vec2{0.5f, 0.5f}, {0.25f, 0.3f}, {0.75f, 0.3f}, {0.25f, 0.7f}, {0.75f, 0.7f}})
        covered += CoveredAt(order, drawn.place.min + drawn.place.size * part);
    // A text may lose one of the five points and still be read; a picture counts as long as one
    // point is free.
    drawn.visible = drawn.text ? covered <= 1 : covered < 5;
    return drawn.visible;
}

std::vector<Sight::Thing> Sight::Find(const std::string& words) const {
    std::vector<Thing> found;
    // Backwards, so that the topmost comes first; Drag takes the front one and TapOne tries them
    // in this order.
    for (std::size_t i = _drawn.size(); i-- > 0;) {
        const Text* text = _drawn[i].text;
        if (text && Reads(text->Value(), words) && Visible(i)) found.push_back({_drawn[i].object, text->Value(), _drawn[i].place});
    }
    for (std::size_t i = _objects.size(); i-- > 0;) {
        SceneObject* object = _objects[i];
        if (!IsCalled(*object, words)) continue;
        // An object is there when something of it can be seen.
        for (std::size_t d = 0; d < _drawn.size(); ++d) {
            if (!Internals::IsWithin(*_drawn[d].object, *object) || !Visible(d)) continue;
            // The place is the object's whole rectangle, not the part that was seen, and the text
            // stays empty, which Expect relies on. One visible part is enough, so an object is
            // listed once.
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
        // Names of the objects above are listed too, since a search may use them alone or in a
        // path. A name shared by several objects appears once.
        for (const SceneObject* o = _drawn[i].object; o; o = Internals::Parent(*o))
            if (named.insert(o->Name()).second) names += (names.empty() ? "" : ", ") + o->Name();
    }
    return "texts: " + (texts.empty() ? "none" : texts) + "\nobjects: " + (names.empty() ? "none" : names);
}

}  // namespace Vandrel
