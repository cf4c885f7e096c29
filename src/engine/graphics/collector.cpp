#include "graphics/collector.h"

#include "engine/animator.h"
#include "graphics/pictures.h"
#include "scene/internals.h"

namespace Vandrel {

using Internals = SceneInternals;

namespace {

// What a component is to drawing; asked once a class.
enum class Kind { Other, Image, Text, MeshGraphic, Effect, Group, Mask, Canvas, Particles };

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
                        : dynamic_cast<CanvasGroup*>(&c) ? Kind::Group
                        : dynamic_cast<Mask*>(&c)        ? Kind::Mask
                        : dynamic_cast<Canvas*>(&c)      ? Kind::Canvas
                                                         : Kind::Other;
    }
    return found->second;
}

// Backdrops lie edge to edge, each on whole pixels: rather one pixel more than a gap between two.
int PixelsFor(float size) { return int(size < 256 ? std::lround(size) : std::ceil(size - 0.02f)); }

std::uint8_t Byte(float zeroToOne) { return std::uint8_t(std::lround(std::clamp(zeroToOne, 0.0f, 1.0f) * 255)); }

Colour Product(Colour a, Colour b) {
    const auto times = [](int x, int y) { return std::uint8_t((x * y + 127) / 255); };
    return {times(a.r, b.r), times(a.g, b.g), times(a.b, b.b), times(a.a, b.a)};
}

// The side of the line through `at` where `inside` points.
HalfPlane Plane(Vec2 at, Vec2 inside) {
    const float length = std::max(inside.Length(), 1e-6f);
    const Vec2 n = inside * (1 / length);
    return {n.x, n.y, -(n.x * at.x + n.y * at.y)};
}

// Where an image is filled up to `fill`.
Cut FillCut(const LookOf::Picture& image, const Matrix& m, Area r) {
    const HalfPlane all{0, 0, 1e6f};
    const Vec2 right{m.a, m.b}, up{m.c, m.d};
    const float fill = std::clamp(image.fill, 0.0f, 1.0f);
    if (image.mode == Image::Mode::FilledHorizontal) {
        const float x = r.min.x + r.size.x * (image.backwards ? 1 - fill : fill);
        return {{Plane(m.Apply({x, r.min.y}), image.backwards ? right : -right), all}};
    }
    if (image.mode == Image::Mode::FilledVertical) {
        const float y = r.min.y + r.size.y * (image.backwards ? 1 - fill : fill);
        return {{Plane(m.Apply({r.min.x, y}), image.backwards ? up : -up), all}};
    }
    // round the middle, clockwise from the top
    const float angle = fill * 6.2831853f * (image.backwards ? -1 : 1);
    const Vec2 middle = m.Apply(r.Centre());
    const Vec2 pastEnd = right * std::cos(angle) - up * std::sin(angle);  // right of the hand that shows the end
    const float side = image.backwards ? -1.0f : 1.0f;
    return {{Plane(middle, right * side), Plane(middle, pastEnd * -side)}, fill > 0.5f};
}

}  // namespace

void Collector::ParticlesAre(std::type_index type) { Known()[type] = Kind::Particles; }

Collector::Collector(PictureList& list, int width, int height, int frame, const Drawing::Sparks& sparks)
    : _list(list), _width(width), _height(height), _frame(frame), _sparks(sparks) {
    const float scale = height / 2048.0f;
    _stageToScreen = {scale, 0, 0, -scale, width / 2.0f, height / 2.0f};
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
        const RoundClip box{std::min({a.x, b.x, c1.x, c2.x}), std::min({a.y, b.y, c1.y, c2.y}), std::max({a.x, b.x, c1.x, c2.x}), std::max({a.y, b.y, c1.y, c2.y}),
                            static_cast<Mask*>(c)->Radius() * std::sqrt(std::abs(m.a * m.d - m.b * m.c))};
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
        if (kind == Kind::Other || kind == Kind::Effect || !c.Enabled()) continue;
        Internals::Guarded(&object, "drawing", [&] {
            if (kind == Kind::Image) Draw(static_cast<Image&>(c), object);
            if (kind == Kind::Text) Draw(static_cast<Text&>(c), object);
            if (kind == Kind::MeshGraphic) Draw(static_cast<MeshGraphic&>(c), object);
            if (kind == Kind::Particles) Draw(static_cast<const Particles&>(c), object);
        });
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
        const float perUnit = _height / 2048.0f;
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
    for (Component* c : Internals::Components(object))
        if (KindOf(*c) == Kind::Effect && c->Enabled()) leaf.effects.push_back(static_cast<MeshEffect*>(c));
    return leaf;
}

