/*
 * Keeps pictures in the sizes they are shown in and makes them from texture pages or from pictures
 * added at run time. Fitted answers from the store or puts a key on the list; MakeListed reads the
 * pages that are needed and resamples, in place if it is little, else on workers; Tidy drops what
 * has aged. One Store is shared by all of it without a lock. Workers therefore get copies, and
 * their answers carry the round in which they began, so that those from before DropAll are
 * ignored.
 */
#include "graphics/pictures.h"

#include <SDL.h>
#include <SDL_image.h>
#include <png.h>

#include <chrono>

#include "engine/graphics.h"
#include "engine/log.h"
#include "engine/scaling.h"
#include "engine/sprite_index.h"
#include "graphics/in_parallel.h"
#include "graphics/resample.h"

namespace Vandrel {
namespace {

using Seconds = double;
Seconds Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

constexpr Seconds KeepPages = 2, KeepFitted = 20;
constexpr std::size_t MostOfEither = 28u << 20;    // above this, what isn't in use goes at once
constexpr std::int64_t MostInAFrame = 150'000;     // pixels that are made while the frame waits: about a millisecond
constexpr std::int64_t MostReadInAFrame = 65'000;  // the same of pages

struct Kept {
    std::shared_ptr<const Bitmap> bitmap;
    Seconds used = 0;
};

// A picture that came while the game ran. One that came as a file stays one, a tenth as large: it has a page of its own,
// read and dropped like the baked ones.
struct Made {
    // Add sets either this or `file`, never both; who finds null here goes to the file.
    std::shared_ptr<const Bitmap> bitmap;
    std::shared_ptr<const std::string> file;
    // The picture's number negated, so made/7 is on page -7, apart from the baked ones, which
    // count from 0. Stays 0 where `bitmap` is set: then there is no page.
    int page = 0;  // below 0
};

// What makes two requests the same picture. The scale is a whole number, so that tiny float
// differences don't make a second one: 1.5 is 6144.
struct FitKey {
    std::string name;
    PictureFit fit;
    int width, height, scale;  // scale in 1/4096, where it matters
    auto operator<=>(const FitKey&) const = default;
};

std::string MadeName(int number) { return "made/" + std::to_string(number); }

struct Store {
    SpriteIndex index;
    // Find hands out pointers into it, which stay good while others are added, until Forget or
    // SetFolder removes the entry.
    std::unordered_map<std::string, PictureStore::Facts> facts;
    std::map<int, Kept> pages;
    std::map<std::string, Made> made;
    std::map<FitKey, Kept> fitted;
    std::vector<FitKey> listed;
    int making = 0;                 // of those, beside the frame loop
    std::set<int> reading, broken;  // pages
    int round = 0;                  // grows when all is dropped: what was under way belongs to an earlier one
    std::set<std::string> missing;
    std::size_t bytes = 0;
    // Only grows, so a forgotten name is never given to another picture.
    int lastMade = 0;

