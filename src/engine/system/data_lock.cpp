/*
 * Lets one program at a time hold a folder, through an flock on a file in it that lasts until the
 * descriptor closes. The same file is the letterbox: a program that finds it locked appends a
 * line, closes it and throws, and the holder notices new lines by calling Knock again and again.
 */
#include "system/data_lock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>
#include <sstream>

namespace Vandrel {

static constexpr std::size_t longest = 2000;  // of a message

DataLock::DataLock(const std::string& folder, const std::string& message) {
    if (folder.empty()) return;
    std::error_code none;
    if (std::filesystem::create_directories(folder, none)) std::filesystem::permissions(folder, std::filesystem::perms::owner_all, none);
    _file = ::open((folder + "/running").c_str(), O_RDWR | O_CREAT | O_APPEND | O_CLOEXEC, 0600);
    if (_file < 0) return;
    if (::flock(_file, LOCK_EX | LOCK_NB) == 0) {
        if (::ftruncate(_file, 0) != 0) Knock();  // what was meant for the last one
        return;
    }
    if (errno != EWOULDBLOCK) return;
    // Cut at the first line break, since one line is one knock. An empty message still writes the
    // break, so the holder notices it.
    const std::string line = message.substr(0, std::min(message.find('\n'), longest)) + "\n";
    const bool heard = ::write(_file, line.data(), line.size()) == ssize_t(line.size());
    ::close(_file);
    throw std::runtime_error("the game already runs on " + folder + (heard ? ": its window comes to the front" : ""));
}

DataLock::~DataLock() {
    if (_file >= 0) ::close(_file);
}

Maybe<std::string> DataLock::Knock() {
    struct stat now {};
    if (_file < 0 || ::fstat(_file, &now) != 0 || now.st_size <= _heard) return {};
    std::string lines(std::size_t(now.st_size - _heard), '\0');
    const ssize_t read = ::pread(_file, lines.data(), lines.size(), _heard);
    // After "hello\n" this goes from 0 to 6, and the next call returns nothing until the file has
    // grown past 6 bytes.
    _heard = now.st_size;
    lines.resize(std::size_t(std::max<ssize_t>(read, 0)));
    std::istringstream in(lines);
    std::string last;
    for (std::string line; std::getline(in, line);)
        if (!line.empty()) last = line;
    return last;
}

}  // namespace Vandrel
