/*
 * Makes sure that a sound database lies in place before the server opens it. A sound file is
 * copied for later; a damaged, missing or empty one gives way to the last copy, provided that this
 * passes the same check. New files are prepared under another name and then renamed, so a kill at
 * any step leaves something that the next start can go on from.
 */
#include "core/player_data.h"

#include "core/database.h"

#include <filesystem>

namespace Vandrel::Server {

namespace fs = std::filesystem;

namespace {

// Empty when it is sound.
std::string DamageOf(const std::string& file) {
    // Only DatabaseDamaged counts as damage. Other errors, such as a busy database or a full disk,
    // go up to the caller, so a sound file isn't put aside because of them.
    try {
        Database database(file);
        const std::string found = database.Row("PRAGMA quick_check(1)")->Text(0);
        return found == "ok" ? "" : found;
    } catch (const DatabaseDamaged& damage) {
        return damage.what();
    }
}

bool IsThere(const std::string& file) {
    std::error_code none;
    const auto size = fs::file_size(file, none);
    return !none && size > 0;
}

// A kill may have left only a part of it here: the rest lies there already.
void PutAside(const std::string& file, const std::string& aside) {
    std::error_code none;
    if (IsThere(file)) {
        fs::remove(aside + "-wal", none);  // of an earlier one
        fs::rename(file, aside, none);
    }
    fs::rename(file + "-wal", aside + "-wal", none);  // may hold what the file lacks
    fs::remove(file + "-shm", none);
}

void Keep(const std::string& file, const std::string& copy) {
    // VACUUM INTO refuses a file that already has content, so leftovers go first. The older copy
    // stays until the new one is complete.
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
    const std::string copy = file + ".copy", next = file + ".new";
    const bool isThere = IsThere(file);
    // A first start: there is nothing to check and nothing to bring back.
    if (!isThere && !fs::exists(copy)) return false;
    const std::string damage = isThere ? DamageOf(file) : "it is missing or empty";
    if (damage.empty()) {
        Keep(file, copy);
        return false;
    }
    PutAside(file, file + ".unreadable");
    std::error_code fault;
    fs::copy_file(copy, next, fs::copy_options::overwrite_existing, fault);
    // A copy that doesn't exist just means beginning anew. Any other failure stops the start; the
    // next one finds the file missing and tries the copy again.
    if (fault && fault != std::errc::no_such_file_or_directory) throw CannotKeepData("can't bring back " + copy + ": " + fault.message());
    const bool copied = !fault && DamageOf(next).empty();
    if (copied) fs::rename(next, file);  // whole, whenever the program ends
    else PutAside(next, file + ".unreadable-copy");
    std::fprintf(stderr, "server: %s: %s; %s%s\n", file.c_str(), damage.c_str(), isThere ? "it was put aside as players.sqlite.unreadable, and " : "",
                 copied ? "the copy of the last good start takes its place" : "there is no sound copy, so all begins anew");
    return copied;
}

}  // namespace Vandrel::Server