    static Store& The() {
        static Store store;
        return store;
    }
};

// Adding 127 rounds to the nearest: 200 at alpha 128 becomes 25727 / 255 = 100. Must run only once
// on each bitmap, or the colours get darker again.
void Premultiply(Bitmap& bitmap) {
    for (std::uint32_t& p : bitmap.px) {
        const std::uint32_t a = p >> 24;
        const auto times = [a](std::uint32_t c) { return (c * a + 127) / 255; };
        if (a != 255) p = a << 24 | times(p >> 16 & 255) << 16 | times(p >> 8 & 255) << 8 | times(p & 255);
    }
}

std::shared_ptr<const Bitmap> ToBitmap(SDL_Surface* loaded, const std::string& what) {
    if (!loaded) {
        // Copied first, as the cleanup below frees the message.
        const std::string reason = what + ": " + IMG_GetError();
        SDL_TLSCleanup();  // SDL keeps the message for this thread, and can't know when one of ours ends
        throw std::runtime_error(reason);
    }
    // SDL_ConvertPixels is told only the format and has no palette, so indexed colours are
    // resolved first.
    if (loaded->format->palette) {
        SDL_Surface* const plain = SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_ARGB8888, 0);
        SDL_FreeSurface(std::exchange(loaded, plain));
        if (!loaded) throw std::runtime_error(what + ": " + SDL_GetError());
    }
    auto bitmap = std::make_shared<Bitmap>(loaded->w, loaded->h);
    const int failed = SDL_ConvertPixels(loaded->w, loaded->h, loaded->format->format, loaded->pixels, loaded->pitch, SDL_PIXELFORMAT_ARGB8888,
                                         bitmap->px.data(), loaded->w * 4);
    SDL_FreeSurface(loaded);
    if (failed) throw std::runtime_error(what + ": " + SDL_GetError());
    Premultiply(*bitmap);
    bitmap->FindOpaque();
    return bitmap;
}

// The level that fits to the pixel, or one with enough more to be reduced without getting soft.
const SpriteLevel& BestLevel(const SpriteRecord& record, float pixelsPerUnit) {
    const SpriteLevel* best = &record.levels.front();
    // A level within 0.4 percent wins; else the last with at least 1.5 times the pixels; else the
    // first. Of levels 4, 2 and 1 a wish for 1.2 needs 1.8 and gets 2, one for 3 needs 4.5 and
    // gets 4.
    for (const SpriteLevel& level : record.levels) {
        if (std::abs(level.scale / pixelsPerUnit - 1) < 0.004f) return level;
        if (level.scale >= 1.5f * pixelsPerUnit) best = &level;
    }
    return *best;
}

SpriteLevel PartFor(const FitKey& key, const PictureStore::Facts& facts) {
    const Store& store = Store::The();
    if (facts.number < 0) return {store.made.at(key.name).page, 0, 0, int(facts.size.x), int(facts.size.y), 1};
    const SpriteRecord& record = store.index.At(facts.number);
    // The axis that needs more pixels decides when stretched: 100 x 50 units over 300 x 100 pixels
    // ask for 3, not 2.
    return BestLevel(record,
                     key.fit == PictureFit::Stretched ? std::max(key.width / record.size.x, key.height / record.size.y) : key.scale / 4096.0f);
}

// One picture to make: from a part of a page, or of a picture made at run time.
struct Making {
    FitKey key;
    PictureStore::Facts facts;
    SpriteLevel part;
    std::shared_ptr<const Bitmap> source, result;

    // Uses nothing but its own members, which are copies or shared, so it can run on any worker.
    void Run() {
        if (key.fit == PictureFit::Stretched && key.width == part.width && key.height == part.height) return Take();
        const float scale = key.scale / 4096.0f;
        // One axis. Borders go from units to pixels of the part, and the ratio takes those to the
        // screen: 10 units at level scale 2 are 20 pixels, times 1.5 / 2 gives 15.
        const auto plan = [&](int from, float start, float end, int to) {
            if (key.fit == PictureFit::Stretched) return AxisPlan::Stretched(float(from), to);
            return AxisPlan::Sliced(float(from), start * part.scale, end * part.scale, scale / part.scale, to, key.fit == PictureFit::Tiled);
        };
        result = std::make_shared<Bitmap>(Resample(*source, part.x, part.y, plan(part.width, facts.borders.left, facts.borders.right, key.width),
                                                   plan(part.height, facts.borders.top, facts.borders.bottom, key.height)));
    }

