// Turns drawings into texture pages:   bake ASSETS OUT
//
//   Sprites/**/*.svg    one sprite each; its root's width and height are its size in stage units at its largest use,
//                       data-slice="left top right bottom" marks the borders that keep their size;
//                       data-bleed="left top right bottom" what reaches beyond the rectangle that templates give it
//                       data-colours="danger gold ..." makes NAME-danger, NAME-gold ... of a drawing in primary colours:
//                       each colour of that family in the palette becomes the other family's
//                       shapes with data-once="" are the sun and its like: NAME-beside, for scenery's mirror images, has
//                       only the light that they throw over its edges
//   Sprites/emoji.txt   NAME CHARACTER: glyphs of the colour-emoji font, as emoji/NAME
//   Sprites/sizes.txt   NAME WIDTH: sizes in use that differ from the drawing's own
//   palette.txt         NAME COLOUR
//   OUT/sprites.txt     where each sprite lies: read by engine/sprite_index.h
//   OUT/pages/*.png     premultiplied with their alpha
//
// A folder whose files are as they were at the last time is left alone.
#include "pixels.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <map>
#include <set>
#include <sstream>
#include <stdexcept>

namespace fs = std::filesystem;

namespace {

using Bake::Pixels;

constexpr int Version = 4;               // a new one bakes everything anew
constexpr double LargestScale = 0.9375;  // pixels a stage unit in a window 1920 high; level 1 serves one of 960
constexpr int SmallestSide = 32;         // pixels; smaller levels aren't worth keeping
constexpr int PageSide = 256;
constexpr int OwnPage = 128 * 128;  // pixels from which a picture gets a page of its own: nothing is read along that isn't shown
constexpr double EmojiWidth = 150;

struct Sprite {
    std::string name;
    Bake::Drawing drawing;
    std::string emoji;
    double width = 0, height = 0;  // stage units
    std::string slices, bleed;     // "left top right bottom", or empty
    struct Level {
        double scale;
        Pixels pixels;
        int page = 0, x = 0, y = 0;
    };
    std::vector<Level> levels;
};

struct Page {
    std::string file;
    int width = 0, height = 0;
    std::vector<Sprite::Level*> parts;
    bool single = false;
};

struct Folder {
    std::string name;  // path below SPRITES; "emoji" for the glyphs
    std::vector<std::string> drawings;
    std::string emoji;
};

using Palette = std::map<std::string, std::string>;

Palette ReadPalette(const std::string& path) {
    Palette palette;
    std::istringstream lines(Bake::ReadFile(path));
    for (std::string line, name, colour; std::getline(lines, line);)
        if (std::istringstream words(line); words >> name >> colour && name[0] != '#') palette[name] = colour;
    return palette;
}

std::string InColoursOf(const std::string& family, std::string drawing, const Palette& palette) {
    std::map<std::string, std::string> swapped;
    for (const char* part : {".light", ".face", ".shade", ".lip", ".edge"}) {
        if (!palette.count(family + part)) throw std::runtime_error("the palette has no " + family + part);
        swapped[palette.at(std::string("primary") + part)] = palette.at(family + part);
    }
    for (std::size_t at = drawing.find('#'); at != drawing.npos; at = drawing.find('#', at + 1))
        if (const auto found = swapped.find(drawing.substr(at + 1, 6)); found != swapped.end()) drawing.replace(at + 1, 6, found->second);
    return drawing;
}

// Each such shape lies beyond both edges, as far as it was within them: there the light goes on as it comes.
std::string Beside(std::string drawing, double width) {
    const std::string mark = " data-once=\"\"";
    for (std::size_t at = drawing.find(mark); at != drawing.npos; at = drawing.find(mark, at)) {
        const std::size_t from = drawing.rfind('<', at), end = drawing.find("/>", at) + 2;
        const std::string shape = drawing.substr(from, at - from) + drawing.substr(at + mark.size(), end - at - mark.size());
        const std::string beyond = "<g transform=\"scale(-1 1)\">" + shape + "</g><g transform=\"translate(" + std::to_string(2 * width) +
                                   " 0) scale(-1 1)\">" + shape + "</g>";
        drawing.replace(from, end - from, beyond);
        at = from + beyond.size();
    }
    return drawing;
}

std::map<std::string, double> ReadSizes(const std::string& path) {
    std::map<std::string, double> sizes;
    if (!fs::exists(path)) return sizes;
    std::istringstream lines(Bake::ReadFile(path));
    std::string line;
    for (int number = 1; std::getline(lines, line); ++number) {
        std::istringstream words(line.substr(0, line.find('#')));
        std::string name;
        double width = 0;
        if (!(words >> name)) continue;
        if (!(words >> width) || width <= 0) throw std::runtime_error(path + ":" + std::to_string(number) + ": NAME WIDTH is expected");
        sizes[name] = width;
    }
    return sizes;
}

void CheckEdges(const Sprite& sprite, const std::string& edges) {
    if (edges.empty()) return;
    std::istringstream words(edges);
    double sides[4];
    for (double& side : sides)
        if (!(words >> side) || side < 0) throw std::runtime_error(sprite.drawing.path + ": data-slice and data-bleed need four distances");
    if (sides[0] + sides[2] >= sprite.width || sides[1] + sides[3] >= sprite.height)
        throw std::runtime_error(sprite.drawing.path + ": data-slice or data-bleed leaves no middle");
}

void PlanLevels(Sprite& sprite) {
    for (double scale = LargestScale;; scale /= 2) {
        const int width = std::max(1, int(std::lround(sprite.width * scale))), height = std::max(1, int(std::lround(sprite.height * scale)));
        const std::size_t done = sprite.levels.size();
        if (done >= 2 && (!sprite.slices.empty() || std::max(width, height) < SmallestSide)) return;
        sprite.levels.push_back({scale, Pixels(width, height), 0, 0, 0});
    }
}

std::vector<Sprite> ReadSprites(const Folder& folder, const std::map<std::string, double>& sizes, const Palette& palette) {
    std::vector<Sprite> sprites;
    for (const std::string& path : folder.drawings) {
        Sprite sprite;
        sprite.name = (folder.name.empty() ? "" : folder.name + "/") + fs::path(path).stem().string();
        sprite.drawing = Bake::Drawing::Read(path);
        sprite.width = sprite.drawing.width, sprite.height = sprite.drawing.height;
        sprite.slices = sprite.drawing.Attribute("data-slice");
        sprite.bleed = sprite.drawing.Attribute("data-bleed");
        const std::string colours = sprite.drawing.Attribute("data-colours");
        if (colours.empty()) sprites.push_back(sprite);
        if (sprite.drawing.text.find(" data-once=") != std::string::npos) {
            sprites.push_back(sprite);
            sprites.back().name += "-beside";
            sprites.back().drawing.text = Beside(sprite.drawing.text, sprite.width);
        }
        std::istringstream families(colours);
        for (std::string family; families >> family;) {
            sprites.push_back(sprite);
            sprites.back().name += "-" + family;
            sprites.back().drawing.text = InColoursOf(family, sprite.drawing.text, palette);
        }
    }
    std::istringstream lines(folder.emoji);
    std::string line, name;
    while (std::getline(lines, line)) {
        std::istringstream words(line.substr(0, line.find('#')));
        if (!(words >> name)) continue;
        Sprite sprite;
        sprite.name = "emoji/" + name;
        if (!(words >> sprite.emoji)) throw std::runtime_error("emoji.txt: NAME CHARACTER is expected, not '" + line + "'");
        sprite.width = EmojiWidth, sprite.height = EmojiWidth * 128 / 136;
        sprites.push_back(std::move(sprite));
    }
    for (Sprite& sprite : sprites) {
        if (sprite.name.find(' ') != std::string::npos) throw std::runtime_error("a space in the name of '" + sprite.name + "'");
        if (const auto size = sizes.find(sprite.name); size != sizes.end()) {
            if (!sprite.slices.empty() || !sprite.bleed.empty())
                throw std::runtime_error("sizes.txt: " + sprite.name + " has borders in its own units and keeps its size");
            sprite.height *= size->second / sprite.width;
            sprite.width = size->second;
        }
        CheckEdges(sprite, sprite.slices);
        CheckEdges(sprite, sprite.bleed);
        PlanLevels(sprite);
    }
    return sprites;
}

// Level 0, level 1 and all smaller ones have pages of their own, so that a window reads only what it shows.
std::vector<Page> Pack(const std::string& prefix, std::vector<Sprite>& sprites) {
    std::vector<Page> pages;
    for (std::size_t kind = 0; kind < 3; ++kind) {
        std::vector<Sprite::Level*> parts;
        for (Sprite& sprite : sprites)
            for (std::size_t i = kind; i < (kind < 2 ? std::min(kind + 1, sprite.levels.size()) : sprite.levels.size()); ++i)
                parts.push_back(&sprite.levels[i]);
        // In rows, the highest first.
        std::stable_sort(parts.begin(), parts.end(), [](const auto* a, const auto* b) { return a->pixels.height > b->pixels.height; });
        int shared = -1, x = 0, y = 0, row = 0;
        for (Sprite::Level* part : parts) {
            const int width = part->pixels.width + 2, height = part->pixels.height + 2;  // with a border against bleeding
            if (part->pixels.width * part->pixels.height >= OwnPage || width > PageSide || height > PageSide) {
                part->page = int(pages.size());
                pages.push_back({"", part->pixels.width, part->pixels.height, {part}, true});
                continue;
            }
            if (x + width > PageSide) x = 0, y += row, row = 0;
            if (shared < 0 || y + height > PageSide) {
                shared = int(pages.size());
                pages.emplace_back();
                x = y = row = 0;
            }
            Page& page = pages[std::size_t(shared)];
            part->page = shared, part->x = x + 1, part->y = y + 1;
            page.parts.push_back(part);
            x += width, row = std::max(row, height);
            page.width = std::max(page.width, x), page.height = std::max(page.height, y + height);
        }
    }
    for (std::size_t i = 0; i < pages.size(); ++i) pages[i].file = "pages/" + prefix + "-" + std::to_string(i + 1) + ".png";
    return pages;
}

void Save(const std::string& out, Page& page) {
    if (page.single) return Bake::WritePng(out + "/" + page.file, page.parts[0]->pixels);
    Pixels whole(page.width, page.height);
    for (const Sprite::Level* part : page.parts) {
        const Pixels& p = part->pixels;
        for (int y = -1; y <= p.height; ++y) {
            const std::uint32_t* from = p.Row(std::clamp(y, 0, p.height - 1));
            std::uint32_t* to = whole.Row(part->y + y) + part->x;
            std::copy(from, from + p.width, to);
            to[-1] = from[0], to[p.width] = from[p.width - 1];
        }
    }
    Bake::WritePng(out + "/" + page.file, whole);
}

// Its part of the index: pages are numbered from 0 until all folders are joined.
std::string BakeFolder(const Folder& folder, const std::map<std::string, double>& sizes, const Palette& palette, const std::string& out,
                       const std::string& prefix) {
    std::vector<Sprite> sprites = ReadSprites(folder, sizes, palette);
    std::vector<std::pair<Sprite*, Sprite::Level*>> work;
    for (Sprite& sprite : sprites)
        for (Sprite::Level& level : sprite.levels) work.emplace_back(&sprite, &level);
    std::stable_sort(work.begin(), work.end(), [](const auto& a, const auto& b) { return a.second->pixels.at.size() > b.second->pixels.at.size(); });
    std::map<std::string, Pixels> glyphs;
    for (const Sprite& sprite : sprites)
        if (!sprite.emoji.empty()) glyphs[sprite.name] = Bake::Emoji(sprite.emoji);
    Bake::OnAllCores(int(work.size()), [&](int i) {
        const Sprite& sprite = *work[std::size_t(i)].first;
        Pixels& pixels = work[std::size_t(i)].second->pixels;
        pixels = sprite.emoji.empty() ? sprite.drawing.Paint(pixels.width, pixels.height)
                                      : Bake::Resized(glyphs.at(sprite.name), pixels.width, pixels.height);
    });
    std::vector<Page> pages = Pack(prefix, sprites);
    Bake::OnAllCores(int(pages.size()), [&](int i) { Save(out, pages[std::size_t(i)]); });

    std::ostringstream index;
    for (const Page& page : pages) index << "page " << page.file << ' ' << page.width << ' ' << page.height << '\n';
    for (const Sprite& sprite : sprites) {
        index << "sprite " << sprite.name << ' ' << sprite.width << ' ' << sprite.height;
        if (!sprite.slices.empty()) index << " slices " << sprite.slices;
        if (!sprite.bleed.empty()) index << " bleed " << sprite.bleed;
        index << '\n';
        for (const Sprite::Level& level : sprite.levels)
            index << "level " << level.page << ' ' << level.x << ' ' << level.y << ' ' << level.pixels.width << ' ' << level.pixels.height << ' '
                  << level.scale << '\n';
    }
    return index.str();
}

std::vector<Folder> FindFolders(const std::string& sprites) {
    std::map<std::string, Folder> folders;
    for (const fs::directory_entry& file : fs::recursive_directory_iterator(sprites)) {
        if (file.path().extension() != ".svg") continue;
        const std::string name = fs::relative(file.path().parent_path(), sprites).string();
        Folder& folder = folders[name == "." ? "" : name];
        folder.name = name == "." ? "" : name;
        folder.drawings.push_back(file.path().string());
    }
    if (fs::exists(sprites + "/emoji.txt")) {
        if (folders.count("emoji")) throw std::runtime_error("the folder emoji/ is kept for the glyphs of emoji.txt");
        folders["emoji"] = {"emoji", {}, Bake::ReadFile(sprites + "/emoji.txt")};
    }
    std::vector<Folder> all;
    for (auto& [name, folder] : folders) {
        std::sort(folder.drawings.begin(), folder.drawings.end());
        all.push_back(std::move(folder));
    }
    return all;
}

std::string MarkOf(const Folder& folder, const std::map<std::string, double>& sizes, const Palette& palette) {
    std::uint64_t mark = 1469598103934665603u + Version;
    const auto mix = [&](const std::string& text) {
        for (const char c : text) mark = (mark ^ std::uint8_t(c)) * 1099511628211u;
        mark = (mark ^ 256) * 1099511628211u;
    };
    for (const std::string& path : folder.drawings) mix(fs::path(path).filename().string()), mix(Bake::ReadFile(path));
    mix(folder.emoji);
    for (const auto& [name, colour] : palette) mix(name + " " + colour);
    for (const auto& [name, width] : sizes)
        if (fs::path(name).parent_path() == folder.name) mix(name + " " + std::to_string(width));
    return std::to_string(mark);
}

void BakeAll(const std::string& assets, const std::string& out) {
    fs::create_directories(out + "/pages");
    const std::string sprites = assets + "/Sprites";
    const Palette palette = ReadPalette(assets + "/palette.txt");
    const std::map<std::string, double> sizes = ReadSizes(sprites + "/sizes.txt");
    std::set<std::string> kept;
    std::string pages;
    std::map<std::string, std::string> records;  // by name
    int pageCount = 0, baked = 0;
    for (const Folder& folder : FindFolders(sprites)) {
        std::string prefix = folder.name.empty() ? "top" : folder.name;
        std::replace(prefix.begin(), prefix.end(), '/', '.');
        const std::string part = out + "/pages/" + prefix + ".txt", mark = "# " + MarkOf(folder, sizes, palette) + "\n";
        std::string index = fs::exists(part) ? Bake::ReadFile(part) : "";
        if (!index.starts_with(mark)) {
            index = mark + BakeFolder(folder, sizes, palette, out, prefix);
            Bake::WriteFile(part, index);
            ++baked;
        }
        kept.insert(part);
        const int before = pageCount;
        std::string* record = nullptr;
        std::istringstream lines(index);
        for (std::string line; std::getline(lines, line);) {
            if (line.starts_with("page ")) {
                pages += line + "\n";
                ++pageCount;
                kept.insert(out + "/" + line.substr(5, line.find(' ', 5) - 5));
            } else if (line.starts_with("sprite ")) {
                record = &records[line.substr(7, line.find(' ', 7) - 7)];
                *record = line + "\n";
            } else if (line.starts_with("level ")) {
                const std::size_t rest = line.find(' ', 6);
                *record += "level " + std::to_string(before + std::stoi(line.substr(6))) + line.substr(rest) + "\n";
            }
        }
    }
    for (const auto& [name, width] : sizes)
        if (!records.count(name)) throw std::runtime_error("sizes.txt: there is no sprite " + name);
    std::string all =
        "# page FILE WIDTH HEIGHT; sprite NAME WIDTH HEIGHT [slices LEFT TOP RIGHT BOTTOM] [bleed ...], in stage units;\n"
        "# level PAGE X Y WIDTH HEIGHT SCALE, in pixels, premultiplied\n" +
        pages;
    for (const auto& [name, record] : records) all += record;
    Bake::WriteFile(out + "/sprites.txt", all);
    std::vector<fs::path> strays;
    for (const fs::directory_entry& file : fs::directory_iterator(out + "/pages"))
        if (!kept.count(file.path().string())) strays.push_back(file.path());
    for (const fs::path& stray : strays) fs::remove(stray);
    std::printf("%zu sprites on %d pages; %d folders baked anew\n", records.size(), pageCount, baked);
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        std::fprintf(stderr, "usage: bake ASSETS OUT\n");
        return 2;
    }
    try {
        BakeAll(arguments[1], arguments[2]);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
