#include "graphics/collector.h"

#include "engine/animator.h"
#include "engine/colour_shift.h"
#include "graphics/pictures.h"
#include "scene/internals.h"

namespace Vandrel {

using Internals = SceneInternals;

namespace {

// What a component is to drawing; asked once a class.
enum class Kind { Other, Image, Text, MeshGraphic, Effect, Shift, Group, Mask, Canvas, Particles };

std::unordered_map<std::type_index, Kind>& Known() {
    static std::unordered_map<std::type_index, Kind> known;
    return known;
}

Kind KindOf(Component& c) {
    auto& known = Known();
    const auto [found, isNew] = known.try_emplace(typeid(c), Kind::Other);
    if (isNew) {
        found->second = dynamic_cast<Image*>(&c)         ? Kind::Image
                        : dynamic_cast<Text*>(&c)        ? Kind::Text
                        : dynamic_cast<MeshGraphic*>(&c) ? Kind::MeshGraphic
                        : dynamic_cast<MeshEffect*>(&c)  ? Kind::Effect
                        : dynamic_cast<ColourShift*>(&c) ? Kind::Shift
                        : dynamic_cast<CanvasGroup*>(&c) ? Kind::Group
                        : dynamic_cast<Mask*>(&c)        ? Kind::Mask
                        : dynamic_cast<Canvas*>(&c)      ? Kind::Canvas
                                                         : Kind::Other;
    }
    return found->second;
}

// First the hue is turned about the grey axis, then saturation, contrast and brightness are changed.
ColourMix MixOf(const ColourShift& shift) {
    const float angle = shift.Hue * 3.14159265f / 180, c = std::cos(angle), s = std::sin(angle) / std::sqrt(3.0f), third = (1 - c) / 3;
    const std::array<std::array<float, 3>, 3> turned{
        {{c + third, third - s, third + s}, {third + s, c + third, third - s}, {third - s, third + s, c + third}}};
    constexpr std::array<float, 3> light{0.299f, 0.587f, 0.114f};
    ColourMix mix{};
    for (std::size_t row = 0; row < 3; ++row) {
        for (std::size_t i = 0; i < 3; ++i) {
            float grey = 0;
            for (std::size_t k = 0; k < 3; ++k) grey += light[k] * turned[k][i];
            mix.rows[row][i] = shift.Contrast * (grey + (turned[row][i] - grey) * shift.Saturation);
        }
        mix.rows[row][3] = 0.5f - 0.5f * shift.Contrast + shift.Brightness;
    }
    return mix;
}

std::uint8_t Byte(float zeroToOne) { return std::uint8_t(std::lround(std::clamp(zeroToOne, 0.0f, 1.0f) * 255)); }

}  // namespace

void Collector::ParticlesAre(std::type_index type) { Known()[type] = Kind::Particles; }

Collector::Collector(PictureList& list, int width, int height, int frame, const Drawing::Sparks& sparks)
    : _list(list), _width(width), _height(height), _frame(frame), _sparks(sparks) {
    const float scale = height / Drawing::StageSize().y;
    _stageToScreen = {scale, 0, 0, -scale, width / 2.0f, height / 2.0f};
    _tall = Drawing::StageSize().y / 2048;
}

void Collector::Collect() {
    _list.Clear();
    Internals::Walk({
        [this](SceneObject& top) {
            // drawn apart from its parents, but faded and masked by them
            State state{1, {0, 0, _width, _height}, -1};
            std::vector<SceneObject*> above;
            for (SceneObject* o = Internals::Parent(top); o; o = Internals::Parent(*o)) above.push_back(o);
            for (auto o = above.rbegin(); o != above.rend(); ++o) Apply(**o, state);
            _states = {state};
        },
        [this](SceneObject& object) { return Enter(object); },
        [this](SceneObject&) { _states.pop_back(); },
    });
}

void Collector::Apply(const SceneObject& object, State& state) {
    state.alpha *= Internals::OverlayOf(object).alpha;  // what its animators make of it
    for (Component* c : Internals::Components(object)) {
        const Kind kind = KindOf(*c);
        if (kind != Kind::Group && kind != Kind::Mask && kind != Kind::Canvas) continue;
        if (!c->Enabled()) {
            if (kind == Kind::Canvas) state.alpha = 0;
            continue;
        }
        if (kind == Kind::Group) state.alpha *= static_cast<CanvasGroup*>(c)->Alpha();
        if (kind != Kind::Mask) continue;
        const Matrix m = _stageToScreen * Internals::ToStage(object);
        const Area r = Internals::Rectangle(object);
        const Vec2 a = m.Apply(r.min), b = m.Apply(r.Max()), c1 = m.Apply({r.min.x, r.Max().y}), c2 = m.Apply({r.Max().x, r.min.y});
        const RoundClip box{std::min({a.x, b.x, c1.x, c2.x}), std::min({a.y, b.y, c1.y, c2.y}), std::max({a.x, b.x, c1.x, c2.x}),
                            std::max({a.y, b.y, c1.y, c2.y}), static_cast<Mask*>(c)->Radius() * std::sqrt(std::abs(m.a * m.d - m.b * m.c))};
        const auto whole = [](float f) { return int(std::lround(std::clamp(f, -1e6f, 1e6f))); };
        state.clip = state.clip.Within({whole(box.x0), whole(box.y0), whole(box.x1), whole(box.y1)});
        if (box.radius > 0.5f) {
            state.round = int(_list.rounds.size());
            _list.rounds.push_back(box);
        }
    }
}

bool Collector::Enter(SceneObject& object) {
    State state = _states.back();
    Apply(object, state);
    if (state.alpha <= 0.002f || state.clip.Empty()) return false;
    _states.push_back(state);
    const std::vector<Component*>& components = Internals::Components(object);
    for (std::size_t i = 0; i < components.size(); ++i) {
        Component& c = *components[i];
        const Kind kind = KindOf(c);
        if (kind == Kind::Other || kind == Kind::Effect || kind == Kind::Shift || !c.Enabled()) continue;
        try {
            if (kind == Kind::Image) Draw(static_cast<Image&>(c), object);
            if (kind == Kind::Text) Draw(static_cast<Text&>(c), object);
            if (kind == Kind::MeshGraphic) Draw(static_cast<MeshGraphic&>(c), object);
            if (kind == Kind::Particles) Draw(static_cast<const Particles&>(c), object);
        } catch (...) {  // only now, for the object's path costs more than drawing it
            Internals::Guarded(&object, "drawing", [] { throw; });
        }
    }
    return true;
}

Colour Collector::Faded(Colour colour) const {
    colour.a = Byte(colour.a / 255.0f * _states.back().alpha);
    return colour;
}

Collector::Leaf Collector::LeafOf(const Component& component, const SceneObject& object, Place& place) {
    Leaf leaf{&component, &object, _stageToScreen * Internals::ToStage(object), Internals::Rectangle(object), 0, false, {}};
    const Matrix& m = leaf.toScreen;
    if (place.frame != _frame) {  // else it is drawn a second time in one frame
        place.frame = _frame;
        const float perUnit = _height / Drawing::StageSize().y;
        const float scale = std::sqrt(std::abs(m.a * m.d - m.b * m.c));
        if (place.settled == 0) place.settled = scale > perUnit * 0.3f && scale < perUnit ? perUnit : scale;  // likely to grow into its size
        else if (scale == place.scale || scale > place.settled * 1.3f) place.settled = scale;
        const Vec2 at = m.Apply({});
        const float moved = (at - place.at).Length();
        place.between = place.scale != 0 && moved > 0.01f && moved < 1.5f;
        place.scale = scale;
        place.at = at;
    }
    leaf.scale = std::max(place.settled, 0.001f);
    const auto near = [&](float a, float b) { return std::abs(a - b) < 0.0005f * leaf.scale; };
    const bool unturned = near(-m.d, leaf.scale) && near(m.b, 0) && near(m.c, 0);
    leaf.still = unturned && near(m.a, leaf.scale);
    leaf.mirrored = unturned && near(-m.a, leaf.scale);
    for (Component* c : Internals::Components(object)) {
        if (KindOf(*c) == Kind::Effect && c->Enabled()) leaf.effects.push_back(static_cast<MeshEffect*>(c));
        if (KindOf(*c) != Kind::Shift || !c->Enabled()) continue;
        leaf.mix = int(_list.mixes.size());
        _list.mixes.push_back(MixOf(*static_cast<ColourShift*>(c)));
    }
    return leaf;
}

Item Collector::ItemOf(const Leaf& leaf, const Graphic& graphic) const {
    Item item;
    item.owner = leaf.owner;
    item.clip = _states.back().clip;
    item.round = _states.back().round;
    item.mix = leaf.mix;
    const bool picture = LookOf::Of(graphic).dimmed && !dynamic_cast<const Text*>(&graphic);
    item.grey = Byte(picture ? 1 : LookOf::Of(graphic).grey);
    item.flash = Byte(LookOf::Of(graphic).flash);
    item.first = _list.quads.size();
    return item;
}

void Collector::Draw(MeshGraphic& graphic, const SceneObject& object) {
    LookOf::Common& look = LookOf::Of(graphic);
    Leaf leaf = LeafOf(graphic, object, look.place);
    Mesh mesh;
    graphic.Build(mesh);
    AddMesh(leaf, mesh, ItemOf(leaf, graphic), {1, 1});
}

// Corners in the object's own space; runs the effects first.
void Collector::AddMesh(const Leaf& leaf, Mesh& mesh, Item item, Vec2 picture) {
    for (MeshEffect* effect : leaf.effects) effect->Modify(mesh);
    if (mesh.corners.empty() || mesh.triangles.size() < 3) return;
    for (int index : mesh.triangles)
        if (index < 0 || index >= int(mesh.corners.size())) throw std::runtime_error("a triangle of its mesh has a corner that isn't there");
    const auto corner = [&](const MeshCorner& c) {
        return QuadCorner{leaf.toScreen.Apply(c.at), {c.picture.x * picture.x, (1 - c.picture.y) * picture.y}, Faded(c.colour)};
    };
    // Quads as images and texts have them are painted as such; anything else in triangles.
    bool quads = mesh.corners.size() % 4 == 0 && mesh.triangles.size() == mesh.corners.size() / 4 * 6;
    for (std::size_t q = 0; quads && q * 6 < mesh.triangles.size(); ++q) {
        unsigned used = 0;
        for (std::size_t i = q * 6; i < q * 6 + 6; ++i) {
            const int at = mesh.triangles[i] - int(q) * 4;
            if (at < 0 || at > 3) quads = false;
            else used |= 1u << at;
        }
        quads &= used == 15;
    }
    std::array<QuadCorner, 4> four{};
    for (std::size_t i = 0; i < mesh.corners.size(); ++i) {
        four[i % 4] = corner(mesh.corners[i]);
        if (i % 4 == 3) _list.quads.push_back(four);
    }
    if (mesh.corners.size() % 4) {  // the rest of the last one is never used
        for (std::size_t i = mesh.corners.size() % 4; i < 4; ++i) four[i] = four[0];
        _list.quads.push_back(four);
    }
    if (!quads) item.triangles = mesh.triangles;
    _list.Close(item);
}

void Collector::Draw(const Particles& particles, const SceneObject& object) {
    if (!_sparks) return;
    static std::vector<Spark> sparks;
    sparks.clear();
    _sparks(particles, sparks);
    const Matrix m = _stageToScreen * Internals::ToStage(object);
    const float scale = std::sqrt(std::abs(m.a * m.d - m.b * m.c));
    for (const Spark& s : sparks) {
        Item item;
        item.owner = &particles;
        item.clip = _states.back().clip;
        item.round = _states.back().round;
        item.first = _list.quads.size();
        Vec2 picture{1, 1};
        if (!s.sprite.empty()) {
            // sizes change all the time: a few steps serve them all
            const auto step = [&](float units) {
                return std::max(8, int(std::pow(2.0f, std::ceil(std::log2(std::max(units * scale, 1.0f)) * 2) / 2)));
            };
            item.keep = PictureStore::Fitted(s.sprite, PictureFit::Stretched, step(s.size.x), step(s.size.y), scale);
            if (!item.keep) continue;
            item.picture = item.keep.get();
            picture = {float(item.picture->width), float(item.picture->height)};
        }
        const float angle = s.rotation * 3.14159265f / 180, c = std::cos(angle), n = std::sin(angle);
        const Colour colour = Faded(s.colour);
        const auto corner = [&](float x, float y) {
            const Vec2 p{x * s.size.x, y * s.size.y};
            return QuadCorner{m.Apply(s.at + Vec2{p.x * c - p.y * n, p.x * n + p.y * c}), {(x + 0.5f) * picture.x, (0.5f - y) * picture.y}, colour};
        };
        _list.quads.push_back({{corner(-0.5f, -0.5f), corner(-0.5f, 0.5f), corner(0.5f, 0.5f), corner(0.5f, -0.5f)}});
        _list.Close(item);
    }
}

}  // namespace Vandrel