    // It is there in this size.
    void Take() {
        result = source;
        // The whole bitmap is shared, not copied. A part is copied, so that it doesn't hold its
        // page in memory.
        if (part.width == source->width && part.height == source->height) return;
        auto cut = std::make_shared<Bitmap>(part.width, part.height);
        for (int y = 0; y < part.height; ++y)
            std::copy_n(&source->px[std::size_t(part.y + y) * source->width + part.x], part.width, &cut->px[std::size_t(y) * part.width]);
        cut->FindOpaque();
        result = cut;
    }
};

// Straight to where it stays: new memory costs more than decoding. Nothing, with the reason in `image`, if it can't be read.
std::shared_ptr<Bitmap> ReadPng(png_image& image, const std::function<int()>& begin) {
    image.version = PNG_IMAGE_VERSION;
    const std::unique_ptr<png_image, void (*)(png_image*)> closing(&image, png_image_free);  // also if there is no memory for it
    if (!begin()) return nullptr;
    // Set after `begin`, which writes the file's own format here. Bytes in the order B, G, R, A
    // are, on a little-endian machine, the words that Premultiply takes apart.
    image.format = PNG_FORMAT_BGRA;
    auto bitmap = std::make_shared<Bitmap>(int(image.width), int(image.height));
    return png_image_finish_read(&image, nullptr, bitmap->px.data(), 0, nullptr) ? bitmap : nullptr;
}

// Takes the colours as they are in the file, without the Premultiply that DecodeBytes does.
std::shared_ptr<const Bitmap> ReadPage(const std::string& path) {
    png_image image{};
    const std::shared_ptr<Bitmap> bitmap = ReadPng(image, [&] { return png_image_begin_read_from_file(&image, path.c_str()); });
    if (!bitmap) throw std::runtime_error(path + ": " + image.message);
    bitmap->FindOpaque();
    return bitmap;
}

// Reads a page, on any thread.
std::function<std::shared_ptr<const Bitmap>()> ReaderOf(int page) {
    // The lookup needs an unchanging Store; the function it returns has its own path or share of
    // the file, and still works after Forget or SetFolder.
    const Store& store = Store::The();
    if (page >= 0) return [path = store.index.Pages().at(std::size_t(page)).file] { return ReadPage(path); };
    return [file = store.made.at(MadeName(-page)).file] { return PictureStore::DecodeBytes(*file); };
}

// A spark or a bubble needn't cost a whole frame.
bool AreReadAtOnce(const std::set<int>& pages) {
    const Store& store = Store::The();
    std::int64_t pixels = 0;
    for (int page : pages) {
        if (page < 0 || store.reading.count(page)) return false;
        const SpritePage& one = store.index.Pages().at(std::size_t(page));
        pixels += std::int64_t(one.width) * one.height;
    }
    return pixels <= MostReadInAFrame;
}

void ReadBeside(int page) {
    Store& store = Store::The();
    if (!store.reading.insert(page).second) return;
    const auto done = [page, round = store.round](std::shared_ptr<const Bitmap> bitmap) {
        Store& store = Store::The();
        // The same page may be under way again in the new round, so `reading` isn't touched for an
        // old answer.
        if (store.round != round) return;
        store.reading.erase(page);
        // Null means failed; MakeListed then goes on without the page rather than ask for it each
        // time.
        if (!bitmap) store.broken.insert(page);
        store.pages[page] = {std::move(bitmap), Now()};
        // Only the last page to come starts the making, since the list is made together.
        if (store.reading.empty()) PictureStore::MakeListed(false);  // at once, not with the next frame
    };
    OnWorker(ReaderOf(page)).Subscribe(ForTheProcess, done, [done](const std::exception_ptr& error) {
        done(nullptr);  // what is on it stays unseen, the rest of the screen doesn't
        try {
            std::rethrow_exception(error);
        } catch (const std::exception& e) {
            Log(Severity::Error, e.what());
        }
    });
}

// A new screen's pictures: each on a worker, and on the list until it is there.
void MakeBeside(std::vector<Making> all) {
    Store& store = Store::The();
    // Set, not added to: MakeListed comes here only when no earlier batch is under way.
    store.making = int(all.size());
    for (Making& one : all) {
        const auto done = [key = one.key, round = store.round](const std::shared_ptr<const Bitmap>& bitmap) {
            Store& store = Store::The();
            if (store.round != round) return;
            --store.making;
            // Off the list even with null, or a failed one would be tried again and again.
            std::erase(store.listed, key);
            // Tidy or Forget may have removed the entry meanwhile; it isn't brought back.
            if (const auto at = store.fitted.find(key); at != store.fitted.end()) at->second.bitmap = bitmap;
        };
        OnWorker([one = std::move(one)]() mutable {
            one.Run();
            one.source.reset();
            return std::move(one.result);
        }).Subscribe(ForTheProcess, done, [done](const std::exception_ptr&) { done(nullptr); });
    }
}

}  // namespace

