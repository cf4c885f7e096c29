// The baking tool as the build runs it, on a few small drawings.
#include "engine/sprite_index.h"

#include <gtest/gtest.h>
#include <png.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

namespace fs = std::filesystem;
using Vandrel::SpriteIndex;
using Vandrel::SpriteLevel;

namespace {

// A file that cannot be opened reads as an empty string.
std::string Read(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

// Each test gets a small project of its own, written by the constructor and deleted by the
// destructor. The process number in the folder's name keeps test programs that run at the same
// time apart.
class Baking : public testing::Test {
protected:
    fs::path folder = fs::temp_directory_path() / ("bake_" + std::to_string(getpid()));

    Baking() {
        // The two families differ only in their face colour, so one pixel of face.svg tells which
        // of them it was painted in.
        Write("palette.txt",
              "primary.light 111111\nprimary.face 55D02F\nprimary.shade 222222\nprimary.lip 333333\nprimary.edge 444444\n"
              "danger.light 111111\ndanger.face FF0000\ndanger.shade 222222\ndanger.lip 333333\ndanger.edge 444444\n");
        Write("Sprites/ui/face.svg",
              Svg(64, 64, R"(data-colours="primary danger" data-slice="16 8 16 8")", R"(<rect width="64" height="64" fill="#55D02F"/>)"));
        Write("Sprites/art/glass.svg", Svg(128, 64, "", R"(<rect width="128" height="64" fill="#FFFFFF" fill-opacity="0.5"/>)"));
    }
    ~Baking() override { fs::remove_all(folder); }

    static std::string Svg(int width, int height, const std::string& more, const std::string& shapes) {
        return "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"" + std::to_string(width) + "\" height=\"" + std::to_string(height) + "\" " + more +
               ">" + shapes + "</svg>";
    }
    // Directories come first because an ofstream does not make them. An existing file is replaced,
    // which is how a test changes a drawing between two bakes.
    void Write(const std::string& path, const std::string& text) const {
        fs::create_directories((folder / path).parent_path());
        std::ofstream(folder / path) << text;
    }
    // What the tool says; its exit code goes to `code`.
    std::string Bake(const std::string& out = "baked", int* code = nullptr) const {
        // std::system gives a wait status rather than the bare exit code, so callers compare it
        // only with zero.
        const int result = std::system(
            (std::string(BAKE) + " " + folder.string() + " " + (folder / out).string() + " >" + (folder / "said").string() + " 2>&1").c_str());
        // Whoever passes no `code` expects success; a failure then reports all that the tool
        // printed, and the test goes on.
        if (code) *code = result;
        else EXPECT_EQ(result, 0) << Read(folder / "said");
        return Read(folder / "said");
    }
    // Red, green, blue, alpha, in hex, of a pixel of the sprite's page; counted from the sprite's corner.
    std::string Pixel(const std::string& name, int x, int y) const {
        const SpriteIndex index = SpriteIndex::Load((folder / "baked").string());
        const SpriteLevel& level = index.At(*index.Find(name)).levels.at(0);
        png_image image{};
        image.version = PNG_IMAGE_VERSION;
        if (!png_image_begin_read_from_file(&image, index.Pages().at(std::size_t(level.page)).file.c_str())) return image.message;
        image.format = PNG_FORMAT_RGBA;
        std::vector<std::uint8_t> bytes(PNG_IMAGE_SIZE(image));
        png_image_finish_read(&image, nullptr, bytes.data(), 0, nullptr);
        char text[9];
        // In a page 100 pixels wide, pixel (30, 30) of a sprite at (2, 2) starts at byte (32 * 100
        // + 32) * 4 = 12928. An x or y of -1 reads the border just outside the sprite.
        const std::uint8_t* p = &bytes[std::size_t((level.y + y) * int(image.width) + level.x + x) * 4];
        std::snprintf(text, sizeof text, "%02X%02X%02X%02X", p[0], p[1], p[2], p[3]);
        return text;
    }
};

TEST_F(Baking, SpritesLieWhereTheIndexSays) {
    Bake();
    EXPECT_EQ(Pixel("ui/face-primary", 30, 30), "55D02FFF");
    EXPECT_EQ(Pixel("ui/face-danger", 30, 30), "FF0000FF");
    EXPECT_EQ(Pixel("ui/face-danger", -1, -1), "FF0000FF") << "no border against bleeding";
    // White at half opacity is stored as 255 * 0.5, rounded to 128 or 80 in hex, in all four
    // channels; not premultiplied, it would read FFFFFF80.
    EXPECT_EQ(Pixel("art/glass", 60, 30), "80808080") << "not premultiplied";
    const SpriteIndex index = SpriteIndex::Load((folder / "baked").string());
    EXPECT_EQ(index.At(*index.Find("ui/face-danger")).borders, (Vandrel::Edges{.left = 16, .bottom = 8, .right = 16, .top = 8}));
}

TEST_F(Baking, WhatThereIsOneOfIsMissingBeside) {
    // The circle spans x from -20 to 100, so 20 pixels of it pass the left edge. The picture
    // beside must be plain blue at 40, where the circle's centre was, yet yellow at 5, close to
    // that edge.
    Write("Sprites/art/sky.svg", Svg(128, 64, "", R"(<rect width="128" height="64" fill="#0000FF"/><circle cx="40" cy="32" r="60" fill="#FFFF00" data-once=""/>)"));
    Bake();
    EXPECT_EQ(Pixel("art/sky", 40, 30), "FFFF00FF");
    EXPECT_EQ(Pixel("art/sky-beside", 40, 30), "0000FFFF");
    EXPECT_EQ(Pixel("art/sky-beside", 5, 30), "FFFF00FF") << "its light ends at the edge";
}

TEST_F(Baking, OnlyChangedFoldersAreBakedAnewAndNothingOldStays) {
    Bake();
    // The space before the number keeps "10 folders" from passing for 0.
    EXPECT_NE(Bake().find(" 0 folders"), std::string::npos);
    Write("Sprites/art/glass.svg", Svg(128, 64, "", R"(<rect width="128" height="64" fill="#0000FF"/>)"));
    EXPECT_NE(Bake().find(" 1 folders"), std::string::npos);
    EXPECT_EQ(Pixel("art/glass", 60, 30), "0000FFFF");
    fs::remove_all(folder / "Sprites/art");
    Bake();
    EXPECT_FALSE(SpriteIndex::Load((folder / "baked").string()).Find("art/glass"));
    // Page files are named after their folder first, so any other beginning is a page left over
    // from art.
    for (const auto& file : fs::directory_iterator(folder / "baked/pages")) EXPECT_EQ(file.path().filename().string().substr(0, 2), "ui");
}

TEST_F(Baking, AFaultyDrawingIsNamed) {
    // In turn: slices of 40 + 40 in a width of 64, a colour family that the palette lacks, a file
    // that breaks off, and a root without any size. Each replaces the one before it.
    const std::pair<std::string, std::string> faults[] = {
        {Svg(64, 64, R"(data-slice="40 0 40 0")", ""), "bad.svg"},
        {Svg(64, 64, R"(data-colours="pink")", ""), "pink"},
        {"<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"4\" height=\"4\"><rect", "bad.svg"},
        {"<svg xmlns=\"http://www.w3.org/2000/svg\"/>", "bad.svg"},
    };
    for (const auto& [drawing, named] : faults) {
        Write("Sprites/ui/bad.svg", drawing);
        int code = 0;
        EXPECT_NE(Bake("baked", &code).find(named), std::string::npos) << drawing << "\nsaid: " << Read(folder / "said");
        EXPECT_NE(code, 0) << drawing;
    }
}

}  // namespace
