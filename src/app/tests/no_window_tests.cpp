/*
 * Starts the real game with a display that can't be reached and checks that it still ends well,
 * says so, and leaves pictures in its data folder.
 */
#include <gtest/gtest.h>

#include <sys/wait.h>

#include <filesystem>
#include <fstream>
#include <iterator>

namespace Vandrel {
namespace {

namespace fs = std::filesystem;

TEST(NoWindow, ADisplayThatDoesNotAnswerLeadsToPicturesOfTheFirstLevel) {
    std::string name = (fs::temp_directory_path() / "no-window-XXXXXX").string();
    const fs::path data = mkdtemp(name.data()), log = data / "log";
    // Both variables are removed so that neither can lead to another way of opening a window than
    // the X display named here.
    const std::string game = "env -u WAYLAND_DISPLAY -u SDL_VIDEODRIVER DISPLAY=:987 " VANDREL " play --data " + data.string() + " >" + log.string();
    EXPECT_EQ(WEXITSTATUS(std::system(game.c_str())), 0);
    std::ifstream in(log);
    const std::string told{std::istreambuf_iterator<char>(in), {}};
    EXPECT_NE(told.find("no display answers at :987"), told.npos) << told;
    EXPECT_NE(told.find((data / "first_level").string()), told.npos) << told;
    EXPECT_TRUE(fs::exists(data / "first_level/won.png"));
    fs::remove_all(data);
}

}  // namespace
}  // namespace Vandrel
