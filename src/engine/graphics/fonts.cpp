#include "graphics/fonts.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H
#include <hb-ot.h>
#include <hb.h>

#include "engine/log.h"
#include "graphics/resample.h"

namespace Vandrel {
namespace {

// As measured on the finished pictures, in sizes of the text.
constexpr float RingWidth = 0.085f, RingDrop = 0.055f;
constexpr int AtlasWidth = 1024, AtlasLimit = 1024, AtlasStep = 64;  // it grows by so many rows

// With room for all that it mostly holds, so that growing seldom copies it.
Bitmap EmptyAtlas() {
    Bitmap atlas(AtlasWidth, 0);
    atlas.px.reserve(std::size_t(AtlasWidth) * (AtlasLimit + 1024));
    return atlas;
}

struct Font {
    FT_Face face = nullptr;
    hb_font_t* shaper = nullptr;
    float unitsPerSize = 1000;
    bool bitmaps = false;  // emoji of one size
};

struct Key {
    int font;
    std::uint32_t glyph;
    int size, weight, phase;  // size in quarter pixels, weight in thousandths
    bool ring;
    bool operator==(const Key&) const = default;
};
struct KeyHash {
    std::size_t operator()(const Key& k) const {
        std::size_t h = k.glyph;
        for (int part : {k.font, k.size, k.weight, k.phase, int(k.ring)}) h = h * 1000003 + std::size_t(part);
        return h;
    }
};

struct KeptGlyph {
    AtlasGlyph drawn;
    int used = 0;  // the frame that showed it last
};

struct Cover {  // one byte a pixel, placed from the pen
    int left = 0, top = 0, width = 0, height = 0;
    std::vector<std::uint8_t> px;
    std::uint8_t At(int x, int y) const {
        x -= left, y -= top;
        return x < 0 || y < 0 || x >= width || y >= height ? 0 : px[std::size_t(y) * width + x];
    }
};

class FontStore {
public:
    static FontStore& The() {
        static FontStore& store = *new FontStore;
        return store;
    }

    std::vector<Font> fonts;
    std::unordered_map<Key, KeptGlyph, KeyHash> glyphs;
    Bitmap faces = EmptyAtlas(), rings = EmptyAtlas();
    int frame = 0;

    int FontFor(std::uint32_t letter) const {
        for (std::size_t i = 0; i < fonts.size(); ++i)
            if (FT_Get_Char_Index(fonts[i].face, letter)) return int(i);
        return 0;
    }

    // A full atlas is made anew with the letters that were seen last, as many as fill half of it. Large windows have large
    // letters: it has room for twice what they show.
    void Trim() {
        const int last = frame++;
        if (_y + _rowHeight < _full) return;
        std::vector<KeptGlyph*> all;
        for (auto& [key, one] : glyphs) all.push_back(&one);
        std::sort(all.begin(), all.end(), [](const KeptGlyph* a, const KeptGlyph* b) { return a->used > b->used; });
        const Bitmap oldFaces = std::exchange(faces, EmptyAtlas());
        const Bitmap oldRings = std::exchange(rings, EmptyAtlas());
        _x = _y = _rowHeight = 0;
        int half = AtlasLimit / 2;
        for (KeptGlyph* one : all) {
            AtlasGlyph& glyph = one->drawn;
            if (one->used < last && _y + _rowHeight >= half) {
                one->used = -1;
                continue;
            }
            if (!glyph.width) continue;
            const auto [x, y] = Place(glyph.width, glyph.height);
            for (int row = 0; row < glyph.height; ++row) {
                const std::size_t from = std::size_t(glyph.y + row) * AtlasWidth + glyph.x, to = std::size_t(y + row) * AtlasWidth + x;
                std::copy_n(&oldFaces.px[from], glyph.width, &faces.px[to]);
                std::copy_n(&oldRings.px[from], glyph.width, &rings.px[to]);
            }
            glyph.x = x, glyph.y = y;
            if (one->used == last) half = std::max(half, _y + _rowHeight);
        }
        std::erase_if(glyphs, [](const auto& one) { return one.second.used < 0; });
        _full = 2 * half;
    }

