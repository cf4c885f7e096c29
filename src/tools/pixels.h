#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

// What the baking tools share: pictures in memory, drawings that become pictures, and PNG files.
namespace Bake {

struct Pixels {
    int width = 0, height = 0;
    std::vector<std::uint32_t> at;  // alpha, red, green, blue from the highest byte; premultiplied

    Pixels() = default;
    Pixels(int w, int h) : width(w), height(h), at(std::size_t(w) * std::size_t(h)) {}
    std::uint32_t* Row(int y) { return at.data() + std::size_t(y) * std::size_t(width); }
    const std::uint32_t* Row(int y) const { return at.data() + std::size_t(y) * std::size_t(width); }
};

// An SVG file.
struct Drawing {
    std::string path;
    std::string text;
    double width = 0, height = 0;  // of its root, or of its view box

    static Drawing Read(const std::string& path);          // throws, naming the file
    std::string Attribute(const std::string& name) const;  // of the root; empty if it has none
    Pixels Paint(int width, int height) const;             // the whole drawing over so many pixels; any thread
};

// A row of glyphs of the colour-emoji font, 136 x 128 pixels each. Main thread only.
Pixels Emoji(const std::string& characters);

// The same picture at another size, smooth both ways.
Pixels Resized(const Pixels& from, int width, int height);
// Lays one picture over another.
void Lay(Pixels& under, const Pixels& over, int x, int y);

// Premultiplied colours are stored as they are, unless a viewer other than the game should show them.
void WritePng(const std::string& path, const Pixels& pixels, bool forAnyViewer = false);

// Calls f(0) to f(count - 1) on all cores. Throws what the first failing call threw.
void OnAllCores(int count, const std::function<void(int)>& f);

std::string ReadFile(const std::string& path);
void WriteFile(const std::string& path, const std::string& text);  // whole or not at all

}  // namespace Bake