std::shared_ptr<const Bitmap> PictureStore::DecodeBytes(const std::string& bytes) {
    png_image image{};
    // libpng first; what it can't read, such as a JPEG, goes on to SDL_image.
    if (const auto bitmap = ReadPng(image, [&] { return png_image_begin_read_from_memory(&image, bytes.data(), bytes.size()); })) {
        Premultiply(*bitmap);
        bitmap->FindOpaque();
        return bitmap;
    }
    return ToBitmap(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1), "a picture of " + std::to_string(bytes.size()) + " bytes");
}

void PictureStore::SetFolder(const std::string& baked) {
    // First of all, since it raises the round: pages of the old folder still on workers are
    // ignored when they come.
    DropAll();
    Store& store = Store::The();
    store.missing.clear();
    // Made pictures outlive the change of folder and need their facts; the others hold numbers of
    // the old index.
    std::erase_if(store.facts, [&](const auto& one) { return !store.made.count(one.first); });
    store.broken.clear();
    store.index = SpriteIndex::Load(baked);
}

bool PictureStore::Has(const std::string& name) { return Store::The().made.count(name) || Store::The().index.Find(name); }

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
    LogMissing("picture", name);
    return nullptr;
}

std::shared_ptr<const Bitmap> PictureStore::Fitted(const std::string& name, PictureFit fit, int width, int height, float scale) {
    Store& store = Store::The();
    const Facts* facts = Find(name);
    // 64 << 20 is 8192 x 8192 pixels; multiplied in 64 bits, so that large sides don't overflow.
    if (!facts || width <= 0 || height <= 0 || std::int64_t(width) * height > 64 << 20) return nullptr;
    // Width and height say it all when stretched, so the scale is 0 and one size isn't made twice.
    const FitKey key{name, fit, width, height, fit == PictureFit::Stretched ? 0 : int(std::lround(scale * 4096))};
    // The entry is made at the first request, with null, so a picture is listed once however often
    // it is asked for, and a failed one isn't listed again with each frame.
    const auto [at, isNew] = store.fitted.try_emplace(key);
    at->second.used = Now();
    if (isNew) store.listed.push_back(key);
    return at->second.bitmap;
}

std::shared_ptr<const Bitmap> PictureStore::AtOnce(const std::string& name, int width, int height) {
    if (const auto ready = Fitted(name, PictureFit::Stretched, width, height, 1)) return ready;
    // Makes the whole list, not just this one; the second Fitted fetches the result, or null if it
    // failed.
    MakeListed(true);
    return Fitted(name, PictureFit::Stretched, width, height, 1);
}

void PictureStore::Foresee(const std::string& name, PictureFit fit, int width, int height, float scale) {
    Store& store = Store::The();
    const Facts* facts = Find(name);
    if (!facts) return;
    const FitKey key{name, fit, width, height, fit == PictureFit::Stretched ? 0 : int(std::lround(scale * 4096))};
    if (store.fitted.count(key)) return;
    const int page = PartFor(key, *facts).page;
    // Page 0 of a made picture means none; without this the baked page 0 would be read for it.
    if (store.broken.count(page) || (facts->number < 0 && !page)) return;
    Kept& kept = store.pages[page];
    kept.used = Now();
    if (!kept.bitmap) ReadBeside(page);
}

