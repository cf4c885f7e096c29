/*
 * Paints quads and triangles, with or without a picture, onto a pixel surface, row by row. Quad
 * first tries CopyUnscaled for a picture that lies pixel on pixel; otherwise it turns edges,
 * texels and colours into linear functions, fills a scratch row from them and hands it to Finish,
 * which applies the style and blends. Quads that are no parallelogram, or whose corner colours
 * don't fit one plane, go to Triangles, which sums its pieces in a layer and copies that once.
 * Rows hold colours multiplied by their alpha, and blending relies on no channel being greater
 * than its alpha.
 */
#include "graphics/raster.h"

#include <atomic>

#include "graphics/lanes.h"

// These loops are most of a frame: quick in every build.
#pragma GCC optimize("O3")

namespace Vandrel {
namespace {

using Word = std::uint32_t;

// 0..255 to 0..256, so that 255 leaves all as it is.
inline int Full(int byte) { return byte + (byte >> 7); }

// Two channels share one multiplication, each with 16 bits of room: 255 * 256 still fits. The last
// addition can't carry into the next channel as long as no channel of `over` exceeds its alpha:
// with alpha 127, rest is 129, and 127 + (255 * 129 >> 8) is just 255.
inline Word Blend(Word over, Word under) {
    const Word rest = 256 - Full(over >> 24);
    const Word rb = ((under & 0x00FF00FF) * rest >> 8) & 0x00FF00FF;
    const Word ag = ((under >> 8) & 0x00FF00FF) * rest & 0xFF00FF00;
    return over + (rb | ag);
}

// Takes four pixels at a time, because long opaque or empty stretches can then be copied or
// skipped without any multiplication.
void BlendRow(Word* to, const Word* from, int count) {
    int i = 0;
    for (; i + 4 <= count; i += 4) {
        std::uint64_t pairs[2];
        std::memcpy(pairs, from + i, 16);
        if (((pairs[0] & pairs[1]) & 0xFF000000FF000000) == 0xFF000000FF000000) {
            std::memcpy(to + i, pairs, 16);
            continue;
        }
        // The whole words must be zero, not only the alphas: a pixel with colour but no alpha
        // still adds light.
        if ((pairs[0] | pairs[1]) == 0) continue;
        for (int k = i; k < i + 4; k += 2) {
            const Lanes::Shorts over = Lanes::Wide(from + k);
            const Lanes::Shorts rest = Lanes::All(256) - Lanes::Full(Lanes::Alphas(over));
            Lanes::Store(to + k, over + (Lanes::Wide(to + k) * rest >> 8));
        }
    }
    // The last pixels, three at most, go one by one.
    for (; i < count; ++i) to[i] = Blend(from[i], to[i]);
}

// Alpha itself is kept as it is and only the colours are multiplied. With alpha 128, a red of 255
// becomes 255 * 129 >> 8 = 128, so it reaches its alpha but doesn't pass it.
inline Word Premultiplied(Colour c) {
    const Word a = Full(c.a);
    return Word(c.a) << 24 | (c.r * a >> 8) << 16 | (c.g * a >> 8) << 8 | (c.b * a >> 8);
}

// Multiplies every pixel with one colour, given as 0..256 a channel.
void TintRow(Word* row, int count, Word premultiplied) {
    // The colour comes in as bytes and is widened here, once for each of the two pixels that a
    // step handles.
    const Lanes::Shorts by = Lanes::Full(Lanes::Wide(premultiplied, premultiplied));
    int i = 0;
    for (; i + 2 <= count; i += 2) Lanes::Store(row + i, Lanes::Wide(row + i) * by >> 8);
    if (i < count) row[i] = Lanes::First(Lanes::Wide(row[i], 0) * by >> 8);
}

// Multiplies all four channels by 0..256, alpha too, so a partly covered pixel stays a valid
// premultiplied one. 256 changes nothing, 0 clears the pixel.
inline Word Scaled(Word c, int by256) {
    const Word rb = ((c & 0x00FF00FF) * by256 >> 8) & 0x00FF00FF;
    const Word ag = ((c >> 8) & 0x00FF00FF) * by256 & 0xFF00FF00;
    return rb | ag;
}

// White, for a premultiplied pixel, is its alpha in every channel, so flash moves towards `a` and
// not towards 255. With alpha 128 and red 64, a full flash gives red 128. The light weights add up
// to 256, so grey can't exceed alpha either.
void GreyAndFlash(Word* row, int count, int grey, int flash) {
    grey = Full(grey);
    flash = Full(flash);
    for (int i = 0; i < count; ++i) {
        const int a = row[i] >> 24;
        int r = row[i] >> 16 & 255, g = row[i] >> 8 & 255, b = row[i] & 255;
        const int light = (r * 77 + g * 150 + b * 29) >> 8;
        r += (light - r) * grey / 256, g += (light - g) * grey / 256, b += (light - b) * grey / 256;
        r += (a - r) * flash / 256, g += (a - g) * flash / 256, b += (a - b) * flash / 256;
        row[i] = Word(a) << 24 | Word(r) << 16 | Word(g) << 8 | Word(b);
    }
}

// The fourth factor is multiplied by alpha because the colours already are; an added constant
// would otherwise light up transparent pixels. Clamping to 0..a keeps the result premultiplied,
// and alpha stays untouched.
void MixColours(Word* row, int count, const ColourMix& mix) {
    for (int i = 0; i < count; ++i) {
        const float a = float(row[i] >> 24), r = float(row[i] >> 16 & 255), g = float(row[i] >> 8 & 255), b = float(row[i] & 255);
        Word mixed = row[i] & 0xFF000000;
        for (int c = 0; c < 3; ++c) {
            const auto& by = mix.rows[std::size_t(c)];
            mixed |= Word(std::clamp(by[0] * r + by[1] * g + by[2] * b + by[3] * a, 0.0f, a)) << (16 - 8 * c);
        }
        row[i] = mixed;
    }
}

inline float Cover(float distance) { return std::clamp(distance + 0.5f, 0.0f, 1.0f); }

// Distances from the middle fold all four corners into one. For a clip 100 high with radius 10,
// the row at 3.5 lies 46.5 from the middle and so 6.5 beyond the start of the rounding at 40.
void ClipRound(Word* row, int x, int count, float y, const RoundClip& clip) {
    const float r = clip.radius, middleX = (clip.x0 + clip.x1) / 2, middleY = (clip.y0 + clip.y1) / 2;
    const float dy = std::abs(y - middleY) - ((clip.y1 - clip.y0) / 2 - r);
    if (dy <= 0) return;  // only the corners are round; the straight edges are those of the clip area
    const float straight = (clip.x1 - clip.x0) / 2 - r;
    for (int i = 0; i < count; ++i) {
        const float dx = std::abs(x + i + 0.5f - middleX) - straight;
        if (dx <= 0) continue;
        const float inside = r - std::sqrt(dx * dx + dy * dy);
        // Pixels half a pixel or more inside the arc are left alone; those as far outside become
        // zero.
        if (inside < 0.5f) row[i] = Scaled(row[i], int(Cover(inside) * 256));
    }
}

// The greater cover joins the two half planes, the smaller one intersects them. A plane left at
// its default covers everything, so it has no effect unless `any` is set, when it keeps all. The
// soft edge is one pixel wide only if a and b form a vector of length one.
void ApplyCut(Word* row, int x, int count, float y, const Cut& cut) {
    for (int i = 0; i < count; ++i) {
        const float px = x + i + 0.5f;
        const float one = Cover(cut.planes[0].a * px + cut.planes[0].b * y + cut.planes[0].c);
        const float two = Cover(cut.planes[1].a * px + cut.planes[1].b * y + cut.planes[1].c);
        const float cover = cut.any ? std::max(one, two) : std::min(one, two);
        if (cover < 1) row[i] = Scaled(row[i], int(cover * 256));
    }
}

// Reads a picture between its pixels, held within a region of it.
class Sampler {
public:
    // The picture is held by reference and must outlive the sampler. The region must not be empty
    // and must lie within the picture, since places outside it are clamped to its first and last
    // pixels.
    Sampler(const Bitmap& picture, PixelArea region) : _picture(picture), _region(region) {}

