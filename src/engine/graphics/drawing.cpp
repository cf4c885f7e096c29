#include "graphics/drawing.h"

#include <SDL.h>
#include <SDL_image.h>

#include <chrono>

#include "engine/picture_reading.h"
#include "graphics/collector.h"
#include "graphics/in_parallel.h"
#include "graphics/pictures.h"
#include "graphics/window.h"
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
    Window window;
    Window::Size windowSize;
    bool open = false;

    static Screen& The() {
        static Screen screen;
        return screen;
    }

    static constexpr std::uint32_t Ground = 0xFF2A1440;  // night, where nothing is drawn

    // Larger windows show the picture enlarged: a 4K screen would take over twice the time and memory, to show drawings that
    // aren't that fine.
    static constexpr double MostPixels = 1152 * 2048;

    void SetSize(int width, int height) {
        const double part = std::min(1.0, std::sqrt(MostPixels / (double(width) * height)));
        width = std::max(int(std::lround(width * part)), 16), height = std::max(int(std::lround(height * part)), 16);
        if (width == frame.width && height == frame.height) return;
        frame = Bitmap(width, height);
        frame.opaque = true;
        paintAll = true;
        const bool tall = width * 16 < height * 9;
        Internals::SetStageSize(tall ? Vec2{1152, height * 1152.0f / width} : Vec2{width * 2048.0f / height, 2048});
    }

    // In windows that are taller still, the picture leaves some of the height to the night.
    static int PictureHeight(Window::Size size) { return std::min(size.height, (size.width * 21 + 4) / 9); }

    void FollowWindow() {
        if (!window) return;
        const Window::Size size = window.InPixels();
        if (size.width <= 0 || size.height <= 0 || size == windowSize) return;
        windowSize = size;
        Change(size.width, PictureHeight(size));
        paintAll = true;  // also where the picture's size stays
    }

    void Change(int width, int height) {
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
            figures.waited += InStripes(area, [&](const PixelArea& stripe) { now.Paint(surface, stripe, Ground); });
            painted += area.Count();
        }
        PictureStore::Tidy();
        figures.lastFrame = std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
        figures.pieces = int(now.items.size());
        figures.painted = double(painted) / double(whole.Count());
        figures.bytes = PictureStore::Bytes() + Fonts::Bytes() + frame.Bytes();
        return areas;
    }

    void Show(const std::vector<PixelArea>& areas) { window.Show(frame, areas, PictureHeight(window.InPixels()), Ground); }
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
    if (options.window) {
        screen.window.Open(options.title, options.width, options.height);
        if (const auto icon = options.icon.empty() ? nullptr : PictureStore::AtOnce(options.icon, 128, 128)) screen.window.SetIcon(*icon);
    }
    const Window::Size asked = options.width ? Window::Size{options.width, options.height} : Window::Size{540, 960};
    const Window::Size size = screen.window ? screen.window.InPixels() : asked;
    screen.SetSize(size.width, Screen::PictureHeight(size));
    screen.open = true;
}

void Drawing::Resize(int width, int height) { Screen::The().Change(width, Screen::PictureHeight({width, height})); }

void Drawing::Close() {
    Screen& screen = Screen::The();
    screen.window.Close();
    screen.windowSize = {};
    screen.now.Clear();
    screen.before.Clear();
    screen.frame = Bitmap();
    screen.paintAll = true;
    screen.open = false;
    PictureStore::DropAll();
    SetSpriteLookup({});
}

bool Drawing::HasWindow() { return bool(Screen::The().window); }
void Drawing::RaiseWindow() { Screen::The().window.Raise(); }
void Drawing::ToggleFullScreen() { Screen::The().window.ToggleFullScreen(); }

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
    if (double(other->width) * other->height > Screen::MostPixels) throw std::runtime_error(path + " has more pixels than are ever painted");

    Screen& screen = Screen::The();
    const int width = screen.frame.width, height = screen.frame.height;
    screen.Change(other->width, other->height);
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
    screen.Change(width, height);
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
    const Window::Size size = screen.window ? screen.window.InPoints() : Window::Size{screen.frame.width, screen.frame.height};
    if (size.height <= 0) return {};
    const float scale = Internals::StageSize().y * Internals::WorldPerUnit / float(Screen::PictureHeight(size));
    return {(point.x - size.width / 2.0f) * scale, (size.height / 2.0f - point.y) * scale};
}

Drawing::Figures Drawing::LastFigures() { return Screen::The().figures; }
void Drawing::RepaintAll() { Screen::The().paintAll = true; }
void Drawing::SetSparks(std::type_index type, Sparks collect) {
    Collector::ParticlesAre(type);
    Screen::The().sparks = std::move(collect);
}

}  // namespace Vandrel
