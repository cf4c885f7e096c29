#include "graphics/drawing.h"

#include <SDL.h>
#include <SDL_image.h>

#include <chrono>

#include "engine/log.h"
#include "engine/picture_reading.h"
#include "graphics/collector.h"
#include "graphics/in_parallel.h"
#include "graphics/pictures.h"
#include "scene/internals.h"
#include "templates/recipe.h"

namespace Vandrel {

using Internals = SceneInternals;

struct Drawing::Screen {
    Bitmap frame;
    PictureList now, before;
    bool paintAll = true;
    int number = 0;  // of the frame
    int held = 0;    // frames in which the old picture stayed
    static constexpr int MostHeld = 30;
    Sparks sparks;
    Figures figures;
    SDL_Window* window = nullptr;
    SDL_Renderer* renderer = nullptr;
    SDL_Texture* texture = nullptr;
    bool open = false;

    static Screen& The() {
        static Screen screen;
        return screen;
    }

    static constexpr std::uint32_t Ground = 0xFF2A1440;  // night, where nothing is drawn

    void SetSize(int width, int height) {
        width = std::clamp(width, 16, 8192), height = std::clamp(height, 16, 8192);
        if (width == frame.width && height == frame.height) return;
        frame = Bitmap(width, height);
        paintAll = true;
        if (texture) SDL_DestroyTexture(texture);
        texture = renderer ? SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STREAMING, width, height) : nullptr;
        const bool tall = width * 16 < height * 9;
        Internals::SetStageSize(tall ? Vec2{1152, height * 1152.0f / width} : Vec2{width * 2048.0f / height, 2048});
    }

    // In windows that are taller still, the picture leaves some of the height to the night.
    static int PictureHeight(int width, int height) { return std::min(height, (width * 21 + 4) / 9); }

    void FollowWindow() {
        if (!window) return;
        int width = 0, height = 0;
        if (SDL_GetRendererOutputSize(renderer, &width, &height) != 0 || width <= 0 || height <= 0) return;
        height = PictureHeight(width, height);
        Change(width, height);
    }

    void Change(int width, int height) {
        if (width == frame.width && height == frame.height) return;
        SetSize(width, height);
        Internals::RunStep(FrameStep::Layout);
    }

    // Paints what changed since the last time; answers those areas. While pictures for it are read, the old picture
    // stays, unless the caller is patient.
    std::vector<PixelArea> Update(bool patient) {
        const auto start = std::chrono::steady_clock::now();
        figures.waited = 0;
        const PixelArea whole{0, 0, frame.width, frame.height};
        Fonts::TrimAtlas();
        std::swap(now, before);
        ++number;
        Collector(now, frame.width, frame.height, number, sparks).Collect();
        const PictureStore::Made made = PictureStore::MakeListed(patient || held > MostHeld);
        if (made == PictureStore::Made::Reading) {
            ++held;
            std::swap(now, before);
            PictureStore::Tidy();  // two screens' pages at once would be many
            return {};
        }
        held = 0;
        if (made == PictureStore::Made::All) Collector(now, frame.width, frame.height, number, sparks).Collect();
        now.KeepLayers(before);
        std::vector<PixelArea> areas = paintAll ? std::vector<PixelArea>{whole} : now.Differences(before);
        paintAll = false;
        const PixelSurface surface{frame.px.data(), frame.width, frame.height};
        long painted = 0;
        for (const PixelArea& area : areas) {
            figures.waited += Paint(surface, area);
            painted += area.Count();
        }
        PictureStore::Tidy();
        figures.lastFrame = std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
        figures.pieces = int(now.items.size());
        figures.painted = double(painted) / double(whole.Count());
        figures.bytes = PictureStore::Bytes() + Fonts::Bytes() + frame.Bytes();
        return areas;
    }

    // A large area in stripes, each by whichever core is free.
    double Paint(const PixelSurface& surface, const PixelArea& area) const {
        constexpr long Stripe = 20'000;  // pixels: fewer aren't worth waking another core
        const int height = area.y1 - area.y0, stripes = int(std::clamp(area.Count() / Stripe, 1l, 16l));
        return InParallel(std::size_t(stripes), [&](std::size_t i) {
            const auto edge = [&](int stripe) { return area.y0 + height * stripe / stripes; };
            now.Paint(surface, {area.x0, edge(int(i)), area.x1, edge(int(i) + 1)}, Ground);
        });
    }

