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

}  // namespace
}  // namespace Vandrel