    // A free place; the atlas grows downwards, so that what lies in it keeps its place.
    std::pair<int, int> Place(int width, int height) {
        if (_x + width + 1 > AtlasWidth) _x = 0, _y += _rowHeight + 1, _rowHeight = 0;
        const std::pair<int, int> at{_x, _y};
        _x += width + 1, _rowHeight = std::max(_rowHeight, height);
        if (const int rows = _y + height + 1; rows > faces.height) {
            for (Bitmap* b : {&faces, &rings}) {
                b->height = (rows + AtlasStep - 1) / AtlasStep * AtlasStep;
                b->px.resize(std::size_t(AtlasWidth) * b->height);
            }
        }
        return at;
    }

    // Grown by a line along its outline, once for each shift: that line takes longer to find than to draw.
    std::vector<Cover> Outline(const Font& font, std::uint32_t glyph, float size, float grow, const std::vector<Vec2>& shifts) const {
        FT_Set_Char_Size(font.face, 0, FT_F26Dot6(std::lround(size * 64)), 72, 72);
        if (FT_Load_Glyph(font.face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return std::vector<Cover>(shifts.size());
        std::vector<Cover> letters = Drawn(font, shifts, 0);
        if (grow * size < 0.02f || !letters[0].width) return letters;
        std::vector<Cover> grown = Drawn(font, shifts, grow * size);
        // the stroke runs along the outline on both sides: with the letter itself it is the grown letter
        for (std::size_t i = 0; i < grown.size(); ++i) {
            Cover& both = grown[i];
            for (int y = 0; y < both.height; ++y)
                for (int x = 0; x < both.width; ++x) {
                    std::uint8_t& p = both.px[std::size_t(y) * both.width + x];
                    const int letter = letters[i].At(x + both.left, y + both.top);
                    p = std::uint8_t(p + letter - (p * letter + 127) / 255);
                }
        }
        return grown;
    }

private:
    int _x = 0, _y = 0, _rowHeight = 0;
    int _full = AtlasLimit;  // rows; from there on it is made anew
    FT_Library _library = nullptr;
    FT_Stroker _stroker = nullptr;

    FontStore() {
        FT_Init_FreeType(&_library);
        FT_Stroker_New(_library, &_stroker);
        const std::string folder = "/usr/share/fonts/truetype/";
        Add(folder + "quicksand/Quicksand-Bold.ttf", true);
        Add(folder + "noto/NotoColorEmoji.ttf", true);
        Add(folder + "dejavu/DejaVuSans-Bold.ttf", false);  // for the rest of the world's letters, where they are there
        Add(folder + "droid/DroidSansFallbackFull.ttf", false);
        if (fonts.empty()) throw std::runtime_error("no font found; script/bootstrap installs them");
    }

    void Add(const std::string& path, bool needed) {
        Font font;
        if (FT_New_Face(_library, path.c_str(), 0, &font.face)) {
            if (needed) Log(Severity::Error, "font missing: " + path + "; script/bootstrap installs it");
            return;
        }
        font.bitmaps = !FT_IS_SCALABLE(font.face) && font.face->num_fixed_sizes > 0;
        if (font.bitmaps) FT_Select_Size(font.face, 0);
        hb_blob_t* blob = hb_blob_create_from_file(path.c_str());
        hb_face_t* face = hb_face_create(blob, 0);
        font.shaper = hb_font_create(face);
        font.unitsPerSize = float(hb_face_get_upem(face));
        hb_face_destroy(face);
        hb_blob_destroy(blob);
        fonts.push_back(font);
    }

    // The loaded glyph, or with a width the line along its outline.
    std::vector<Cover> Drawn(const Font& font, const std::vector<Vec2>& shifts, float strokeRadius) const {
        std::vector<Cover> covers(shifts.size());
        FT_Glyph glyph;
        if (FT_Get_Glyph(font.face->glyph, &glyph)) return covers;
        if (strokeRadius > 0) {
            FT_Stroker_Set(_stroker, FT_Fixed(std::lround(strokeRadius * 64)), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
            FT_Glyph_Stroke(&glyph, _stroker, 1);
        }
        for (std::size_t i = 0; i < shifts.size(); ++i) {
            FT_Vector origin{FT_Pos(std::lround(shifts[i].x * 64)), FT_Pos(std::lround(shifts[i].y * 64))};
            FT_Glyph picture = glyph;
            if (FT_Glyph_To_Bitmap(&picture, FT_RENDER_MODE_NORMAL, &origin, 0)) continue;
            const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(picture);
            const FT_Bitmap& b = drawn->bitmap;
            covers[i] = {drawn->left, -drawn->top, int(b.width), int(b.rows), std::vector<std::uint8_t>(std::size_t(b.width) * b.rows)};
            for (unsigned y = 0; y < b.rows; ++y)
                std::copy_n(b.buffer + std::ptrdiff_t(y) * b.pitch, b.width, covers[i].px.begin() + std::size_t(y) * b.width);
            FT_Done_Glyph(picture);
        }
        FT_Done_Glyph(glyph);
        return covers;
    }
};

std::uint32_t NextLetter(const std::string& text, std::size_t& at) {
    const auto byte = [&](std::size_t i) { return i < text.size() ? std::uint32_t(std::uint8_t(text[i])) : 0u; };
    const std::uint32_t first = byte(at);
    const int more = first < 0x80 ? 0 : first >> 5 == 6 ? 1 : first >> 4 == 14 ? 2 : first >> 3 == 30 ? 3 : 0;
    std::uint32_t letter = more == 0 ? first : first & (0x3F >> more);
    for (int i = 1; i <= more; ++i) letter = letter << 6 | (byte(at + i) & 0x3F);
    at = std::min(at + 1 + more, text.size());
    return letter;
}

// Joins what stands beside it into one sign: keeps the font of the letter before.
bool Joins(std::uint32_t letter) {
    return letter == 0x200D || (letter >= 0xFE00 && letter <= 0xFE0F) || (letter >= 0x1F3FB && letter <= 0x1F3FF) ||
           (letter >= 0x300 && letter <= 0x36F);
}

void ShapeRun(const std::string& text, std::size_t from, std::size_t to, int index, std::vector<ShapedGlyph>& out) {
    const Font& font = FontStore::The().fonts[index];
    hb_buffer_t* buffer = hb_buffer_create();
    hb_buffer_add_utf8(buffer, text.data(), int(text.size()), unsigned(from), int(to - from));
    hb_buffer_guess_segment_properties(buffer);
    // one quad a letter: letters aren't joined
    const hb_feature_t apart{HB_TAG('l', 'i', 'g', 'a'), font.bitmaps ? 1u : 0u, 0, unsigned(-1)};
    hb_shape(font.shaper, buffer, &apart, 1);
    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    for (unsigned i = 0; i < count; ++i) {
        const float unit = 1 / font.unitsPerSize;
        out.push_back(
            {index, infos[i].codepoint, places[i].x_advance * unit, {places[i].x_offset * unit, places[i].y_offset * unit}, int(infos[i].cluster)});
    }
    hb_buffer_destroy(buffer);
}

}  // namespace

std::vector<ShapedGlyph> Fonts::Shape(const std::string& text) {
    std::vector<ShapedGlyph> all;
    std::size_t at = 0, runStart = 0;
    int font = -1;
    while (at < text.size()) {
        const std::size_t start = at;
        const std::uint32_t letter = NextLetter(text, at);
        // Emoji have very broad spaces.
        if (font >= 0 && (Joins(letter) || (letter == ' ' && !FontStore::The().fonts[std::size_t(font)].bitmaps))) continue;
        const int now = FontStore::The().FontFor(letter);
        if (font >= 0 && now != font) {
            ShapeRun(text, runStart, start, font, all);
            runStart = start;
        }
        font = now;
    }
    if (font >= 0) ShapeRun(text, runStart, text.size(), font, all);
    return all;
}

const AtlasGlyph& Fonts::Drawn(const ShapedGlyph& glyph, float pixelSize, const Lettering& how, int phase) {
    FontStore& store = FontStore::The();
    const Font& font = store.fonts[glyph.font];
    const Key key{glyph.font,
                  glyph.glyph,
                  int(std::lround(pixelSize * 4)),
                  font.bitmaps ? 0 : int(std::lround(how.weight * 1000)),
                  font.bitmaps ? 0 : phase,
                  !font.bitmaps && how.ring};
    auto [found, isNew] = store.glyphs.try_emplace(key);
    found->second.used = store.frame;
    AtlasGlyph& drawn = found->second.drawn;
    if (!isNew) return drawn;
    const float size = std::clamp(key.size / 4.0f, 1.0f, 600.0f);

    if (font.bitmaps) {
        if (FT_Load_Glyph(font.face, glyph.glyph, FT_LOAD_COLOR)) return drawn;
        const FT_Bitmap& b = font.face->glyph->bitmap;
        if (b.pixel_mode != FT_PIXEL_MODE_BGRA || !b.width) return drawn;
        Bitmap whole(int(b.width), int(b.rows));
        for (unsigned y = 0; y < b.rows; ++y) std::memcpy(&whole.px[std::size_t(y) * b.width], b.buffer + std::ptrdiff_t(y) * b.pitch, b.width * 4);
        const float scale = size / font.face->size->metrics.y_ppem;
        const Bitmap small = Resample(whole, 0, 0, AxisPlan::Stretched(float(b.width), std::max(1, int(std::lround(b.width * scale)))),
                                      AxisPlan::Stretched(float(b.rows), std::max(1, int(std::lround(b.rows * scale)))));
        drawn = {0,
                 0,
                 small.width,
                 small.height,
                 int(std::lround(font.face->glyph->bitmap_left * scale)),
                 int(std::lround(-font.face->glyph->bitmap_top * scale)),
                 true};
        std::tie(drawn.x, drawn.y) = store.Place(drawn.width, drawn.height);
        for (int y = 0; y < small.height; ++y)
            std::copy_n(&small.px[std::size_t(y) * small.width], small.width, &store.faces.px[std::size_t(drawn.y + y) * AtlasWidth + drawn.x]);
        return drawn;
    }

    const Vec2 shift{phase / 4.0f, 0};
    const Cover face = std::move(store.Outline(font, glyph.glyph, size, how.weight / 2, {shift})[0]);
    if (!face.width) return drawn;
    Cover ring, low;
    int left = face.left, top = face.top, right = left + face.width, bottom = top + face.height;
    if (how.ring) {
        std::vector<Cover> both = store.Outline(font, glyph.glyph, size, RingWidth, {shift, shift - Vec2{0, RingDrop * size}});
        ring = std::move(both[0]), low = std::move(both[1]);
        left = std::min(ring.left, low.left), top = ring.top;
        right = std::max(ring.left + ring.width, low.left + low.width), bottom = low.top + low.height;
    }
    drawn = {0, 0, right - left, bottom - top, left, top, false};
    std::tie(drawn.x, drawn.y) = store.Place(drawn.width, drawn.height);
    for (int y = 0; y < drawn.height; ++y)
        for (int x = 0; x < drawn.width; ++x) {
            const std::size_t at = std::size_t(drawn.y + y) * AtlasWidth + drawn.x + x;
            store.faces.px[at] = face.At(left + x, top + y) * 0x01010101u;
            if (how.ring) store.rings.px[at] = std::max(ring.At(left + x, top + y), low.At(left + x, top + y)) * 0x01010101u;
        }
    return drawn;
}

const Bitmap& Fonts::Faces() { return FontStore::The().faces; }
const Bitmap& Fonts::Rings() { return FontStore::The().rings; }
std::size_t Fonts::Bytes() { return FontStore::The().faces.Bytes() * 2; }
void Fonts::TrimAtlas() { FontStore::The().Trim(); }

}  // namespace Vandrel