    void Show(const std::vector<PixelArea>& areas) {
        for (const PixelArea& a : areas) {
            const SDL_Rect part{a.x0, a.y0, a.x1 - a.x0, a.y1 - a.y0};
            SDL_UpdateTexture(texture, &part, frame.px.data() + std::size_t(a.y0) * frame.width + a.x0, frame.width * 4);
        }
        int width = frame.width, height = frame.height;
        SDL_GetRendererOutputSize(renderer, &width, &height);
        const SDL_Rect shown{0, (height - frame.height) / 2, frame.width, frame.height};
        SDL_SetRenderDrawColor(renderer, Ground >> 16 & 255, Ground >> 8 & 255, Ground & 255, 255);
        SDL_RenderClear(renderer);
        SDL_RenderCopy(renderer, texture, nullptr, &shown);
        SDL_RenderPresent(renderer);
    }

    void OpenWindow(const Options& options) {
        SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
        if (SDL_InitSubSystem(SDL_INIT_VIDEO)) throw std::runtime_error(std::string("no display for a window: ") + SDL_GetError());
        // SDL falls back on drivers that show nothing, which only helps who asked for one
        const std::string driver = SDL_GetCurrentVideoDriver();
        if (!SDL_getenv("SDL_VIDEODRIVER") && (driver == "offscreen" || driver == "dummy")) {
            SDL_QuitSubSystem(SDL_INIT_VIDEO);
            throw std::runtime_error("no display for a window");
        }
        window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, options.width, options.height,
                                  SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
        if (window) renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_PRESENTVSYNC);
        if (window && !renderer) renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_SOFTWARE);
        if (!renderer) {
            const std::string reason = SDL_GetError();
            CloseWindow();
            throw std::runtime_error("the window can't be opened: " + reason);
        }
        SDL_SetWindowMinimumSize(window, 270, 360);
        int width = options.width, height = options.height;
        SDL_GetRendererOutputSize(renderer, &width, &height);
        SetSize(width, PictureHeight(width, height));
    }

    void CloseWindow() {
        if (texture) SDL_DestroyTexture(texture);
        if (renderer) SDL_DestroyRenderer(renderer);
        if (window) SDL_DestroyWindow(window), SDL_QuitSubSystem(SDL_INIT_VIDEO);
        texture = nullptr, renderer = nullptr, window = nullptr;
    }
};

namespace {
// Every build bakes its pictures beside the program; tests of single parts may have none.
std::string BesideProgram() {
    char* base = SDL_GetBasePath();
    const std::string folder = std::string(base ? base : "") + "baked";
    SDL_free(base);
    SDL_RWops* index = SDL_RWFromFile((folder + "/sprites.txt").c_str(), "rb");
    if (index) SDL_RWclose(index);
    return index ? folder : "";
}
}  // namespace

void Drawing::Open(const Options& options) {
    Screen& screen = Screen::The();
    if (screen.open) Close();
    PixelMemory::Prepare();
    if (const std::string baked = options.baked.empty() ? BesideProgram() : options.baked; !baked.empty()) {
        PictureStore::SetFolder(baked);
        SetSpriteLookup([](const std::string& name) { return PictureStore::Has(name); });
    }
    if (options.window) screen.OpenWindow(options);
    else screen.SetSize(options.width, Screen::PictureHeight(options.width, options.height));
    screen.open = true;
}

void Drawing::Resize(int width, int height) { Screen::The().Change(width, Screen::PictureHeight(width, height)); }

void Drawing::Close() {
    Screen& screen = Screen::The();
    screen.CloseWindow();
    screen.now.Clear();
    screen.before.Clear();
    screen.frame = Bitmap();
    screen.paintAll = true;
    screen.open = false;
    PictureStore::DropAll();
    SetSpriteLookup({});
}

bool Drawing::HasWindow() { return Screen::The().window; }
void Drawing::RaiseWindow() {
    SDL_Window* window = Screen::The().window;
    if (!window) return;
    if (SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED) SDL_RestoreWindow(window);
    SDL_RaiseWindow(window);
}