    // u, v: 16 bits after the point, where whole numbers are the middles of pixels. Next to a picture that is turning
    // round, and is thinner than a pixel, they are far outside.
    using Place = std::int64_t;
    static Place PlaceOf(float texels) { return Place(texels * 65536); }
    Word At(Place u, Place v) const {
        Place x = u >> 16, x1 = x + 1;
        const Place y = v >> 16;
        // Eight bits of the fraction serve as weights: 0.75 becomes 192 of 256 for the right or
        // lower neighbour, and 64 for the other.
        const int fx = u >> 8 & 255, fy = v >> 8 & 255;
        const Word* row0;
        const Word* row1;
        // The quick case: all four neighbours lie in the region, so nothing needs clamping.
        if (x >= _region.x0 && x1 < _region.x1 && y >= _region.y0 && y + 1 < _region.y1) {
            row0 = _picture.px.data() + std::size_t(y) * _picture.width;
            row1 = row0 + _picture.width;
        } else {
            // Outside the region its outermost pixels repeat, so what lies beside it in the same
            // picture doesn't bleed in.
            const auto column = [&](Place at) { return std::clamp<Place>(at, _region.x0, _region.x1 - 1); };
            const auto row = [&](Place at) { return _picture.px.data() + std::clamp<Place>(at, _region.y0, _region.y1 - 1) * _picture.width; };
            x = column(x), x1 = column(x1);
            row0 = row(y), row1 = row(y + 1);
        }
        const Lanes::Shorts left = Lanes::Wide(row0[x], row1[x]), right = Lanes::Wide(row0[x1], row1[x1]);
        // First across, for the upper and lower row at once, then down. Each pair of weights adds
        // up to 256, so no sum exceeds 255 * 256 and 16 bits are enough.
        const Lanes::Shorts both = (left * std::uint16_t(256 - fx) + right * std::uint16_t(fx)) >> 8;
        const std::uint16_t up = std::uint16_t(256 - fy), low = std::uint16_t(fy);
        const Lanes::Shorts weighed = both * Lanes::Shorts{up, up, up, up, low, low, low, low};
        return Lanes::First((weighed + Lanes::Turned(weighed)) >> 8);
    }

private:
    const Bitmap& _picture;
    PixelArea _region;
};

struct Line {  // a x + b y + c
    float a = 0, b = 0, c = 0;
    float At(float x, float y) const { return a * x + b * y + c; }
};

// The linear function with these values at three points.
Line Through(const std::array<Vec2, 3>& p, float v0, float v1, float v2) {
    // Solves two equations by determinants; det is twice the signed area of the triangle. For
    // (0,0), (0,10), (10,0) with values 0, 0, 20, det is -100 and a is -200 / -100 = 2 per pixel.
    // Points on one line give the first value everywhere.
    const Vec2 e1 = p[1] - p[0], e2 = p[2] - p[0];
    const float det = e1.x * e2.y - e1.y * e2.x;
    if (std::abs(det) < 1e-9f) return {0, 0, v0};
    const float a = ((v1 - v0) * e2.y - (v2 - v0) * e1.y) / det;
    const float b = ((v2 - v0) * e1.x - (v1 - v0) * e2.x) / det;
    return {a, b, v0 - a * p[0].x - b * p[0].y};
}

// Distance from a line in pixels, positive on the side of `inner`.
Line DistanceFrom(Vec2 a, Vec2 b, Vec2 inner) {
    const Vec2 e = b - a;
    // Dividing by the length makes the result a distance in pixels, which Cover and Narrow count
    // on. The least length avoids a division by zero where two corners coincide.
    const float length = std::max(e.Length(), 1e-6f);
    Line line{-e.y / length, e.x / length, 0};
    line.c = -(line.a * a.x + line.b * a.y);
    // The corners may run round either way, as in a mirrored quad, so the sign is settled by a
    // point known to be inside.
    if (line.At(inner.x, inner.y) < 0) line = {-line.a, -line.b, -line.c};
    return line;
}

// The whole columns of this row whose middles have every distance above `least`.
void Narrow(const Line* lines, int count, float y, float least, int& from, int& to) {
    // Every line cuts the run from the left if its distance grows with x, else from the right. A
    // line x - 10.2 with least 0 gives the edge 9.7, so the run starts at column 10, whose middle
    // is 10.5.
    for (int i = 0; i < count; ++i) {
        const float rest = lines[i].b * y + lines[i].c - least;
        const float a = lines[i].a;
        // An edge that lies level takes the whole row or none of it; dividing by its slope would
        // give nonsense.
        if (std::abs(a) < 1e-6f) {
            if (rest < 0) to = from;
            continue;
        }
        // Clamped before it becomes an int, as a nearly level edge can give a number too large for
        // one.
        const float edge = std::clamp(-rest / a - 0.5f, -1e6f, 1e6f);
        if (a > 0) from = std::max(from, int(std::ceil(edge)));
        else to = std::min(to, int(std::floor(edge)) + 1);
    }
    // An empty run ends where it starts, so callers don't see a negative count.
    to = std::max(to, from);
}

// The channels come in the order red, green, blue, alpha and are not premultiplied; they are
// multiplied by the alpha of this very pixel. Clamping is needed because soft edges ask for pixels
// slightly outside the corners, where the functions overshoot.
Word MixedColour(const std::array<Line, 4>& channels, float x, float y) {
    const float a = std::clamp(channels[3].At(x, y), 0.0f, 255.0f);
    auto one = [&](int i) { return Word(std::clamp(channels[i].At(x, y), 0.0f, 255.0f) * a / 255 + 0.5f); };
    return Word(a + 0.5f) << 24 | one(0) << 16 | one(1) << 8 | one(2);
}

// Both colours are premultiplied, and so is their product. The second is widened to 256ths, so
// white leaves the first unchanged.
inline Word Times(Word a, Word b) { return Lanes::First(Lanes::Wide(a, 0) * Lanes::Full(Lanes::Wide(b, 0)) >> 8); }

// Channel by channel, up to the most there is.
inline Word Sum(Word a, Word b) {
    Word sum = 0;
    for (int shift = 0; shift < 32; shift += 8) sum |= std::min<Word>(255, (a >> shift & 255) + (b >> shift & 255)) << shift;
    return sum;
}

// Small rounding errors in a position must not push a resting picture onto the slower way.
bool Whole(float f) { return std::abs(f - std::round(f)) < 0.02f; }

std::array<Line, 4> ColourLines(const std::array<Vec2, 3>& p, Colour a, Colour b, Colour c) {
    return {Through(p, a.r, b.r, c.r), Through(p, a.g, b.g, c.g), Through(p, a.b, b.b, c.b), Through(p, a.a, b.a, c.a)};
}

// Changes `row` in place, so it must be a scratch row and not the picture itself. Colours are
// altered first and what is cut away comes last, so the blending sees the final alpha.
void Finish(Word* to, Word* row, int x, int count, int y, const PaintStyle& style) {
    if (style.mix) MixColours(row, count, *style.mix);
    if (style.grey || style.flash) GreyAndFlash(row, count, style.grey, style.flash);
    if (style.round) ClipRound(row, x, count, y + 0.5f, *style.round);
    if (style.cut) ApplyCut(row, x, count, y + 0.5f, *style.cut);
    BlendRow(to, row, count);
}

// One pixel to one pixel: the quick way that nearly everything at rest takes.
// Column x shows the picture's x + dx, or if it is mirrored dx - x.
void Copy(const PixelSurface& to, PixelArea area, const Bitmap& from, int dx, int dy, bool mirrored, Word tint, const PaintStyle& style, Word* row) {
    // If nothing alters the pixels, they can go from the picture to the surface without passing
    // through the scratch row.
    const bool plain = tint == 0xFFFFFFFF && !style.mix && !style.grey && !style.flash && !style.round && !style.cut;
    const int count = area.x1 - area.x0;
    for (int y = area.y0; y < area.y1; ++y) {
        Word* target = to.px + std::size_t(y) * to.width + area.x0;
        // Nothing is checked here: the caller must have limited the area to both the surface and
        // the picture.
        const Word* line = from.px.data() + std::size_t(y + dy) * from.width;
        const Word* source = line + (mirrored ? 0 : area.x0 + dx);
        if (mirrored) {
            // For columns 10 to 13 and dx 13, this reverses the picture's columns 0 to 3, so that
            // column 10 shows 3 and column 13 shows 0.
            std::reverse_copy(line + dx - area.x1 + 1, line + dx - area.x0 + 1, row);
            source = row;
        }
        if (plain && from.opaque) {
            std::memcpy(target, source, count * sizeof(Word));
        } else if (plain) {
            BlendRow(target, source, count);
        } else {
            // Tint and style write into the row, so the picture is copied first; a mirrored line
            // is there already.
            if (source != row) std::memcpy(row, source, count * sizeof(Word));
            if (tint != 0xFFFFFFFF) TintRow(row, count, tint);
            Finish(target, row, area.x0, count, y, style);
        }
    }
}

// A picture that lies pixel on pixel, mirrored at most, needs no reckoning. False: it lies otherwise.
bool CopyUnscaled(const PixelSurface& to, const PixelArea& area, const Bitmap& picture, const std::array<QuadCorner, 4>& c, Word tint,
                  const PaintStyle& style, Word* row) {
    // `first` is the texel at the upper left corner and `last` the one at the lower right. As y
    // points down, `up` has a negative y.
    const Vec2 right = c[3].at - c[0].at, up = c[1].at - c[0].at, first = c[1].texel, last = c[3].texel;
    const bool straight = std::abs(right.y) < 0.02f && std::abs(up.x) < 0.02f;
    // The width is compared without its sign, which lets mirrored pictures through; the height is
    // not.
    const bool unscaled = std::abs(right.x - std::abs(last.x - first.x)) < 0.02f && std::abs(-up.y - (last.y - first.y)) < 0.02f;
    if (!straight || !unscaled || !Whole(c[1].at.x) || !Whole(c[1].at.y) || !Whole(first.x) || !Whole(first.y)) return false;
    const bool mirrored = last.x < first.x;
    const int x = int(std::round(c[1].at.x)), y = int(std::round(c[1].at.y));
    const int u = int(std::round(first.x)), v = int(std::round(first.y));
    const PixelArea whole{x, y, x + int(std::round(right.x)), y + int(std::round(-up.y))};
    // With texels 32 to 0 from a 64 wide picture drawn at x 100, the whole picture would start at
    // 100 + 32 - 64 = 68. Copy then gets dx 131, so column 100 shows 31.
    const int start = mirrored ? x + u - picture.width : x - u;  // where the picture's own edge would be
    const PixelArea held = area.Within(whole).Within({start, y - v, start + picture.width, y - v + picture.height});
    if (!held.Empty()) Copy(to, held, picture, mirrored ? x + u - 1 : u - x, v - y, mirrored, tint, style, row);
    // True even if nothing was visible: the quad is dealt with, and Quad must not paint it again.
    return true;
}

// Pixels that the edges of a quad only touch, in a row from `from` to `end`.
void SoftenEnds(const std::array<Line, 4>& edges, float cy, int from, int end, Word* row) {
    // Finds the run that lies at least half a pixel inside all edges. It is fully covered, so the
    // loop jumps over it and only the ends are reckoned.
    int inner = from, innerEnd = end;
    Narrow(edges.data(), 4, cy, 0.5f, inner, innerEnd);
    for (int x = from; x < end; ++x) {
        if (x == inner && innerEnd > inner) {
            x = innerEnd - 1;
            continue;
        }
        // a thin line is covered by both its edges
        const float across = std::min(Cover(edges[0].At(x + 0.5f, cy)) + Cover(edges[2].At(x + 0.5f, cy)) - 1, 1.0f);
        const float along = std::min(Cover(edges[1].At(x + 0.5f, cy)) + Cover(edges[3].At(x + 0.5f, cy)) - 1, 1.0f);
        // Negative covers become zero before the multiplication, else two of them would make a
        // visible pixel.
        row[x - from] = Scaled(row[x - from], int(std::max(across, 0.0f) * std::max(along, 0.0f) * 256));
    }
}

}  // namespace

// The pixels start at zero, fully transparent, which Triangles needs for its sums. The counter is
// atomic because pictures may be made on several threads; it starts at 1, while a default Bitmap
// keeps 0.
Bitmap::Bitmap(int w, int h) : width(w), height(h), px(std::size_t(w) * h) {
    static std::atomic<std::uint64_t> last{0};
    serial = ++last;
}

// A single alpha below 255 clears a bit in `all`. The flag doesn't follow later changes to the
// pixels, so this has to run after they are written.
void Bitmap::FindOpaque() {
    Word all = 0xFF000000;
    for (Word w : px) all &= w;
    opaque = !px.empty() && all == 0xFF000000;
}

PixelArea Raster::Bounds(const QuadCorner* corners, std::size_t count) {
    if (!count) return {};
    // Coordinates that are not numbers leave these starts as they are, and 1e9 then fails the
    // check below.
    float x0 = 1e9f, y0 = 1e9f, x1 = -1e9f, y1 = -1e9f;
    for (std::size_t i = 0; i < count; ++i) {
        x0 = std::min(x0, corners[i].at.x), x1 = std::max(x1, corners[i].at.x);
        y0 = std::min(y0, corners[i].at.y), y1 = std::max(y1, corners[i].at.y);
    }
    // not a number, or far outside: nothing to see
    if (!(x1 - x0 < 1e6f) || !(y1 - y0 < 1e6f) || std::abs(x0) > 1e6f || std::abs(y0) > 1e6f) return {};
    // Leaves room for soft edges, which reach half a pixel outwards: a left corner at 10 starts at
    // column 9, one at 10.5 at column 10. Narrow drops columns that aren't touched.
    return {int(std::floor(x0 - 0.48f)), int(std::floor(y0 - 0.48f)), int(std::ceil(x1 + 0.48f)), int(std::ceil(y1 + 0.48f))};
}

void Raster::Quad(const PixelSurface& to, const PixelArea& clip, const Bitmap* picture, const std::array<QuadCorner, 4>& c, const PaintStyle& style,
                  bool soft) {
    const PixelArea area = Bounds(c.data(), 4).Within(clip).Within({0, 0, to.width, to.height});
    if (area.Empty()) return;
    // Zero for a parallelogram, where both diagonals share their middle. Only then do three
    // corners fix the texels and colours of the fourth.
    const Vec2 skew = c[0].at + c[2].at - c[1].at - c[3].at;
    if (std::abs(skew.x) + std::abs(skew.y) > 0.05f) {
        Triangles(to, clip, picture, {c.begin(), c.end()}, {0, 1, 2, 2, 3, 0}, style);
        return;
    }
    // One scratch row per thread, which only grows, saves an allocation for each quad. The
    // surface's width is enough, as the area is limited to it.
    thread_local std::vector<Word> rows;
    rows.resize(std::max<std::size_t>(rows.size(), to.width));
    Word* row = rows.data();

    const bool oneColour = c[0].colour == c[1].colour && c[1].colour == c[2].colour && c[2].colour == c[3].colour;
    if (oneColour && c[0].colour.a == 0) return;
    const Word tint = Premultiplied(c[0].colour);
    const Vec2 right = c[3].at - c[0].at, up = c[1].at - c[0].at;
    // Almost no area: there is nothing to see, and no linear function could be found from the
    // corners.
    if (std::abs(right.x * up.y - right.y * up.x) < 1e-4f) return;

    if (picture && oneColour && CopyUnscaled(to, area, *picture, c, tint, style, row)) return;

    const std::array<Vec2, 3> three{c[0].at, c[1].at, c[3].at};
    const Vec2 middle = (c[0].at + c[2].at) * 0.5f;
    std::array<Line, 4> edges;
    for (int i = 0; i < 4; ++i) edges[i] = DistanceFrom(c[i].at, c[(i + 1) % 4].at, middle);
    Line u, v;
    PixelArea region;
    if (picture) {
        // Half a texel is taken off because the sampler counts from the middles of pixels.
        // Unscaled, with texel 0 at x 100, the middle 100.5 gives exactly 0, the first pixel.
        u = Through(three, c[0].texel.x - 0.5f, c[1].texel.x - 0.5f, c[3].texel.x - 0.5f);
        v = Through(three, c[0].texel.y - 0.5f, c[1].texel.y - 0.5f, c[3].texel.y - 0.5f);
        auto [u0, u1] = std::minmax({c[0].texel.x, c[1].texel.x, c[2].texel.x, c[3].texel.x});
        auto [v0, v1] = std::minmax({c[0].texel.y, c[1].texel.y, c[2].texel.y, c[3].texel.y});
        // The region grows to whole pixels, but a rounding error must not add one: 32.004 ends at
        // 32, 32.5 at 33.
        region = PixelArea{int(std::floor(u0 + 0.01f)), int(std::floor(v0 + 0.01f)), int(std::ceil(u1 - 0.01f)), int(std::ceil(v1 - 0.01f))}.Within(
            {0, 0, picture->width, picture->height});
        if (region.Empty()) return;
    }
    const std::array<Line, 4> colours = ColourLines(three, c[0].colour, c[1].colour, c[3].colour);
    const Colour& far = c[2].colour;  // where the corners' colours aren't one plane, the quad is two triangles
    if (!oneColour) {
        const std::array<int, 4> sum{c[1].colour.r + c[3].colour.r - c[0].colour.r - far.r, c[1].colour.g + c[3].colour.g - c[0].colour.g - far.g,
                                     c[1].colour.b + c[3].colour.b - c[0].colour.b - far.b, c[1].colour.a + c[3].colour.a - c[0].colour.a - far.a};
        // The fourth colour should be the second plus the fourth corner less the first. If that
        // gives 150, a corner of 152 still passes as one plane, while 160 leads to two triangles.
        if (std::any_of(sum.begin(), sum.end(), [](int s) { return std::abs(s) > 3; })) {
            Triangles(to, clip, picture, {c.begin(), c.end()}, {0, 1, 2, 2, 3, 0}, style);
            return;
        }
    }
    // Steps of one column in fixed point. Every row starts anew from the exact function, so what
    // the steps lose doesn't add up from row to row.
    const Sampler::Place du = Sampler::PlaceOf(u.a), dv = Sampler::PlaceOf(v.a);
    for (int y = area.y0; y < area.y1; ++y) {
        const float cy = y + 0.5f;
        int from = area.x0, end = area.x1;
        // Soft edges also take pixels whose middles lie up to half a pixel outside; hard ones only
        // those with their middles inside.
        Narrow(edges.data(), 4, cy, soft ? -0.5f : 0.0f, from, end);
        const int count = end - from;
        if (count <= 0) continue;
        if (picture) {
            const Sampler sampler(*picture, region);
            Sampler::Place pu = Sampler::PlaceOf(u.At(from + 0.5f, cy)), pv = Sampler::PlaceOf(v.At(from + 0.5f, cy));
            for (int i = 0; i < count; ++i, pu += du, pv += dv) row[i] = sampler.At(pu, pv);
            if (oneColour) {
                if (tint != 0xFFFFFFFF) TintRow(row, count, tint);
            } else {
                for (int i = 0; i < count; ++i) row[i] = Times(row[i], MixedColour(colours, from + i + 0.5f, cy));
            }
        } else if (oneColour) {
            // Filled again for each row, since Finish may have changed it.
            std::fill(row, row + count, tint);
        } else {
            for (int i = 0; i < count; ++i) row[i] = MixedColour(colours, from + i + 0.5f, cy);
        }
        // Has to come before Finish, which blends the row onto the surface.
        if (soft) SoftenEnds(edges, cy, from, end, row);
        Finish(to.px + std::size_t(y) * to.width + from, row, from, count, y, style);
    }
}

void Raster::Triangles(const PixelSurface& to, const PixelArea& clip, const Bitmap* picture, const std::vector<QuadCorner>& corners,
                       const std::vector<int>& triangles, const PaintStyle& style) {
    PixelArea all;
    for (std::size_t t = 0; t + 2 < triangles.size(); t += 3) {
        // Checks every index with at(), so the second pass can go without.
        const QuadCorner three[3] = {corners.at(triangles[t]), corners.at(triangles[t + 1]), corners.at(triangles[t + 2])};
        all = all.With(Bounds(three, 3));
    }
    all = all.Within(clip).Within({0, 0, to.width, to.height});
    if (all.Empty()) return;
    // Neighbours share the pixels of their common edge: summed up first, they leave no seam.
    Bitmap layer(all.x1 - all.x0, all.y1 - all.y0);
    for (std::size_t t = 0; t + 2 < triangles.size(); t += 3) {
        const QuadCorner c[3] = {corners[triangles[t]], corners[triangles[t + 1]], corners[triangles[t + 2]]};
        const std::array<Vec2, 3> p{c[0].at, c[1].at, c[2].at};
        const Vec2 e1 = p[1] - p[0], e2 = p[2] - p[0];
        if (std::abs(e1.x * e2.y - e1.y * e2.x) < 1e-4f) continue;
        // Held within the layer's area, so that no write below leaves the layer.
        const PixelArea area = Bounds(c, 3).Within(all);
        const Vec2 middle = (p[0] + p[1] + p[2]) * (1 / 3.0f);
        std::array<Line, 3> edges;
        for (int i = 0; i < 3; ++i) edges[i] = DistanceFrom(p[i], p[(i + 1) % 3], middle);
        const bool oneColour = c[0].colour == c[1].colour && c[1].colour == c[2].colour;
        const Word tint = Premultiplied(c[0].colour);
        const std::array<Line, 4> colours = ColourLines(p, c[0].colour, c[1].colour, c[2].colour);
        const Line u = Through(p, c[0].texel.x - 0.5f, c[1].texel.x - 0.5f, c[2].texel.x - 0.5f);
        const Line v = Through(p, c[0].texel.y - 0.5f, c[1].texel.y - 0.5f, c[2].texel.y - 0.5f);
        for (int y = area.y0; y < area.y1; ++y) {
            const float cy = y + 0.5f;
            int from = area.x0, end = area.x1;
            // On a common edge both triangles reach over it by half a pixel. With the edge 0.2
            // from a pixel's middle, one covers 0.7 and the other 0.3, which makes one in the sum.
            Narrow(edges.data(), 3, cy, -0.5f, from, end);
            int inner = from, innerEnd = end;
            Narrow(edges.data(), 3, cy, 0.5f, inner, innerEnd);
            // Moved back by the layer's left edge, so that columns of the surface can be used as
            // indices.
            Word* row = layer.px.data() + std::size_t(y - all.y0) * layer.width - all.x0;
            for (int x = from; x < end; ++x) {
                Word w = oneColour ? tint : MixedColour(colours, x + 0.5f, cy);
                if (picture) {
                    const Sampler sampler(*picture, {0, 0, picture->width, picture->height});
                    w = Times(sampler.At(Sampler::PlaceOf(u.At(x + 0.5f, cy)), Sampler::PlaceOf(v.At(x + 0.5f, cy))), w);
                }
                if (x < inner || x >= innerEnd) {
                    float cover = 1;
                    // The nearest edge decides, so only pixels outside the inner run need this.
                    for (const Line& e : edges) cover = std::min(cover, Cover(e.At(x + 0.5f, cy)));
                    w = Scaled(w, int(cover * 256));
                }
                // Triangles that overlap add up as well, up to 255; the sum suits those that
                // merely meet.
                row[x] = Sum(row[x], w);
            }
        }
    }
    std::vector<Word> line(layer.width);
    // The colours are in the layer already, hence the white tint. The style is applied once, to
    // the sum, so it shows no seams either.
    Copy(to, all, layer, -all.x0, -all.y0, false, 0xFFFFFFFF, style, line.data());
}

}  // namespace Vandrel
