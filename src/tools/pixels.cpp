/*
 * Turns SVG drawings and emoji into pictures, lays pictures on each other and writes them as PNG,
 * with helpers for files and threads. What passes between the painting functions is Pixels: 32-bit
 * ARGB with the colours already multiplied by alpha, as cairo wants it, so that cairo paints
 * straight into their memory. Emoji converts to that form and WritePng can convert back. A Drawing
 * keeps its text and size, and is parsed anew for each painting.
 */
#include "pixels.h"

#include <SDL_ttf.h>
#include <cairo.h>
#include <librsvg/rsvg.h>
#include <png.h>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstring>
#include <exception>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <memory>
#include <mutex>
#include <stdexcept>
#include <thread>

namespace Bake {
namespace {

constexpr const char* EmojiFont = "/usr/share/fonts/truetype/noto/NotoColorEmoji.ttf";  // of fonts-noto-color-emoji
constexpr int EmojiFontSize = 109;                                                      // the only one it has

struct Unref {
    void operator()(RsvgHandle* handle) const { g_object_unref(handle); }
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
    void operator()(cairo_t* painter) const { cairo_destroy(painter); }
};
using Handle = std::unique_ptr<RsvgHandle, Unref>;
using Surface = std::unique_ptr<cairo_surface_t, Unref>;
using Painter = std::unique_ptr<cairo_t, Unref>;

// Takes over the error: the message is copied first, because it is freed along with it.
[[noreturn]] void Fail(const std::string& what, GError* error) {
    const std::string reason = error ? error->message : "unknown reason";
    if (error) g_error_free(error);
    throw std::runtime_error(what + ": " + reason);
}

// The text comes from memory without a base path, so an SVG can't draw in other files by relative
// paths. Each call makes its own handle, so paintings on several threads share none.
Handle Parse(const Drawing& drawing) {
    GError* error = nullptr;
    Handle handle(rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(drawing.text.data()), drawing.text.size(), &error));
    if (!handle) Fail(drawing.path, error);
    return handle;
}

// The surface paints into the picture's own memory.
Surface SurfaceOn(Pixels& pixels) {
    // The picture must outlive the surface and keep its size, so callers declare it first. Four
    // bytes a pixel is also the row length that cairo asks for with this format.
    Surface surface(cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(pixels.at.data()), CAIRO_FORMAT_ARGB32, pixels.width,
                                                        pixels.height, pixels.width * 4));
    // On failure cairo returns a surface in an error state, not null.
    if (cairo_surface_status(surface.get()) != CAIRO_STATUS_SUCCESS) throw std::runtime_error("a picture is too large");
    return surface;
}

}  // namespace

Drawing Drawing::Read(const std::string& path) {
    Drawing drawing{path, ReadFile(path), 0, 0};
    const Handle handle = Parse(drawing);
    // This gives no size when width and height are missing or percentages. Then the viewBox
    // counts: "0 0 300 200" makes the drawing 300 x 200.
    if (!rsvg_handle_get_intrinsic_size_in_pixels(handle.get(), &drawing.width, &drawing.height)) {
        gboolean hasBox = FALSE;
        RsvgRectangle box{};
        rsvg_handle_get_intrinsic_dimensions(handle.get(), nullptr, nullptr, nullptr, nullptr, &hasBox, &box);
        if (hasBox) drawing.width = box.width, drawing.height = box.height;
    }
    if (drawing.width <= 0 || drawing.height <= 0) throw std::runtime_error(path + ": the root needs a width and a height");
    return drawing;
}

// A plain search in the root's tag. The space before the name keeps "width" from matching
// "stroke-width"; the value must stand in double quotes right after the equals sign. A missing
// attribute and an empty one both give an empty string. The 3 skips the space, the equals sign and
// the opening quote.
std::string Drawing::Attribute(const std::string& name) const {
    const std::size_t root = text.find("<svg");
    const std::string_view tag = std::string_view(text).substr(root, text.find('>', root) - root);
    const std::size_t at = tag.find(" " + name + "=\"");
    if (at == tag.npos) return {};
    const std::size_t begin = at + name.size() + 3;
    return std::string(tag.substr(begin, tag.find('"', begin) - begin));
}

Pixels Drawing::Paint(int across, int down) const {
    const Handle handle = Parse(*this);
    Pixels pixels(across, down);
    const Surface surface = SurfaceOn(pixels);
    const Painter painter(cairo_create(surface.get()));
    // Each axis has its own factor, so the caller must keep the proportions or the drawing is
    // stretched. After this, sizes are in the drawing's own units, as whole is.
    cairo_scale(painter.get(), across / width, down / height);
    const RsvgRectangle whole{0, 0, width, height};
    GError* error = nullptr;
    if (!rsvg_handle_render_document(handle.get(), painter.get(), &whole, &error)) Fail(path, error);
    // Cairo may hold painting back; the pixels may be read directly only after this.
    cairo_surface_flush(surface.get());
    return pixels;
}

