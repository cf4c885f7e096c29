#include "graphics/window.h"

#include <SDL.h>

#include <filesystem>

#include "engine/program.h"
#include "graphics/in_parallel.h"

namespace Vandrel {

namespace {

// Without a size of its own it is upright, and leaves room for what a desktop puts around a window.
SDL_Rect PlaceFor(int width, int height) {
    SDL_Rect room{0, 0, 1920, 1080};
    SDL_GetDisplayUsableBounds(0, &room);
    if (!width || !height) {
        height = std::min(room.h, room.w * 16 / 9) * 8 / 9;
        width = height * 9 / 16;
    }
    return {room.x + (room.w - width) / 2, room.y + (room.h - height) / 2, width, height};
}

// Absent if there is none, or if its driver draws on the processor.
SDL_Renderer* FindCard(SDL_Window* window) {
    if (!std::filesystem::exists("/dev/dri/renderD128")) return nullptr;  // or such a driver would stay in memory: 70 MB
    SDL_Renderer* card = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC);
    if (!card) return nullptr;
    constexpr unsigned Renderer = 0x1F01;  // as OpenGL counts
    const auto describe = reinterpret_cast<const char* (*)(unsigned)>(SDL_GL_GetProcAddress("glGetString"));
    const char* name = describe ? describe(Renderer) : nullptr;
    for (const char* played : {"llvmpipe", "softpipe", "Software"})
        if (name && std::strstr(name, played)) {
            SDL_DestroyRenderer(card);
            return nullptr;
        }
    return card;
}

}  // namespace

void Window::Open(const std::string& title, int width, int height) {
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");  // what is copied by hand goes to no driver
    // Left to itself SDL falls back on drivers that show nothing or take the whole console. Who names one gets it.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, SDL_getenv("WAYLAND_DISPLAY") ? "x11,wayland" : "x11");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO)) {
        const char* const display = SDL_getenv("DISPLAY");
        throw NoWindow(display && *display ? std::string("no display answers at ") + display : "no display for a window");
    }
    const SDL_Rect place = PlaceFor(width, height);
    _window = SDL_CreateWindow(title.c_str(), place.x, place.y, place.w, place.h, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (_window) _card = FindCard(_window);
    const bool byHand = !_card && SDL_GetWindowPixelFormat(_window) == SDL_PIXELFORMAT_RGB888 && SDL_GetWindowSurface(_window);
    if (_window && !_card && !byHand) _card = SDL_CreateRenderer(_window, -1, 0);
    if (!_card && !byHand) {
        const std::string reason = SDL_GetError();
        Close();
        throw NoWindow("the window can't be opened: " + reason);
    }
    SDL_SetWindowMinimumSize(_window, 270, 360);
}

void Window::Close() {
    if (_texture) SDL_DestroyTexture(_texture);
    if (_card) SDL_DestroyRenderer(_card);
    if (_window) SDL_DestroyWindow(_window), SDL_QuitSubSystem(SDL_INIT_VIDEO);
    *this = {};
}

Window::Size Window::InPixels() const {
    Size size;
    SDL_GetWindowSizeInPixels(_window, &size.width, &size.height);
    return size;
}

Window::Size Window::InPoints() const {
    Size size;
    SDL_GetWindowSize(_window, &size.width, &size.height);
    return size;
}

void Window::SetIcon(const Bitmap& picture) {
    std::vector<std::uint32_t> px(picture.px.begin(), picture.px.end());
    for (std::uint32_t& p : px) {  // desktops want colours that aren't multiplied by their alpha
        const std::uint32_t alpha = std::max(p >> 24, 1u);
        const auto whole = [&](int shift) { return std::min((p >> shift & 255) * 255 / alpha, 255u) << shift; };
        p = (p & 0xFF000000) | whole(16) | whole(8) | whole(0);
    }
    SDL_Surface* icon = SDL_CreateRGBSurfaceWithFormatFrom(px.data(), picture.width, picture.height, 32, picture.width * 4, SDL_PIXELFORMAT_ARGB8888);
    if (icon) SDL_SetWindowIcon(_window, icon);
    SDL_FreeSurface(icon);
}