PictureStore::Made PictureStore::MakeListed(bool patient) {
    Store& store = Store::The();
    if (store.listed.empty()) return Made::None;
    // The batch on the workers is still listed and would be made twice. A patient caller accepts
    // that.
    if (store.making > 0 && !patient) return Made::Reading;
    std::vector<Making> all;
    std::set<int> unread;
    for (const FitKey& key : store.listed) {
        Making one{key, store.facts.at(key.name), {}, nullptr, nullptr};
        one.part = PartFor(key, one.facts);
        if (one.facts.number < 0) one.source = store.made.at(key.name).bitmap;
        if (!one.source) {
            Kept& page = store.pages[one.part.page];
            page.used = Now();
            if (!page.bitmap && !store.broken.count(one.part.page)) unread.insert(one.part.page);
        }
        all.push_back(std::move(one));
    }
    std::int64_t pixels = 0;
    for (const Making& one : all) pixels += std::int64_t(one.key.width) * one.key.height;
    // Counts the pixels made, not those read: three of 300 x 200 are 180000 and too many.
    const bool many = pixels > MostInAFrame;
    // The list stays as it is; ReadBeside calls again when the last page is there.
    if (!unread.empty() && !patient && (many || !AreReadAtOnce(unread))) {
        for (int page : unread) ReadBeside(page);
        return Made::Reading;
    }
    if (many && !patient) {
        for (Making& one : all)
            if (!one.source) one.source = store.pages[one.part.page].bitmap;
        // Their page is broken. They would stay on the list for good, as no worker takes them off.
        for (const Making& one : all)
            if (!one.source) std::erase(store.listed, one.key);
        std::erase_if(all, [](const Making& one) { return !one.source; });
        MakeBeside(std::move(all));
        return Made::Reading;
    }
    store.listed.clear();
    const std::vector<int> pages(unread.begin(), unread.end());
    std::vector<std::shared_ptr<const Bitmap>> read(pages.size());
    InParallel(pages.size(), [&](std::size_t i) {
        // Each thread writes only its own slot, and a failure is caught inside it; a page without
        // a bitmap is marked as broken below.
        try {
            read[i] = ReaderOf(pages[i])();
        } catch (const std::exception& e) {
            Log(Severity::Error, e.what());
        }
    });
    for (std::size_t i = 0; i < pages.size(); ++i) {
        if (!read[i]) store.broken.insert(pages[i]);
        store.pages[pages[i]].bitmap = std::move(read[i]);
    }
    for (Making& one : all)
        if (!one.source) one.source = store.pages[one.part.page].bitmap;
    std::erase_if(all, [](const Making& one) { return !one.source; });
    if (patient) InParallel(all.size(), [&](std::size_t i) { all[i].Run(); });
    else
        for (Making& one : all) one.Run();
    for (Making& one : all) store.fitted[one.key].bitmap = std::move(one.result);
    return Made::All;
}

std::string PictureStore::Add(std::shared_ptr<const Bitmap> picture, std::shared_ptr<const std::string> file) {
    Store& store = Store::The();
    const int number = ++store.lastMade;
    const std::string name = MadeName(number);
    store.facts[name] = {{float(picture->width), float(picture->height)}, {}, false, {}, -1};
    if (file) {
        // Tidy drops this page like others, and ReaderOf decodes the file when it is wanted again.
        store.pages[-number] = {std::move(picture), Now()};  // for who shows it at once
        store.made[name] = {nullptr, std::move(file), -number};
    } else {
        store.made[name] = {std::move(picture), nullptr, 0};
    }
    return name;
}
void PictureStore::Forget(const std::string& name) {
    Store& store = Store::The();
    const auto made = store.made.find(name);
    if (made == store.made.end()) return;
    // 0 is no page of its own, and would drop a baked one.
    if (made->second.page) store.pages.erase(made->second.page);
    store.made.erase(made);
    store.facts.erase(name);
    std::erase_if(store.fitted, [&](const auto& one) { return one.first.name == name; });
    std::erase_if(store.listed, [&](const FitKey& one) { return one.name == name; });
}

