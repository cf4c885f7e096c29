/*
 * Takes options out of the command line one by one, so that each command can read its own words
 * from what remains. RefuseRest therefore comes last, or it would refuse options not yet taken.
 */
#include <unistd.h>

#include <filesystem>

#include "commands.h"

namespace {

std::string FolderOfProgram() {
    // With an error code, a link that can't be read gives an empty path instead of an exception.
    std::error_code none;
    return std::filesystem::read_symlink("/proc/self/exe", none).parent_path().string();
}

// The player's data, where the system wants it.
std::string DataFolder() {
    const char* data = std::getenv("XDG_DATA_HOME");
    // A variable that is set but empty counts as not set.
    if (data && *data) return std::string(data) + "/vandrel";
    const char* home = std::getenv("HOME");
    return (home ? std::string(home) : ".") + "/.local/share/vandrel";
}

// Beside the program when it is installed; in the source tree when it was built there.
std::string AssetsFolder() {
    const std::string beside = FolderOfProgram() + "/assets";
    if (std::filesystem::exists(beside)) return beside;
    if (std::filesystem::exists("assets")) return "assets";
    return FolderOfProgram() + "/../assets";
}

}  // namespace

std::string TakeOption(Arguments& arguments, const std::string& name, const std::string& byDefault) {
    const auto at = std::find(arguments.begin(), arguments.end(), name);
    if (at == arguments.end()) return byDefault;
    if (at + 1 == arguments.end()) throw std::invalid_argument(name + " needs a value");
    // Copied before the erase, which would leave a reference dangling. Only the first occurrence
    // is taken; a second one stays for RefuseRest.
    const std::string value = at[1];
    arguments.erase(at, at + 2);
    return value;
}

bool TakeFlag(Arguments& arguments, const std::string& name) { return std::erase(arguments, name) > 0; }

void RefuseRest(const Arguments& arguments) {
    if (!arguments.empty()) throw std::invalid_argument("'" + arguments[0] + "' isn't understood");
}

Vandrel::Program::Options TakeProgramOptions(Arguments& arguments) {
    Vandrel::Program::Options options;
    options.data = TakeOption(arguments, "--data", DataFolder());
    options.assets = TakeOption(arguments, "--assets", AssetsFolder());
    options.baked = TakeOption(arguments, "--baked");
    options.development = TakeFlag(arguments, "--development");
    const std::string seed = TakeOption(arguments, "--seed", "0"), size = TakeOption(arguments, "--size");
    char between = 0, rest = 0;
    // Exactly three fields must be read: "800x600" gives 3, "800" gives 1, and "800x600px" gives 4
    // because of the last %c. Five digits at most keep the numbers within an int.
    if (!size.empty() && (std::sscanf(size.c_str(), "%5d%c%5d%c", &options.width, &between, &options.height, &rest) != 3 || between != 'x' ||
                          options.width < 1 || options.height < 1))
        throw std::invalid_argument("--size is written WIDTHxHEIGHT, in pixels");
    char* end = nullptr;
    options.seed = std::strtoull(seed.c_str(), &end, 10);
    // The parser stops at the first character that is no digit, so "12a" leaves end at the "a" and
    // is refused.
    if (*end) throw std::invalid_argument("--seed is a number");
    return options;
}
