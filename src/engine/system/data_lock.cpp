#include "system/data_lock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>

namespace Vandrel {

DataLock::DataLock(const std::string& folder) {
    if (folder.empty()) return;
    std::error_code none;
    if (std::filesystem::create_directories(folder, none)) std::filesystem::permissions(folder, std::filesystem::perms::owner_all, none);
    _file = ::open((folder + "/running").c_str(), O_RDWR | O_CREAT | O_APPEND | O_CLOEXEC, 0600);
    if (_file < 0) return;
    if (::flock(_file, LOCK_EX | LOCK_NB) == 0) {
        struct stat now {};
        if (::fstat(_file, &now) == 0) _knocks = now.st_size;
        return;
    }
    if (errno != EWOULDBLOCK) return;
    const bool heard = ::write(_file, "!", 1) == 1;
    ::close(_file);
    throw std::runtime_error("the game already runs on " + folder + (heard ? ": its window comes to the front" : ""));
}

DataLock::~DataLock() {
    if (_file >= 0) ::close(_file);
}

bool DataLock::SomebodyKnocked() {
    struct stat now {};
    return _file >= 0 && ::fstat(_file, &now) == 0 && now.st_size > std::exchange(_knocks, now.st_size);
}

}  // namespace Vandrel