void PictureStore::Tidy() {
    Store& store = Store::The();
    const Seconds now = Now();
    std::size_t bytes = 0;
    std::vector<std::shared_ptr<const Bitmap>> dropped;
    const auto tidy = [&](auto& kept, Seconds keep) {
        std::size_t sum = 0;
        for (const auto& [key, one] : kept) sum += one.bitmap ? one.bitmap->Bytes() : 0;
        // Not 0, so that what the current frames use stays.
        if (sum > MostOfEither) keep = 0.2;
        std::erase_if(kept, [&](auto& one) {
            if (now - one.second.used <= keep) return false;
            if (one.second.bitmap) dropped.push_back(std::move(one.second.bitmap));
            return true;
        });
        bytes += sum;
    };
    tidy(store.fitted, KeepFitted);
    tidy(store.pages, KeepPages);
    for (const auto& [name, one] : store.made) bytes += one.bitmap ? one.bitmap->Bytes() : one.file->size();
    store.bytes = bytes;
    // Giving megabytes back to the system takes longer than painting a frame.
    if (!dropped.empty()) OnWorker([all = std::make_shared<decltype(dropped)>(std::move(dropped))] { all->clear(); }).Subscribe(ForTheProcess);
}
void PictureStore::DropAll() {
    Store& store = Store::The();
    store.fitted.clear();
    store.listed.clear();
    store.pages.clear();
    store.reading.clear();
    store.making = 0;
    // Lets the answers still to come be ignored, which is why `reading` and `making` can be
    // emptied while workers go on. `made` and `facts` stay.
    ++store.round;
}
std::size_t PictureStore::Bytes() { return Store::The().bytes; }

Observable<Sprite> Pictures::Decode(const std::string& pngOrJpeg) {
    // One copy shared by the worker and the Store, which keeps the file instead of the pixels.
    const auto file = std::make_shared<const std::string>(pngOrJpeg);
    return OnWorker([file] { return PictureStore::DecodeBytes(*file); }).Select([file](const std::shared_ptr<const Bitmap>& picture) {
        return Sprite{PictureStore::Add(picture, file)};
    });
}
Sprite ScaledPicture(const Sprite& sprite, int width, int height) {
    const auto& made = Store::The().made;
    const auto source = made.find(sprite.name);
    if (source == made.end()) throw std::out_of_range("no picture that came while the game ran: " + sprite.name);
    if (width <= 0 || height <= 0) throw std::invalid_argument("a picture needs a size");
    const std::shared_ptr<const Bitmap> whole = source->second.bitmap ? source->second.bitmap : PictureStore::DecodeBytes(*source->second.file);
    const Bitmap& from = *whole;
    auto scaled = std::make_shared<Bitmap>(
        Resample(from, 0, 0, AxisPlan::Stretched(float(from.width), width), AxisPlan::Stretched(float(from.height), height)));
    scaled->FindOpaque();
    // Added without a file, so the pixels stay until Forget.
    return {PictureStore::Add(std::move(scaled))};
}
void Pictures::Forget(const Sprite& sprite) { PictureStore::Forget(sprite.name); }
Vec2 Pictures::Size(const Sprite& sprite) {
    // An empty sprite is no missing picture, so Find, which logs, isn't asked. 120 units with a
    // bleed of 10 on both sides give 100.
    const PictureStore::Facts* facts = sprite ? PictureStore::Find(sprite.name) : nullptr;
    return facts ? facts->size - Vec2{facts->bleed.left + facts->bleed.right, facts->bleed.bottom + facts->bleed.top} : Vec2();
}

}  // namespace Vandrel