Item Collector::ItemOf(const Leaf& leaf, const Graphic& graphic) const {
    Item item;
    item.owner = leaf.owner;
    item.clip = _states.back().clip;
    item.round = _states.back().round;
    const bool picture = LookOf::Of(graphic).dimmed && !dynamic_cast<const Text*>(&graphic);
    item.grey = Byte(picture ? 1 : LookOf::Of(graphic).grey);
    item.flash = Byte(LookOf::Of(graphic).flash);
    item.first = _list.quads.size();
    return item;
}

void Collector::Draw(Image& image, const SceneObject& object) {
    const LookOf::Picture& state = LookOf::StateOf(image);
    LookOf::Common& look = LookOf::Of(image);
    Leaf leaf = LeafOf(image, object, look.place);
    const Colour colour = Faded(look.dimmed ? look.tint.WithAlpha(look.tint.a / 340.0f) : look.tint);
    if (colour.a == 0 || state.fill <= 0) return;
    bool filled = state.mode >= Image::Mode::FilledHorizontal;
    Area r = leaf.rectangle;

    Item item = ItemOf(leaf, image);
    if (state.picture) {
        const PictureStore::Facts* facts = PictureStore::Find(state.picture.name);
        if (!facts) return;
        const PictureFit fit = state.mode == Image::Mode::Tiled                        ? PictureFit::Tiled
                               : state.mode == Image::Mode::Sliced || facts->sliced ? PictureFit::Sliced
                                                                                    : PictureFit::Stretched;
        const Edges& bleed = facts->bleed;
        const Vec2 inner = facts->size - Vec2{bleed.left + bleed.right, bleed.bottom + bleed.top};
        if (state.keepAspect && r.size.x > 0 && r.size.y > 0) {
            const float ratio = inner.x / inner.y;
            const Vec2 size = r.size.x / r.size.y > ratio ? Vec2{r.size.y * ratio, r.size.y} : Vec2{r.size.x, r.size.x / ratio};
            r = {r.Centre() - size * 0.5f, size};
        }
        // what has borders isn't cut but made shorter, so that a bar keeps its round end
        if (facts->sliced && filled && state.mode != Image::Mode::FilledRadial) {
            const float fill = std::clamp(state.fill, 0.0f, 1.0f), least = facts->borders.left + facts->borders.right;
            const Vec2 whole = r.size;
            if (state.mode == Image::Mode::FilledHorizontal) r.size.x = std::max(r.size.x * fill, std::min(least, r.size.x));
            else r.size.y = std::max(r.size.y * fill, std::min(facts->borders.bottom + facts->borders.top, r.size.y));
            if (state.backwards) r.min = r.min + whole - r.size;
            filled = false;
        }
        const Vec2 grown = fit == PictureFit::Sliced ? Vec2{1, 1} : Vec2{r.size.x / inner.x, r.size.y / inner.y};
        r.min = r.min - Vec2{bleed.left, bleed.bottom} * grown;
        r.size = r.size + Vec2{bleed.left + bleed.right, bleed.bottom + bleed.top} * grown;
        const int width = PixelsFor(r.size.x * leaf.scale), height = PixelsFor(r.size.y * leaf.scale);
        if (width <= 0 || height <= 0) return;
        // far outside: no need to make its picture
        const Vec2 corners[4] = {leaf.toScreen.Apply(r.min), leaf.toScreen.Apply({r.min.x, r.Max().y}), leaf.toScreen.Apply(r.Max()), leaf.toScreen.Apply({r.Max().x, r.min.y})};
        const QuadCorner box[4] = {{corners[0]}, {corners[1]}, {corners[2]}, {corners[3]}};
        const PixelArea bounds = Raster::Bounds(box, 4);
        if (leaf.effects.empty() && bounds.Within(item.clip).Empty()) {
            const PixelArea& c = item.clip;
            const PixelArea around{c.x0 - _width / 2, c.y0 - _height / 2, c.x1 + _width / 2, c.y1 + _height / 2};
            if (!bounds.Within(around).Empty()) PictureStore::Foresee(state.picture.name, fit, width, height, leaf.scale);
            return;
        }
        item.keep = PictureStore::Fitted(state.picture.name, fit, width, height, leaf.scale);
        item.picture = item.keep.get();
        if (!item.picture) return;
    }
    if (filled && state.fill < 1) {
        item.cut = int(_list.cuts.size());
        _list.cuts.push_back(FillCut(state, leaf.toScreen, r));
    }
    const Vec2 picture = item.picture ? Vec2{float(item.picture->width), float(item.picture->height)} : Vec2{1, 1};

    if (!leaf.effects.empty()) {
        Mesh mesh;
        const Vec2 low = r.min, high = r.Max();
        mesh.corners = {{low, look.tint, {0, 0}}, {{low.x, high.y}, look.tint, {0, 1}}, {high, look.tint, {1, 1}}, {{high.x, low.y}, look.tint, {1, 0}}};
        mesh.triangles = {0, 1, 2, 2, 3, 0};
        AddMesh(leaf, mesh, std::move(item), picture);
        return;
    }
    if ((leaf.still || leaf.mirrored) && item.picture) {
        Vec2 at = leaf.toScreen.Apply({leaf.mirrored ? r.Max().x : r.min.x, r.Max().y});
        if (!look.place.between) at = {std::floor(at.x + 0.5f), std::floor(at.y + 0.5f)};  // halves all the same way, or neighbours part
        const auto add = [&](Vec2 at, bool mirrored) {
            const Vec2 end = at + picture;
            const float left = mirrored ? picture.x : 0, right = picture.x - left;
            _list.quads.push_back({{{{at.x, end.y}, {left, picture.y}, colour}, {at, {left, 0}, colour}, {{end.x, at.y}, {right, 0}, colour}, {end, {right, picture.y}, colour}}});
        };
        add(at, leaf.mirrored);
        if (state.mirrors) {
            bool mirrored = leaf.mirrored;
            for (float x = picture.x; at.x - x > -picture.x || at.x + x < _width; x += picture.x) {
                mirrored = !mirrored;
                add({at.x - x, at.y}, mirrored);
                add({at.x + x, at.y}, mirrored);
            }
        }
    } else {
        const Matrix& m = leaf.toScreen;
        const auto add = [&](float x, bool mirrored) {
            const float left = mirrored ? picture.x : 0, right = picture.x - left;
            const Vec2 low = r.min + Vec2{x, 0}, high = r.Max() + Vec2{x, 0};
            _list.quads.push_back({{{m.Apply(low), {left, picture.y}, colour}, {m.Apply({low.x, high.y}), {left, 0}, colour},
                                    {m.Apply(high), {right, 0}, colour}, {m.Apply({high.x, low.y}), {right, picture.y}, colour}}});
        };
        add(0, false);
        if (state.mirrors) add(-r.size.x, true), add(r.size.x, true);
    }
    _list.Close(item);
}

