/*
 * A forced crash in a child process has to leave saved values and a crash mark behind for the next
 * start.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "device/crash_reports.h"
#include "engine/preferences.h"
#include "streams/scheduler.h"

namespace Vandrel::Device {
namespace {

TEST(Crashes, AForcedOneKeepsWhatWasSavedAndIsToldOfAtTheNextStart) {
    MainLoop loop;
    const std::string folder = testing::TempDir() + "forced_crash/";
    std::filesystem::create_directories(folder);
    Preferences::Open(folder);
    EXPECT_DEATH(
        {
            Preferences::SetInt("coins", 7);
            CrashlyticsUtils::ForceNativeCrash();
        },
        "");
    // The death statement runs in a process of its own, so this one learns of the 7 only by
    // opening the folder again.
    Preferences::Open(folder);
    EXPECT_TRUE(CrashlyticsUtils::DidCrashInPreviousExecution());
    EXPECT_EQ(Preferences::GetInt("coins"), 7);
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace Vandrel::Device
