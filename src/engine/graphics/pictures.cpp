#include "graphics/pictures.h"

#include <SDL.h>
#include <SDL_image.h>

#include <chrono>

#include "engine/graphics.h"
#include "engine/log.h"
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
    std::string folder = "baked";
    std::map<std::string, PictureStore::Facts> facts;
    std::map<std::string, Kept> pages;
    std::map<std::string, std::shared_ptr<const Bitmap>> made;  // at run time
    std::map<FitKey, Kept> fitted;
    std::set<std::string> missing;
    std::size_t bytes = 0;
    int lastMade = 0;

    static Store& The() {
        static Store store;
        return store;
    }

    std::shared_ptr<const Bitmap> Page(const std::string& path) {
        Kept& kept = pages[path];
        kept.used = Now();
        if (!kept.bitmap) kept.bitmap = PictureStore::DecodeFile(path);
        return kept.bitmap;
    }
};

std::shared_ptr<const Bitmap> ToBitmap(SDL_Surface* loaded, const std::string& what) {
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
            to[x] = a == 255 ? p : a << 24 | times(p >> 16 & 255) << 16 | times(p >> 8 & 255) << 8 | times(p & 255);
        }
    }
    SDL_FreeSurface(surface);
    bitmap->FindOpaque();
    return bitmap;
}

}  // namespace

std::shared_ptr<const Bitmap> PictureStore::DecodeFile(const std::string& path) { return ToBitmap(IMG_Load(path.c_str()), path); }
std::shared_ptr<const Bitmap> PictureStore::DecodeBytes(const std::string& bytes) {
    return ToBitmap(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1), "a picture of " + std::to_string(bytes.size()) + " bytes");
}

void PictureStore::SetFolder(const std::string& baked) { Store::The().folder = baked; }

const PictureStore::Facts* PictureStore::Find(const std::string& name) {
    Store& store = Store::The();
    const auto known = store.facts.find(name);
    if (known != store.facts.end()) return &known->second;
    if (store.missing.count(name)) return nullptr;
    const std::string path = store.folder + "/" + name + ".png";
    if (SDL_RWops* file = SDL_RWFromFile(path.c_str(), "rb")) {
        SDL_RWclose(file);
        const std::shared_ptr<const Bitmap> page = store.Page(path);
        return &(store.facts[name] = {{float(page->width), float(page->height)}, {}});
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
    const auto made = store.made.find(name);
    const std::shared_ptr<const Bitmap> page = made != store.made.end() ? made->second : store.Page(store.folder + "/" + name + ".png");
    const float perUnit = page->width / std::max(facts->size.x, 1.0f);
    const auto plan = [&](int from, float start, float end, int to) {
        if (fit == PictureFit::Stretched) return AxisPlan::Stretched(float(from), to);
        return AxisPlan::Sliced(float(from), start * perUnit, end * perUnit, scale / perUnit, to, fit == PictureFit::Tiled);
    };
    kept.bitmap = std::make_shared<Bitmap>(Resample(*page, 0, 0, plan(page->width, facts->borders.left, facts->borders.right, width),
                                                    plan(page->height, facts->borders.top, facts->borders.bottom, height)));
    return kept.bitmap;
}

std::string PictureStore::Add(std::shared_ptr<const Bitmap> picture) {
    Store& store = Store::The();
    const std::string name = "made/" + std::to_string(++store.lastMade);
    store.facts[name] = {{float(picture->width), float(picture->height)}, {}};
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
    return facts ? facts->size : Vec2();
}

}  // namespace Vandrel