void Collector::Draw(Text& text, const SceneObject& object) {
    LookOf::Lettered& state = LookOf::StateOf(text);
    LookOf::Common& look = LookOf::Of(text);
    Leaf leaf = LeafOf(text, object, look.place);
    Colour own = state.colour, edge = state.ring;
    if (look.dimmed) {
        own = Colour{0xF8, 0xF4, 0xFC}.WithAlpha(own.a / 255.0f);
        edge = {0x9A, 0x88, 0xB2};
    }
    own = Product(own, look.tint);
    edge = edge.WithAlpha(edge.a / 255.0f * look.tint.a / 255.0f);
    const Colour colour = Faded(own), ring = Faded(edge);
    if (state.value.empty() || colour.a == 0) return;
    const Area& r = leaf.rectangle;
    const auto& laid = state.Lay(r.size);
    const Lettering how = look.dimmed ? Lettering{0.05f, true} : state.How();
    const float pixels = laid.size * leaf.scale;
    if (pixels < 1) return;
    const float top = (r.size.y - laid.text.size.y) * (1 - state.upright);
    const bool snapped = leaf.still && !look.place.between;

    // At rest, lines stand on whole pixels: what lies above and below the baseline is rounded, and so is what a narrow
    // line takes away above it. (Measured on the look's pictures.)
    const float above = std::round(pixels * Fonts::Ascent), below = std::round(pixels * Fonts::Descent), line = laid.run.line * pixels;
    const float room = line - pixels * (Fonts::Ascent + Fonts::Descent), wholeRoom = std::abs(room) < 0.01f ? 0 : line - above - below;
    const float lift = (room / 2 + pixels) - (std::abs(room) < 0.01f ? line / 2 + (above - below) / 2 : std::floor(wholeRoom / 2) + above);

    struct Drawn {
        const AtlasGlyph* glyph;
        Vec2 at;  // upper left corner on the screen, or in the own space when not at rest
    };
    std::vector<Drawn> drawn;
    drawn.reserve(laid.text.glyphs.size());
    for (const PlacedGlyph& g : laid.text.glyphs) {
        const Vec2 pen{r.min.x + g.pen.x, r.Max().y - top - g.pen.y};
        if (snapped) {
            const Vec2 at = leaf.toScreen.Apply(pen);
            const float quarters = std::floor(at.x * 4 + 0.5f);
            const float x = std::floor(quarters / 4);
            const AtlasGlyph& glyph = Fonts::Drawn(g.shaped, pixels, how, int(quarters - x * 4));
            if (glyph.width) drawn.push_back({&glyph, {x + glyph.left, std::round(at.y - lift) + glyph.top}});
        } else {
            const AtlasGlyph& glyph = Fonts::Drawn(g.shaped, pixels, how, 0);
            if (glyph.width) drawn.push_back({&glyph, pen + Vec2{float(glyph.left), float(-glyph.top)} * (1 / leaf.scale)});
        }
    }
    if (drawn.empty()) return;

    const Bitmap& atlas = Fonts::Faces();
    if (!leaf.effects.empty()) {
        const Matrix back = leaf.toScreen.Inverse();
        Mesh mesh;
        for (const Drawn& d : drawn) {
            const Vec2 size{float(d.glyph->width), float(d.glyph->height)};
            const Vec2 a = snapped ? back.Apply(d.at) : d.at, b = snapped ? back.Apply(d.at + size) : d.at + Vec2{size.x, -size.y} * (1 / leaf.scale);
            const float u0 = float(d.glyph->x) / atlas.width, u1 = (d.glyph->x + size.x) / atlas.width;
            const float v0 = 1 - float(d.glyph->y) / atlas.height, v1 = 1 - (d.glyph->y + size.y) / atlas.height;
            const Colour c = d.glyph->coloured ? Colour().WithAlpha(own.a / 255.0f) : own;
            mesh.AddQuad({{{{a.x, b.y}, c, {u0, v1}}, {a, c, {u0, v0}}, {{b.x, a.y}, c, {u1, v0}}, {b, c, {u1, v1}}}});
        }
        for (MeshEffect* effect : leaf.effects) effect->Modify(mesh);
        leaf.effects.clear();
        const Vec2 whole{float(atlas.width), float(atlas.height)};
        if (how.ring) {
            Mesh rings = mesh;
            for (MeshCorner& c : rings.corners) c.colour = edge.WithAlpha(edge.a / 255.0f * c.colour.a / 255.0f);
            Item item = ItemOf(leaf, text);
            item.picture = &Fonts::Rings();
            AddMesh(leaf, rings, std::move(item), whole);
        }
        Item item = ItemOf(leaf, text);
        item.picture = &atlas;
        AddMesh(leaf, mesh, std::move(item), whole);
        return;
    }
    // all rings first: none may lie on its neighbour
    for (const bool rings : {true, false}) {
        if (rings && (!how.ring || ring.a == 0)) continue;
        Item item = ItemOf(leaf, text);
        item.picture = rings ? &Fonts::Rings() : &atlas;
        for (const Drawn& d : drawn) {
            if (rings && d.glyph->coloured) continue;
            const Colour c = rings ? ring : d.glyph->coloured ? Colour().WithAlpha(colour.a / 255.0f) : colour;
            const Vec2 size{float(d.glyph->width), float(d.glyph->height)}, u{float(d.glyph->x), float(d.glyph->y)}, v = u + size;
            if (snapped) {
                const Vec2 a = d.at, b = d.at + size;
                _list.quads.push_back({{{{a.x, b.y}, {u.x, v.y}, c}, {a, u, c}, {{b.x, a.y}, {v.x, u.y}, c}, {b, v, c}}});
            } else {
                const Vec2 a = d.at, b = d.at + Vec2{size.x, -size.y} * (1 / leaf.scale);
                const Matrix& m = leaf.toScreen;
                _list.quads.push_back({{{m.Apply({a.x, b.y}), {u.x, v.y}, c}, {m.Apply(a), u, c}, {m.Apply({b.x, a.y}), {v.x, u.y}, c}, {m.Apply(b), v, c}}});
            }
        }
        _list.Close(item);
    }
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
            const auto step = [&](float units) { return std::max(8, int(std::pow(2.0f, std::ceil(std::log2(std::max(units * scale, 1.0f)) * 2) / 2))); };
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
