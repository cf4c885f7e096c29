#include "graphics/collector.h"

namespace Vandrel {
namespace {

Colour Product(Colour a, Colour b) {
    const auto times = [](int x, int y) { return std::uint8_t((x * y + 127) / 255); };
    return {times(a.r, b.r), times(a.g, b.g), times(a.b, b.b), times(a.a, b.a)};
}

}  // namespace

// A text while it is drawn.
struct Collector::Letters {
    struct One {
        const AtlasGlyph* glyph;
        Vec2 at;  // upper left corner on the screen, or in the own space when not at rest
    };
    std::vector<One> all;
    Lettering how;
    Colour own, edge;  // of the letters and their ring, before they fade with what lies above
    bool snapped;      // at rest, to whole pixels

    void Place(const LookOf::Lettered::Laid& laid, float upright, const Leaf& leaf);
};

void Collector::Letters::Place(const LookOf::Lettered::Laid& laid, float upright, const Leaf& leaf) {
    const Area& r = leaf.rectangle;
    const float pixels = laid.size * leaf.scale;
    const float top = (r.size.y - laid.text.size.y) * (1 - upright);

    // At rest, lines stand on whole pixels: what lies above and below the baseline is rounded, and so is what a narrow
    // line takes away above it. (Measured on the look's pictures.)
    const float above = std::round(pixels * Fonts::Ascent), below = std::round(pixels * Fonts::Descent), line = laid.run.line * pixels;
    const float room = line - pixels * (Fonts::Ascent + Fonts::Descent), wholeRoom = std::abs(room) < 0.01f ? 0 : line - above - below;
    const float lift = (room / 2 + pixels) - (std::abs(room) < 0.01f ? line / 2 + (above - below) / 2 : std::floor(wholeRoom / 2) + above);

    all.reserve(laid.text.glyphs.size());
    for (const PlacedGlyph& g : laid.text.glyphs) {
        const Vec2 pen{r.min.x + g.pen.x, r.Max().y - top - g.pen.y};
        if (snapped) {
            const Vec2 at = leaf.toScreen.Apply(pen);
            const float quarters = std::floor(at.x * 4 + 0.5f);
            const float x = std::floor(quarters / 4);
            const AtlasGlyph& glyph = Fonts::Drawn(g.shaped, pixels, how, int(quarters - x * 4));
            if (glyph.width) all.push_back({&glyph, {x + glyph.left, std::round(at.y - lift) + glyph.top}});
        } else {
            const AtlasGlyph& glyph = Fonts::Drawn(g.shaped, pixels, how, 0);
            if (glyph.width) all.push_back({&glyph, pen + Vec2{float(glyph.left), float(-glyph.top)} * (1 / leaf.scale)});
        }
    }
}

void Collector::Draw(Text& text, const SceneObject& object) {
    LookOf::Lettered& state = LookOf::StateOf(text);
    LookOf::Common& look = LookOf::Of(text);
    const Leaf leaf = LeafOf(text, object, look.place);
    Letters letters{{}, look.dimmed ? Lettering{0.05f, true} : state.How(), state.colour, state.ring, leaf.still && !look.place.between};
    if (look.dimmed) {
        letters.own = Colour{0xF8, 0xF4, 0xFC}.WithAlpha(state.colour.a / 255.0f);
        letters.edge = {0x9A, 0x88, 0xB2};
    }
    letters.own = Product(letters.own, look.tint);
    letters.edge = letters.edge.WithAlpha(letters.edge.a / 255.0f * look.tint.a / 255.0f);
    if (state.value.empty() || Faded(letters.own).a == 0) return;
    const LookOf::Lettered::Laid& laid = state.Lay(leaf.rectangle.size);
    if (laid.size * leaf.scale < 1) return;
    letters.Place(laid, state.upright, leaf);
    if (letters.all.empty()) return;
    if (leaf.effects.empty()) AddLetters(text, leaf, letters);
    else AddBent(text, leaf, letters);
}

// As the effects of its object change them.
void Collector::AddBent(const Text& text, Leaf leaf, const Letters& letters) {
    const Bitmap& atlas = Fonts::Faces();
    const Matrix back = leaf.toScreen.Inverse();
    Mesh mesh;
    for (const Letters::One& d : letters.all) {
        const Vec2 size{float(d.glyph->width), float(d.glyph->height)};
        const Vec2 a = letters.snapped ? back.Apply(d.at) : d.at;
        const Vec2 b = letters.snapped ? back.Apply(d.at + size) : d.at + Vec2{size.x, -size.y} * (1 / leaf.scale);
        const float u0 = float(d.glyph->x) / atlas.width, u1 = (d.glyph->x + size.x) / atlas.width;
        const float v0 = 1 - float(d.glyph->y) / atlas.height, v1 = 1 - (d.glyph->y + size.y) / atlas.height;
        const Colour c = d.glyph->coloured ? Colour().WithAlpha(letters.own.a / 255.0f) : letters.own;
        mesh.AddQuad({{{{a.x, b.y}, c, {u0, v1}}, {a, c, {u0, v0}}, {{b.x, a.y}, c, {u1, v0}}, {b, c, {u1, v1}}}});
    }
    for (MeshEffect* effect : leaf.effects) effect->Modify(mesh);
    leaf.effects.clear();
    const Vec2 whole{float(atlas.width), float(atlas.height)};
    if (letters.how.ring) {
        Mesh rings = mesh;
        for (MeshCorner& c : rings.corners) c.colour = letters.edge.WithAlpha(letters.edge.a / 255.0f * c.colour.a / 255.0f);
        Item item = ItemOf(leaf, text);
        item.picture = &Fonts::Rings();
        AddMesh(leaf, rings, std::move(item), whole);
    }
    Item item = ItemOf(leaf, text);
    item.picture = &atlas;
    AddMesh(leaf, mesh, std::move(item), whole);
}

void Collector::AddLetters(const Text& text, const Leaf& leaf, const Letters& letters) {
    const Colour colour = Faded(letters.own), ring = Faded(letters.edge);
    // all rings first: none may lie on its neighbour
    for (const bool rings : {true, false}) {
        if (rings && (!letters.how.ring || ring.a == 0)) continue;
        Item item = ItemOf(leaf, text);
        item.picture = rings ? &Fonts::Rings() : &Fonts::Faces();
        for (const Letters::One& d : letters.all) {
            if (rings && d.glyph->coloured) continue;
            const Colour c = rings ? ring : d.glyph->coloured ? Colour().WithAlpha(colour.a / 255.0f) : colour;
            const Vec2 size{float(d.glyph->width), float(d.glyph->height)}, u{float(d.glyph->x), float(d.glyph->y)}, v = u + size;
            if (letters.snapped) {
                const Vec2 a = d.at, b = d.at + size;
                _list.quads.push_back({{{{a.x, b.y}, {u.x, v.y}, c}, {a, u, c}, {{b.x, a.y}, {v.x, u.y}, c}, {b, v, c}}});
            } else {
                const Vec2 a = d.at, b = d.at + Vec2{size.x, -size.y} * (1 / leaf.scale);
                const Matrix& m = leaf.toScreen;
                _list.quads.push_back(
                    {{{m.Apply({a.x, b.y}), {u.x, v.y}, c}, {m.Apply(a), u, c}, {m.Apply({b.x, a.y}), {v.x, u.y}, c}, {m.Apply(b), v, c}}});
            }
        }
        _list.Close(item);
    }
}

}  // namespace Vandrel
