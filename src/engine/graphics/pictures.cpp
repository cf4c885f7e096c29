#include "graphics/pictures.h"

#include <SDL.h>
#include <SDL_image.h>

#include <chrono>

#include "engine/graphics.h"
#include "engine/log.h"
#include "engine/sprite_index.h"
#include "graphics/resample.h"

namespace Vandrel {
namespace {

using Seconds = double;
Seconds Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

constexpr Seconds KeepPages = 2, KeepFitted = 20;
constexpr std::size_t MostFitted = 48u << 20;  // above this, what isn't on screen goes at once

struct Kept {
    std::shared_ptr<const Bitmap> bitmap;
    Seconds used = 0;
};

struct FitKey {
    std::string name;
    PictureFit fit;
    int width, height, scale;  // scale in 1/4096, where it matters
    auto operator<=>(const FitKey&) const = default;
};

struct Store {
    SpriteIndex index;
    std::unordered_map<std::string, PictureStore::Facts> facts;
    std::map<int, Kept> pages;
    std::map<std::string, std::shared_ptr<const Bitmap>> made;  // at run time
    std::map<FitKey, Kept> fitted;
    std::set<std::string> missing;
    std::size_t bytes = 0;
    int lastMade = 0;

    static Store& The() {
        static Store store;
        return store;
    }

    std::shared_ptr<const Bitmap> Page(int number);
};

std::shared_ptr<const Bitmap> ToBitmap(SDL_Surface* loaded, const std::string& what, bool premultiplied) {
    if (!loaded) throw std::runtime_error(what + ": " + IMG_GetError());
    SDL_Surface* surface = SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_ARGB8888, 0);
    SDL_FreeSurface(loaded);
    if (!surface) throw std::runtime_error(what + ": " + SDL_GetError());
    auto bitmap = std::make_shared<Bitmap>(surface->w, surface->h);
    for (int y = 0; y < surface->h; ++y) {
        const auto* from = reinterpret_cast<const std::uint32_t*>(static_cast<const std::uint8_t*>(surface->pixels) + std::ptrdiff_t(y) * surface->pitch);
        std::uint32_t* to = &bitmap->px[std::size_t(y) * surface->w];
        for (int x = 0; x < surface->w; ++x) {
            const std::uint32_t p = from[x], a = p >> 24;
            const auto times = [a](std::uint32_t c) { return (c * a + 127) / 255; };
            to[x] = a == 255 || premultiplied ? p : a << 24 | times(p >> 16 & 255) << 16 | times(p >> 8 & 255) << 8 | times(p & 255);
        }
    }
    SDL_FreeSurface(surface);
    bitmap->FindOpaque();
    return bitmap;
}

std::shared_ptr<const Bitmap> Store::Page(int number) {
    Kept& kept = pages[number];
    kept.used = Now();
    if (!kept.bitmap) {
        const std::string& path = index.Pages().at(std::size_t(number)).file;
        kept.bitmap = ToBitmap(IMG_Load(path.c_str()), path, true);
    }
    return kept.bitmap;
}

// The level that fits to the pixel, or one with enough more to be reduced without getting soft.
const SpriteLevel& BestLevel(const SpriteRecord& record, float pixelsPerUnit) {
    const SpriteLevel* best = &record.levels.front();
    for (const SpriteLevel& level : record.levels) {
        if (std::abs(level.scale / pixelsPerUnit - 1) < 0.004f) return level;
        if (level.scale >= 1.5f * pixelsPerUnit) best = &level;
    }
    return *best;
}

}  // namespace

std::shared_ptr<const Bitmap> PictureStore::DecodeBytes(const std::string& bytes) {
    return ToBitmap(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1), "a picture of " + std::to_string(bytes.size()) + " bytes", false);
}

void PictureStore::SetFolder(const std::string& baked) {
    DropAll();
    Store& store = Store::The();
    store.missing.clear();
    std::erase_if(store.facts, [&](const auto& one) { return !store.made.count(one.first); });
    store.index = SpriteIndex::Load(baked);
}

