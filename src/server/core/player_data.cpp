#include "core/player_data.h"

#include "core/database.h"

#include <filesystem>

namespace Vandrel::Server {

namespace fs = std::filesystem;

namespace {

// Empty when it is sound.
std::string DamageOf(const std::string& file) {
    try {
        Database database(file);
        const std::string found = database.Row("PRAGMA quick_check(1)")->Text(0);
        return found == "ok" ? "" : found;
    } catch (const DatabaseDamaged& damage) {
        return damage.what();
    }
}

void Move(const std::string& from, const std::string& to) {
    std::error_code none;
    for (const char* part : {"", "-wal"}) {  // the log beside it may hold what the file lacks
        fs::remove(to + part, none);
        fs::rename(from + part, to + part, none);
    }
    fs::remove(from + "-shm", none);
}

void Keep(const std::string& file, const std::string& copy) {
    const std::string next = copy + ".new";
    std::error_code none;
    fs::remove(next, none);
    try {
        Database(file).Run("VACUUM INTO ?", next);
        fs::permissions(next, fs::perms::owner_read | fs::perms::owner_write);
        fs::rename(next, copy);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "server: no copy was made: %s\n", error.what());
        fs::remove(next, none);
    }
}

}  // namespace

bool MendPlayerData(const std::string& file) {
    if (!fs::exists(file)) return false;
    const std::string copy = file + ".copy";
    const std::string damage = DamageOf(file);
    if (damage.empty()) {
        Keep(file, copy);
        return false;
    }
    Move(file, file + ".unreadable");
    std::error_code none;
    const bool copied = fs::copy_file(copy, file, none) && DamageOf(file).empty();
    if (!copied) Move(file, file + ".unreadable-copy");
    std::fprintf(stderr, "server: %s is damaged and was put aside as %s.unreadable; %s: %s\n", file.c_str(), file.c_str(),
                 copied ? "the copy of the last good start takes its place" : "there is no copy, so all begins anew", damage.c_str());
    return copied;
}

}  // namespace Vandrel::Server
