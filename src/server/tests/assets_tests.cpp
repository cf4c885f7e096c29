#include "server/assets_check.h"

#include <gtest/gtest.h>

#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <iterator>

namespace Vandrel::Server {
namespace {

namespace fs = std::filesystem;

// Whoever edits the data reads where the fault is, by script/check and at the start.
TEST(ServerAssets, NameFileAndLineOfWhatIsWrong) {
    const struct {
        const char *file, *from, *to;  // the first of these texts becomes that
        const char* told;
    } cases[] = {
        {"Server/store.json", "\"name\"", "\"nome\"", "\"name\" is missing"},
        {"Server/economy.json", "\"coins\": 300", "\"coins\": \"300\"", "\"coins\": expected a whole number, found a text"},
        {"Server/prizes.json", "\"others\": [", "\"others\": [{\"coins\": 1}], \"spare\": [", "beside each prize two others must be left to show"},
        {"Levels/levels.json", "\"Streak\",", "\"Strike\",", "levelType has an unknown name"},
        {"questions/topics/space.jsonl", "\"a\":", "\"b\":", "\"a\" is missing"},
    };
    const fs::path assets = fs::path(testing::TempDir()) / ("assets-" + std::to_string(getpid()));
    for (const char* folder : {"Server", "Levels", "questions"}) {
        fs::create_directories(assets);
        fs::copy(fs::path(HOUSE_ASSETS) / folder, assets / folder, fs::copy_options::recursive);
    }
    for (const auto& c : cases) {
        std::ifstream file(assets / c.file);
        const std::string text{std::istreambuf_iterator<char>(file), {}};
        const std::size_t at = text.find(c.from);
        ASSERT_NE(at, text.npos) << c.file << " has no " << c.from;
        std::ofstream(assets / c.file) << std::string(text).replace(at, std::strlen(c.from), c.to);
        const auto line = 1 + std::count(text.begin(), text.begin() + std::ptrdiff_t(at), '\n');

        const std::vector<JsonError> faults = FaultsInAssets(assets);
        ASSERT_EQ(faults.size(), 1u) << c.file;
        EXPECT_EQ(std::string(faults[0].what()), std::string(c.file) + ":" + std::to_string(line) + ": " + c.told);
        std::ofstream(assets / c.file) << text;
    }
    fs::remove_all(assets);
}

}  // namespace
}  // namespace Vandrel::Server