const PictureStore::Facts* PictureStore::Find(const std::string& name) {
    Store& store = Store::The();
    const auto known = store.facts.find(name);
    if (known != store.facts.end()) return &known->second;
    if (store.missing.count(name)) return nullptr;
    if (const Maybe<int> number = store.index.Find(name)) {
        const SpriteRecord& record = store.index.At(*number);
        return &(store.facts[name] = {record.size, record.borders, record.sliced, record.bleed, *number});
    }
    store.missing.insert(name);
    Log(Severity::Error, "no sprite '" + name + "'");
    return nullptr;
}

std::shared_ptr<const Bitmap> PictureStore::Fitted(const std::string& name, PictureFit fit, int width, int height, float scale) {
    Store& store = Store::The();
    const Facts* facts = Find(name);
    if (!facts || width <= 0 || height <= 0 || std::int64_t(width) * height > 64 << 20) return nullptr;
    const FitKey key{name, fit, width, height, fit == PictureFit::Stretched ? 0 : int(std::lround(scale * 4096))};
    Kept& kept = store.fitted[key];
    kept.used = Now();
    if (kept.bitmap) return kept.bitmap;
    std::shared_ptr<const Bitmap> page;
    SpriteLevel part;
    if (facts->number < 0) {
        page = store.made.at(name);
        part = {0, 0, 0, page->width, page->height, 1};
    } else {
        const SpriteRecord& record = store.index.At(facts->number);
        part = BestLevel(record, fit == PictureFit::Stretched ? std::max(width / record.size.x, height / record.size.y) : scale);
        page = store.Page(part.page);
    }
    const auto plan = [&](int from, float start, float end, int to) {
        if (fit == PictureFit::Stretched) return AxisPlan::Stretched(float(from), to);
        return AxisPlan::Sliced(float(from), start * part.scale, end * part.scale, scale / part.scale, to, fit == PictureFit::Tiled);
    };
    kept.bitmap = std::make_shared<Bitmap>(Resample(*page, part.x, part.y, plan(part.width, facts->borders.left, facts->borders.right, width),
                                                    plan(part.height, facts->borders.top, facts->borders.bottom, height)));
    return kept.bitmap;
}

std::string PictureStore::Add(std::shared_ptr<const Bitmap> picture) {
    Store& store = Store::The();
    const std::string name = "made/" + std::to_string(++store.lastMade);
    store.facts[name] = {{float(picture->width), float(picture->height)}, {}, false, {}, -1};
    store.made[name] = std::move(picture);
    return name;
}
void PictureStore::Forget(const std::string& name) {
    Store& store = Store::The();
    if (!store.made.erase(name)) return;
    store.facts.erase(name);
    std::erase_if(store.fitted, [&](const auto& one) { return one.first.name == name; });
}

void PictureStore::Tidy() {
    Store& store = Store::The();
    const Seconds now = Now();
    std::size_t bytes = 0;
    for (const auto& [key, kept] : store.fitted) bytes += kept.bitmap ? kept.bitmap->Bytes() : 0;
    const Seconds keep = bytes > MostFitted ? 0.2 : KeepFitted;
    std::erase_if(store.fitted, [&](const auto& one) { return now - one.second.used > keep; });
    std::erase_if(store.pages, [&](const auto& one) { return now - one.second.used > KeepPages; });
    for (const auto& [path, kept] : store.pages) bytes += kept.bitmap ? kept.bitmap->Bytes() : 0;
    for (const auto& [name, bitmap] : store.made) bytes += bitmap->Bytes();
    store.bytes = bytes;
}
void PictureStore::DropAll() {
    Store& store = Store::The();
    store.fitted.clear();
    store.pages.clear();
}
std::size_t PictureStore::Bytes() { return Store::The().bytes; }

Observable<Sprite> Pictures::Decode(const std::string& pngOrJpeg) {
    return OnWorker([pngOrJpeg] { return PictureStore::DecodeBytes(pngOrJpeg); }).Select([](const std::shared_ptr<const Bitmap>& picture) {
        return Sprite{PictureStore::Add(picture)};
    });
}
void Pictures::Forget(const Sprite& sprite) { PictureStore::Forget(sprite.name); }
Vec2 Pictures::Size(const Sprite& sprite) {
    const PictureStore::Facts* facts = sprite ? PictureStore::Find(sprite.name) : nullptr;
    return facts ? facts->size - Vec2{facts->bleed.left + facts->bleed.right, facts->bleed.bottom + facts->bleed.top} : Vec2();
}

}  // namespace Vandrel