Pixels Emoji(const std::string& characters) {
    // Opened at the first call and kept until the program ends. All calls share this font and
    // SDL_ttf doesn't guard it, so call Emoji from one thread, as bake_questions does before it
    // starts OnAllCores.
    static TTF_Font* const font = [] {
        if (TTF_Init() != 0) throw std::runtime_error(TTF_GetError());
        TTF_Font* opened = TTF_OpenFont(EmojiFont, EmojiFontSize);
        if (!opened) throw std::runtime_error(TTF_GetError());
        return opened;
    }();
    SDL_Surface* glyphs = TTF_RenderUTF8_Blended(font, characters.c_str(), {255, 255, 255, 255});
    if (!glyphs) throw std::runtime_error("'" + characters + "': " + TTF_GetError());
    Pixels pixels(glyphs->w, glyphs->h);
    for (int y = 0; y < glyphs->h; ++y) {
        const auto* row = reinterpret_cast<const std::uint32_t*>(static_cast<const char*>(glyphs->pixels) + y * glyphs->pitch);
        for (int x = 0; x < glyphs->w; ++x) {
            const std::uint32_t c = row[x], alpha = c >> 24;
            std::uint32_t result = alpha << 24;
            // SDL's colours aren't multiplied by alpha yet. The 127 rounds to the nearest: 201 at
            // alpha 128 gives (25728 + 127) / 255 = 101.
            for (int shift : {0, 8, 16}) result |= (((c >> shift & 255) * alpha + 127) / 255) << shift;
            pixels.Row(y)[x] = result;
        }
    }
    SDL_FreeSurface(glyphs);
    if (std::all_of(pixels.at.begin(), pixels.at.end(), [](std::uint32_t c) { return c >> 24 == 0; }))
        throw std::runtime_error("the emoji font has no '" + characters + "'");
    return pixels;
}

Pixels Resized(const Pixels& from, int width, int height) {
    Pixels copy = from, pixels(width, height);
    const Surface source = SurfaceOn(copy), surface = SurfaceOn(pixels);
    const Painter painter(cairo_create(surface.get()));
    // The scale must be set before the source, since cairo fixes a source to the scale in force
    // when it is set.
    cairo_scale(painter.get(), double(width) / from.width, double(height) / from.height);
    cairo_set_source_surface(painter.get(), source.get(), 0, 0);
    cairo_pattern_set_filter(cairo_get_source(painter.get()), CAIRO_FILTER_BEST);
    cairo_paint(painter.get());
    cairo_surface_flush(surface.get());
    return pixels;
}

// Changes under in place, blending by alpha. What falls outside it is cut off, so x and y may be
// negative. The copy is there because SurfaceOn needs a picture it may write to.
void Lay(Pixels& under, const Pixels& over, int x, int y) {
    Pixels copy = over;
    const Surface source = SurfaceOn(copy), surface = SurfaceOn(under);
    const Painter painter(cairo_create(surface.get()));
    cairo_set_source_surface(painter.get(), source.get(), x, y);
    cairo_paint(painter.get());
    cairo_surface_flush(surface.get());
}

void WritePng(const std::string& path, const Pixels& pixels, bool forAnyViewer) {
    const bool opaque = std::all_of(pixels.at.begin(), pixels.at.end(), [](std::uint32_t c) { return c >> 24 == 255; });
    std::vector<std::uint8_t> bytes;
    bytes.reserve(pixels.at.size() * 4);
    for (const std::uint32_t c : pixels.at) {
        const std::uint32_t alpha = c >> 24;
        for (int shift : {16, 8, 0}) {
            const std::uint32_t part = c >> shift & 255;
            // For ordinary viewers alpha is divided out again: 101 at alpha 128 gives (25755 + 64)
            // / 128 = 201. Otherwise the multiplied colours are stored as they are, for a reader
            // that expects them so. Alpha 0 can't be divided by, and min keeps a colour above its
            // alpha from wrapping round in a byte.
            bytes.push_back(std::uint8_t(forAnyViewer && alpha ? std::min(255u, (part * 255 + alpha / 2) / alpha) : part));
        }
        if (!opaque) bytes.push_back(std::uint8_t(alpha));
    }
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(pixels.width);
    image.height = png_uint_32(pixels.height);
    image.format = opaque ? PNG_FORMAT_RGB : PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST;
    if (!png_image_write_to_file(&image, path.c_str(), 0, bytes.data(), 0, nullptr)) throw std::runtime_error(path + ": " + image.message);
}

// Threads, the caller's among them, draw the next number from a shared counter, so f runs in
// parallel and in no fixed order. The first exception is kept and the counter set to count: calls
// under way finish, no new ones start, and the caller gets the exception. Where the number of
// cores is unknown, it is 0 and the caller does all the work.
void OnAllCores(int count, const std::function<void(int)>& f) {
    std::atomic<int> next = 0;
    std::exception_ptr fault;
    std::mutex guard;
    const auto work = [&] {
        for (int i; (i = next++) < count;) {
            try {
                f(i);
            } catch (...) {
                const std::lock_guard<std::mutex> lock(guard);
                if (!fault) fault = std::current_exception();
                next = count;
            }
        }
    };
    std::vector<std::thread> others;
    for (unsigned i = 1; i < std::thread::hardware_concurrency(); ++i) others.emplace_back(work);
    work();
    // All must have ended before the exception leaves, since they use this function's locals.
    for (std::thread& other : others) other.join();
    if (fault) std::rethrow_exception(fault);
}

std::string ReadFile(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) throw std::runtime_error("can't read " + path);
    return {std::istreambuf_iterator<char>(file), {}};
}

void WriteFile(const std::string& path, const std::string& text) {
    const std::string fresh = path + ".tmp";
    std::ofstream file(fresh, std::ios::binary);
    file << text;
    // Closing writes out what is still buffered, so the check comes after it. Only a complete file
    // is renamed to path; after a failed write the old one is still there.
    file.close();
    if (!file) throw std::runtime_error("can't write " + fresh);
    std::filesystem::rename(fresh, path);
}

}  // namespace Bake
