/*
 * Collects a frame's quads as items, paints them, and finds what changed between two frames. Close
 * seals an item with its bounds and a hash of its looks; owner and hash together then tell
 * KeepLayers which costly items can be kept as one bitmap, and Differences which areas need new
 * paint. Items point into the shared vectors by index, so these are filled and cleared together.
 */
#include "graphics/picture_list.h"

namespace Vandrel {
namespace {

// Eight bytes a round; a shorter rest is filled up with zeros, so 12 bytes take two rounds and
// nothing past the end is read.
std::uint64_t Mix(std::uint64_t mark, const void* data, std::size_t bytes) {
    const auto* at = static_cast<const std::uint8_t*>(data);
    while (bytes > 0) {
        std::uint64_t word = 0;
        const std::size_t n = std::min<std::size_t>(bytes, 8);
        std::memcpy(&word, at, n);
        mark = (mark ^ word) * 0x9E3779B97F4A7C15u;
        mark ^= mark >> 29;
        at += n, bytes -= n;
    }
    return mark;
}
template <class T>
std::uint64_t Mix(std::uint64_t mark, const T& value) {
    return Mix(mark, &value, sizeof(T));
}

constexpr std::size_t ManyQuads = 16;

// Joins areas if the one around both has at most a tenth more pixels than the two together: two of
// 10 x 10 with a gap of 2 between them make 220, just the limit, with a gap of 3 they stay apart.
void AddArea(std::vector<PixelArea>& areas, PixelArea area) {
    if (area.Empty()) return;
    constexpr std::size_t Most = 6;
    for (std::size_t i = 0; i < areas.size();) {
        const PixelArea both = areas[i].With(area);
        if (both.Count() <= (areas[i].Count() + area.Count()) * 11 / 10) {
            area = both;  // which may now reach others
            areas.erase(areas.begin() + std::ptrdiff_t(i));
            // The grown area may reach those already passed, so the search starts over.
            i = 0;
        } else {
            ++i;
        }
    }
    areas.push_back(area);
    if (areas.size() <= Most) return;
    // the two that waste least become one
    std::size_t a = 0, b = 1;
    long least = -1;
    for (std::size_t i = 0; i < areas.size(); ++i)
        for (std::size_t k = i + 1; k < areas.size(); ++k) {
            const long waste = areas[i].With(areas[k]).Count() - areas[i].Count() - areas[k].Count();
            if (least < 0 || waste < least) least = std::max(0l, waste), a = i, b = k;
        }
    const PixelArea both = areas[a].With(areas[b]);
    // b is above a, so it goes first, or a's removal would shift it. Five of seven remain, so the
    // call below ends with at most six.
    areas.erase(areas.begin() + std::ptrdiff_t(b));
    areas.erase(areas.begin() + std::ptrdiff_t(a));
    AddArea(areas, both);
}

}  // namespace

void PictureList::Clear() {
    items.clear();
    quads.clear();
    rounds.clear();
    cuts.clear();
    mixes.clear();
}

// The item's quads must be the last in the list. One without quads or outside its clip isn't taken
// in; otherwise it is moved away and the caller's is spent.
void PictureList::Close(Item& item) {
    item.count = quads.size() - item.first;
    if (!item.count) return;
    item.bounds = Raster::Bounds(quads[item.first].data(), item.count * 4).Within(item.clip);
    if (item.bounds.Empty()) {
        quads.resize(item.first);
        return;
    }
    std::uint64_t mark = Mix(0, quads[item.first].data(), item.count * sizeof(quads[0]));
    mark = Mix(mark, item.picture ? item.picture->serial : 0);
    mark = Mix(mark, std::array<int, 4>{item.bounds.x0, item.bounds.y0, item.bounds.x1, item.bounds.y1});
    mark = Mix(mark, std::array<int, 2>{item.grey, item.flash});
    if (item.round >= 0) mark = Mix(mark, rounds[item.round]);
    if (item.cut >= 0) mark = Mix(mark, cuts[item.cut].planes), mark = Mix(mark, int(cuts[item.cut].any));
    if (item.mix >= 0) mark = Mix(mark, mixes[item.mix]);
    if (!item.triangles.empty()) mark = Mix(mark, item.triangles.data(), item.triangles.size() * sizeof(int));
    item.mark = mark;
    if (item.count == 1 && item.triangles.empty() && item.picture && item.picture->opaque && item.round < 0 && item.cut < 0) {
        // straight, plain and without a soft edge inside the screen
        const auto& q = quads[item.first];
        // Rounded inwards, as only pixels covered in full hide what is beneath: 0.5 to 100.5 gives
        // 1 to 100.
        const PixelArea whole{int(std::ceil(q[1].at.x)), int(std::ceil(q[1].at.y)), int(std::floor(q[3].at.x)), int(std::floor(q[3].at.y))};
        item.covers = q[0].at.x == q[1].at.x && q[0].at.y == q[3].at.y && q[0].colour.a == 255 && whole.Holds(item.bounds);
    }
    if (item.count >= ManyQuads) {
        long painted = 0;
        // 16 quads of 50 x 50 in bounds of 100 x 100 paint 40000 pixels, more than twice 10000, so
        // the item is deep.
        for (std::size_t q = item.first; q < quads.size(); ++q) painted += Raster::Bounds(quads[q].data(), 4).Within(item.clip).Count();
        item.deep = painted > 2 * item.bounds.Count();
    }
    items.push_back(std::move(item));
}

void PictureList::KeepLayers(const PictureList& last) {
    for (Item& item : items) {
        if (!item.deep) continue;
        const auto before =
            std::find_if(last.items.begin(), last.items.end(), [&](const Item& o) { return o.owner == item.owner && o.mark == item.mark; });
        if (before == last.items.end()) continue;
        item.layer = before->layer;
        if (item.layer) continue;
        // Reaches from the screen's corner, so that positions are the same in both: bounds from
        // 300, 200 to 500, 260 need 500 x 260 pixels.
        const auto layer = std::make_shared<Bitmap>(item.bounds.x1, item.bounds.y1);
        Paint({layer->px.data(), layer->width, layer->height}, item, item.bounds);
        item.layer = layer;
    }
}

void PictureList::Paint(const PixelSurface& to, const PixelArea& area, std::uint32_t ground) const {
    // From the top down to the first item that hides all beneath it in this area; lower ones are
    // skipped.
    std::size_t from = items.size();
    while (from > 0 && !(items[from - 1].covers && items[from - 1].bounds.Holds(area))) --from;
    if (from == 0) {
        for (int y = area.y0; y < area.y1; ++y) std::fill_n(to.px + std::size_t(y) * to.width + area.x0, area.x1 - area.x0, ground);
    } else {
        --from;
    }
    for (std::size_t i = from; i < items.size(); ++i) {
        const Item& item = items[i];
        const PixelArea part = item.bounds.Within(area);
        if (!part.Empty()) Paint(to, item, part);
    }
}

void PictureList::Paint(const PixelSurface& to, const Item& item, const PixelArea& part) const {
    if (item.layer) {
        const float right = float(item.layer->width), low = float(item.layer->height);
        const auto corner = [](float x, float y) { return QuadCorner{{x, y}, {x, y}, {}}; };
        // Grey, flash, rounding and cut are in the layer already, so the style is empty here.
        return Raster::Quad(to, part, item.layer.get(), {corner(0, low), corner(0, 0), corner(right, 0), corner(right, low)}, {});
    }
    // Pointers into the vectors are made only now, since adding to a list can move what they point
    // to.
    const PaintStyle style{item.grey, item.flash, item.mix < 0 ? nullptr : &mixes[item.mix], item.round < 0 ? nullptr : &rounds[item.round],
                           item.cut < 0 ? nullptr : &cuts[item.cut]};
    if (!item.triangles.empty()) {
        // Corners count from the item's first quad: 5 is corner 1 of its second.
        const QuadCorner* first = quads[item.first].data();
        return Raster::Triangles(to, part, item.picture, {first, first + item.count * 4}, item.triangles, style);
    }
    for (std::size_t q = item.first; q < item.first + item.count; ++q) Raster::Quad(to, part, item.picture, quads[q], style, item.soft);
}

std::vector<PixelArea> PictureList::Differences(const PictureList& other) const {
    std::vector<PixelArea> areas;
    std::unordered_map<const void*, int> here, there;
    const auto same = [](const Item& a, const Item& b) { return a.owner == b.owner && a.mark == b.mark; };
    std::size_t i = 0, j = 0;
    while (i < items.size() && j < other.items.size() && same(items[i], other.items[j])) ++i, ++j;
    if (i == items.size() && j == other.items.size()) return areas;
    // Owners after the equal beginning: they tell an item that is gone from one that comes later.
    for (std::size_t k = i; k < items.size(); ++k) ++here[items[k].owner];
    for (std::size_t k = j; k < other.items.size(); ++k) ++there[other.items[k].owner];
    // Whatever isn't matched in order is painted anew: so also both of two that changed places, or one of them.
    while (i < items.size() || j < other.items.size()) {
        // With A B C against A X B C, X has no owner here, so its bounds alone are added and B
        // meets B again. One owner with two marks reaches the last case, which adds both places.
        if (i < items.size() && j < other.items.size() && same(items[i], other.items[j])) {
            ++i, ++j;
        } else if (i < items.size() && (j == other.items.size() || !there.count(items[i].owner))) {
            AddArea(areas, items[i++].bounds);
        } else if (j < other.items.size() && (i == items.size() || !here.count(other.items[j].owner))) {
            AddArea(areas, other.items[j++].bounds);
        } else {
            AddArea(areas, items[i++].bounds);
            AddArea(areas, other.items[j++].bounds);
        }
    }
    return areas;
}

}  // namespace Vandrel
