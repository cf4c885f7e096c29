#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>

#include "engine/program.h"
#include "foundation/accessor.h"
#include "stand_ins/headless.h"
#include "start.h"

namespace Vandrel {
namespace {

namespace fs = std::filesystem;
const fs::path Source = fs::path(HOUSE_ASSETS) / "../src";

// Whoever asks for something that no wiring file provides learns it only when a player gets there.
TEST(Accessors, AreAllProvided) {
    Program program(Headless());
    JoinFeatures();

    const std::regex name("Accessor<[^{]*\\{\"([A-Za-z.]+)\"\\}");
    int found = 0;
    for (const auto& file : fs::recursive_directory_iterator(Source)) {
        if (file.path().extension() != ".h" || file.path().string().find("/contracts/") == std::string::npos) continue;
        std::ifstream in(file.path());
        for (std::string line; std::getline(in, line);) {
            std::smatch match;
            if (!line.starts_with("inline constexpr") || !std::regex_search(line, match, name)) continue;
            ++found;
            EXPECT_TRUE(AccessorTable::Provided(match[1].str().c_str())) << match[1] << " (" << file.path().filename() << ")";
        }
    }
    EXPECT_GT(found, 50);
}

// A class that fetches its own things hides what it needs, and can't be tested without the rest of the game. Older ones
// do: their number may only fall. Whoever makes it smaller writes the new one here.
TEST(Accessors, AreCalledWhereFeaturesAreJoined) {
    std::map<std::string, int> atMost = {{"audio", 1}, {"board", 46}};
    const std::regex call(R"(\b(Service|Actions|Repository|Event)Provider::\w+\(\))");
    std::map<std::string, int> calls;
    std::map<std::string, std::string> where;
    for (const auto& file : fs::recursive_directory_iterator(Source)) {
        const fs::path path = fs::relative(file.path(), Source);
        const std::string feature = path.begin()->string(), name = path.filename().string();
        const bool joins = feature == "app" || feature == "testing" || name.starts_with("register");
        if (joins || (path.extension() != ".h" && path.extension() != ".cpp") || path.string().find("/tests/") != std::string::npos) continue;
        int inFile = 0;
        std::ifstream in(file.path());
        for (std::string line; std::getline(in, line);) {
            line.resize(std::min(line.size(), line.find("//")));
            inFile += int(std::distance(std::sregex_iterator(line.begin(), line.end(), call), {}));
        }
        if (inFile == 0) continue;
        calls[feature] += inFile;
        where[feature] += "\n  " + path.string() + ": " + std::to_string(inFile);
    }
    for (const auto& [feature, count] : calls)
        EXPECT_LE(count, atMost[feature]) << "src/" << feature << " calls more accessors in the middle of classes than before. Call the new one in "
                                          << "register.cpp, and hand the class what it answers (docs/design.md)." << where[feature];
}

}  // namespace
}  // namespace Vandrel
