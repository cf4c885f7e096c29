#include <gtest/gtest.h>

#include <fstream>
#include <regex>

#include "engine/program.h"
#include "foundation/accessor.h"
#include "stand_ins/headless.h"
#include "start.h"

namespace Vandrel {
namespace {

// All accessors that something in this program asks for: their names stand in its file, each with a zero behind it.
std::set<std::string> AccessorsInUse() {
    std::ifstream file("/proc/self/exe", std::ios::binary);
    const std::string program(std::istreambuf_iterator<char>(file), {});
    const std::regex name("(Service|Actions|Repository|Event)Provider\\.[A-Za-z]+");
    std::set<std::string> found;
    for (std::size_t dot = 0; (dot = program.find("Provider.", dot)) != std::string::npos; ++dot) {
        const std::size_t begin = program.rfind('\0', dot) + 1;
        const std::string text = program.c_str() + begin;
        if (std::regex_match(text, name)) found.insert(text);
    }
    return found;
}

// Whoever asks for something that nobody provides learns it only when a player gets there.
TEST(Accessors, AreAllProvided) {
    Program program(Headless());
    JoinFeatures();
    const std::set<std::string> inUse = AccessorsInUse();
    EXPECT_GT(inUse.size(), 50u);
    for (const std::string& name : inUse) EXPECT_TRUE(AccessorTable::Provided(name.c_str())) << name;
}

}  // namespace
}  // namespace Vandrel