void Drawing::Frame(bool patient) {
    Screen& screen = Screen::The();
    if (!screen.open) return;
    screen.FollowWindow();
    const std::vector<PixelArea> areas = screen.Update(patient);
    if (screen.window && !areas.empty()) screen.Show(areas);
}

bool Drawing::Holds() { return Screen::The().held > 0; }
bool PicturesAreRead() { return Drawing::Holds(); }
double WaitedForPainters() { return Drawing::LastFigures().waited; }

void Drawing::Screenshot(const std::string& path) {
    Screen& screen = Screen::The();
    if (!screen.open) throw std::runtime_error("nothing to take a picture of: the screen isn't open");
    screen.Update(true);
    screen.Update(true);  // pictures and letters have settled at their scale now
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(screen.frame.px.data(), screen.frame.width, screen.frame.height, 32,
                                                              screen.frame.width * 4, SDL_PIXELFORMAT_RGB888);
    const bool saved = surface && IMG_SavePNG(surface, path.c_str()) == 0;
    const std::string reason = saved ? "" : SDL_GetError();
    SDL_FreeSurface(surface);
    if (!saved) throw std::runtime_error("picture '" + path + "' can't be written: " + reason);
}

Drawing::Difference Drawing::Unlike(const std::string& path) {
    SDL_RWops* file = SDL_RWFromFile(path.c_str(), "rb");
    if (!file) throw std::runtime_error("no picture " + path);
    std::string bytes(std::size_t(std::max<Sint64>(0, SDL_RWsize(file))), 0);
    SDL_RWread(file, bytes.data(), 1, bytes.size());
    SDL_RWclose(file);
    const std::shared_ptr<const Bitmap> other = PictureStore::DecodeBytes(bytes);

    Screen& screen = Screen::The();
    const int width = screen.frame.width, height = screen.frame.height;
    const auto resize = [&](int w, int h) {
        screen.SetSize(w, h);
        Internals::RunStep(FrameStep::Layout);
    };
    resize(other->width, other->height);
    screen.Update(true);
    screen.Update(true);
    constexpr int Side = 8;
    Difference worst;
    for (int y = 0; y + Side <= other->height; y += Side)
        for (int x = 0; x + Side <= other->width; x += Side) {
            std::array<int, 3> sum{};
            for (int i = 0; i < Side * Side; ++i) {
                const std::size_t at = std::size_t(y + i / Side) * other->width + x + i % Side;
                for (int c = 0; c < 3; ++c) sum[c] += int(screen.frame.px[at] >> (8 * c) & 255) - int(other->px[at] >> (8 * c) & 255);
            }
            for (int s : sum)
                if (std::abs(s) > worst.amount * Side * Side) worst = {std::abs(s) / float(Side * Side), x, y};
        }
    resize(width, height);
    return worst;
}

Vec2 Drawing::StageSize() { return Internals::StageSize(); }
Vec2 Drawing::PixelSize() { return {float(Screen::The().frame.width), float(Screen::The().frame.height)}; }

Colour Drawing::PixelAt(int x, int y) {
    const Bitmap& frame = Screen::The().frame;
    if (x < 0 || y < 0 || x >= frame.width || y >= frame.height) return {0, 0, 0, 0};
    const std::uint32_t p = frame.px[std::size_t(y) * frame.width + x];
    return {std::uint8_t(p >> 16), std::uint8_t(p >> 8), std::uint8_t(p), 255};
}

Vec2 Drawing::WorldAt(Vec2 point) {
    Screen& screen = Screen::The();
    int width = screen.frame.width, height = screen.frame.height;
    if (screen.window) SDL_GetWindowSize(screen.window, &width, &height);
    if (height <= 0) return {};
    const float scale = Internals::StageSize().y * Internals::WorldPerUnit / (screen.window ? Screen::PictureHeight(width, height) : height);
    return {(point.x - width / 2.0f) * scale, (height / 2.0f - point.y) * scale};
}

Drawing::Figures Drawing::LastFigures() { return Screen::The().figures; }
void Drawing::RepaintAll() { Screen::The().paintAll = true; }
void Drawing::SetSparks(std::type_index type, Sparks collect) {
    Collector::ParticlesAre(type);
    Screen::The().sparks = std::move(collect);
}

}  // namespace Vandrel
