#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <optional>
#include <string>

#include "engine/preferences.h"
#include "engine/program.h"

namespace Vandrel {

// The program with the few assets that a test writes for itself.
struct OwnAssets : testing::Test {
    OwnAssets() { std::filesystem::create_directories(folder); }
    ~OwnAssets() override { std::filesystem::remove_all(folder); }
    void Write(const std::string& file, const std::string& text) { std::ofstream(folder + file) << text; }
    void Start(void (*nameClasses)()) {
        program.emplace(Program::Options{.assets = folder});
        Preferences::Open("");
        nameClasses();
    }
    void Pass(double seconds) { program->Advance(TimeSpan::FromSeconds(seconds)); }

    const std::string folder = testing::TempDir() + testing::UnitTest::GetInstance()->current_test_suite()->name() + "/";
    std::optional<Program> program;
};

}  // namespace Vandrel
