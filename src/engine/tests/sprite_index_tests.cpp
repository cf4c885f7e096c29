/*
 * Loads a sprite index from a text file and checks the lookup by name, the choice of a level by
 * drawn size and the messages for damaged text.
 */
#include "engine/sprite_index.h"

#include <gtest/gtest.h>

#include <unistd.h>

#include <filesystem>
#include <fstream>

namespace Vandrel {
namespace {

// A folder with an index of the text given, gone at the end.
struct Folder {
    // The process id keeps two runs apart. Within one run the path stays the same, so one Folder
    // must be gone before the next is made.
    std::string path = (std::filesystem::temp_directory_path() / ("sprite_index_" + std::to_string(getpid()))).string();
    explicit Folder(const std::string& text) {
        std::filesystem::create_directories(path);
        // The stream is a temporary and closes at the end of this statement, so the text is on
        // disk before Load reads it.
        std::ofstream(path + "/sprites.txt") << text;
    }
    ~Folder() { std::filesystem::remove_all(path); }
};

const std::string Pages = "page pages/a.png 1024 512\npage pages/b.png 200 200\n";
// A level gives its page, counted from 0, then x, y, width, height and scale: 375 of 400 is
// 0.9375.
const std::string Fox = "sprite art/fox 400 200\nlevel 0 1 1 375 188 0.9375\nlevel 0 400 1 188 94 0.46875\nlevel 1 1 1 94 47 0.234375\n";

TEST(SpriteIndex, FindsASpriteAndTheLevelForItsSizeOnScreen) {
    const Folder folder(Pages + Fox + "sprite ui/card 320 320 slices 10 20 30 40\nlevel 1 0 0 150 150 0.46875\n");
    const SpriteIndex index = SpriteIndex::Load(folder.path);
    EXPECT_FALSE(index.Find("art/fo"));
    // The slices read left, top, right, bottom.
    EXPECT_EQ(index.At(*index.Find("ui/card")).borders, (Edges{.left = 10, .bottom = 40, .right = 30, .top = 20}));
    const SpriteRecord& fox = index.At(*index.Find("art/fox"));
    // A level may be stretched a little: 205 on 188 is 9% and passes, 210 is nearly 12% and takes
    // the next larger one. Beyond either end the largest or smallest serves.
    const std::pair<float, int> drawn[] = {{5000, 375}, {375, 375}, {210, 375}, {205, 188}, {100, 94}, {10, 94}};
    for (const auto& [width, level] : drawn) EXPECT_EQ(fox.LevelFor(Vec2{width, width / 2}).width, level) << "drawn " << width << " wide";
}

TEST(SpriteIndex, ADamagedIndexIsRefusedWithItsLine) {
    const std::pair<std::string, const char*> damaged[] = {
        {Pages + "sprite a 10 10\nlevel 1 150 0 51 10 1\n", ":4: outside its page"},
        {Pages + "sprite a 10 10\nlevel 2 0 0 10 10 1\n", ":4: no such page"},
        {Pages + "sprite a 10 10\nlevel 0 0 0 10\n", ":4: a number is missing"},
        {Pages + Fox + "sprite art/bear 10 10\n", ":7: the sprites aren't sorted"},
        {Pages + "sprite a 10 10\n", "the last sprite has no level"},
    };
    for (const auto& [text, reason] : damaged) {
        const Folder folder(text);
        try {
            SpriteIndex::Load(folder.path);
            ADD_FAILURE() << "accepted: " << text;
        } catch (const std::runtime_error& error) {
            EXPECT_NE(std::string(error.what()).find(reason), std::string::npos) << error.what();
        }
    }
}

}  // namespace
}  // namespace Vandrel
