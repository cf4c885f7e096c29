#include <gtest/gtest.h>

#include <sys/wait.h>

#include <filesystem>
#include <fstream>
#include <sstream>

namespace Vandrel {
namespace {

namespace fs = std::filesystem;

std::string ReadWhole(const fs::path& file) {
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    return text.str();
}

// The game is started with one of its files damaged: it does without what can't be read, or ends and says why. It never
// stands there and does nothing.
TEST(DamagedFiles, CostWhatTheyDescribeOrEndTheGameWithAWord) {
    const struct {
        const char *file, *from, *to;  // the text from there on, to the file's end, becomes that
        int exit;
        const char* told;
    } cases[] = {
        {"Animators/Opening.anim", "  state Leap loop", "  state Leap loop 0\n", 0, "Animators/Opening.anim:12: a loop needs a length"},
        {"UI/TextField.tmpl", "\n", "\n", 1, "vandrel: the game's files are damaged, install it again: Views/LoginForm.tmpl:4: "},
    };
    std::string name = (fs::temp_directory_path() / "damaged-XXXXXX").string();
    const fs::path folder = mkdtemp(name.data()), assets = folder / "assets";
    for (const auto& c : cases) {
        SCOPED_TRACE(c.file);
        fs::remove_all(assets);
        for (const auto& file : fs::recursive_directory_iterator(HOUSE_ASSETS)) {
            const fs::path here = assets / fs::relative(file, HOUSE_ASSETS);
            if (file.is_directory()) fs::create_directories(here);
            else if (here != assets / c.file) fs::create_symlink(fs::absolute(file), here);
        }
        const std::string text = ReadWhole(fs::path(HOUSE_ASSETS) / c.file);
        std::ofstream(assets / c.file) << text.substr(0, text.find(c.from)) << c.to;

        const std::string log = folder / "log";
        const std::string data = folder / "data";  // a newcomer's, and nobody's own
        const std::string game = VANDREL " play --headless --seconds 10 --data " + data + " --assets " + assets.string() + " >" + log + " 2>&1";
        const int status = std::system(game.c_str());
        EXPECT_EQ(WEXITSTATUS(status), c.exit);
        EXPECT_NE(ReadWhole(log).find(c.told), std::string::npos) << ReadWhole(log);
    }
    fs::remove_all(folder);
}

}  // namespace
}  // namespace Vandrel