void Window::Raise() {
    if (!_window) return;
    if (SDL_GetWindowFlags(_window) & SDL_WINDOW_MINIMIZED) SDL_RestoreWindow(_window);
    SDL_RaiseWindow(_window);
}

void Window::ToggleFullScreen() {
    SDL_SetWindowFullscreen(_window, SDL_GetWindowFlags(_window) & SDL_WINDOW_FULLSCREEN ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
}

void Window::Show(const Bitmap& picture, const std::vector<PixelArea>& changed, int height, std::uint32_t ground) {
    const Size size = InPixels();
    const int top = (size.height - height) / 2;
    const PixelArea place{0, top, size.width, top + height};
    _card ? ShowByCard(picture, changed, place, ground) : ShowByHand(picture, changed, place, ground);
}

void Window::ShowByCard(const Bitmap& picture, const std::vector<PixelArea>& changed, const PixelArea& place, std::uint32_t ground) {
    int width = 0, height = 0;
    if (_texture) SDL_QueryTexture(_texture, nullptr, nullptr, &width, &height);
    if (width != picture.width || height != picture.height) {
        if (_texture) SDL_DestroyTexture(_texture);
        _texture = SDL_CreateTexture(_card, SDL_PIXELFORMAT_RGB888, SDL_TEXTUREACCESS_STREAMING, picture.width, picture.height);
    }
    for (const PixelArea& a : changed) {
        const SDL_Rect part{a.x0, a.y0, a.x1 - a.x0, a.y1 - a.y0};
        SDL_UpdateTexture(_texture, &part, picture.px.data() + std::size_t(a.y0) * picture.width + a.x0, picture.width * 4);
    }
    const SDL_Rect shown{place.x0, place.y0, place.x1 - place.x0, place.y1 - place.y0};
    SDL_SetRenderDrawColor(_card, ground >> 16 & 255, ground >> 8 & 255, ground & 255, 255);
    SDL_RenderClear(_card);
    SDL_RenderCopy(_card, _texture, nullptr, &shown);
    SDL_RenderPresent(_card);
}

void Window::ShowByHand(const Bitmap& picture, const std::vector<PixelArea>& changed, const PixelArea& place, std::uint32_t ground) {
    SDL_Surface* const surface = SDL_GetWindowSurface(_window);
    if (!surface) return;
    const PixelSurface to{static_cast<std::uint32_t*>(surface->pixels), surface->pitch / 4, surface->h};
    const float width = float(picture.width), height = float(picture.height), left = float(place.x0), right = float(place.x1), top = float(place.y0),
                bottom = float(place.y1);
    const std::array<QuadCorner, 4> corners{
        {{{left, bottom}, {0, height}, {}}, {{left, top}, {0, 0}, {}}, {{right, top}, {width, 0}, {}}, {{right, bottom}, {width, height}, {}}}};
    const float wider = (right - left) / width, higher = (bottom - top) / height;
    const int beside = wider == 1 && higher == 1 ? 0 : 1;  // enlarged, a pixel reaches into its neighbours
    std::vector<SDL_Rect> shown;
    for (const PixelArea& a : changed) {
        const bool whole = a.Holds({0, 0, picture.width, picture.height});
        if (whole) SDL_FillRect(surface, nullptr, ground);
        const PixelArea area = PixelArea{int(float(a.x0 - beside) * wider), place.y0 + int(float(a.y0 - beside) * higher),
                                         int(std::ceil(float(a.x1 + beside) * wider)), place.y0 + int(std::ceil(float(a.y1 + beside) * higher))}
                                   .Within(place);
        InStripes(area, [&](const PixelArea& stripe) { Raster::Quad(to, stripe, &picture, corners, {}, false); });
        shown.push_back(whole ? SDL_Rect{0, 0, surface->w, surface->h} : SDL_Rect{area.x0, area.y0, area.x1 - area.x0, area.y1 - area.y0});
    }
    SDL_UpdateWindowSurfaceRects(_window, shown.data(), int(shown.size()));
}

}  // namespace Vandrel
