/*
 * Keeps named strings, ints and floats in memory and in a text file with a line for each. Open
 * reads the file, Set and Delete note a change, and Flush writes the whole file anew. With
 * Keep::Twice the text ends in a seal, a hash of what stands before it, and a second file holds
 * the same; ReadSound falls back on that one when the first fails its seal. A failed write is owed
 * until a later Flush makes up for it.
 */
#include "system/stored_values.h"

#include <cerrno>
#include <charconv>
#include <fcntl.h>
#include <fstream>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/log.h"

namespace Vandrel {

namespace {

// A line is: type letter, key, value, separated by tabs; within them \t, \n, \r and \\ stand for themselves.
std::string Escaped(const std::string& text) {
    std::string out;
    for (char c : text) {
        if (c == '\\') out += "\\\\";
        else if (c == '\t') out += "\\t";
        else if (c == '\n') out += "\\n";
        else if (c == '\r') out += "\\r";
        else out += c;
    }
    return out;
}

// Goes through once from the left, so an escaped backslash before a t stays a backslash and a t
// and doesn't turn into a tab. A lone backslash at the end is kept.
std::string Plain(std::string_view text) {
    std::string out;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] != '\\' || i + 1 == text.size()) {
            out += text[i];
            continue;
        }
        char c = text[++i];
        out += c == 't' ? '\t' : c == 'n' ? '\n' : c == 'r' ? '\r' : c;
    }
    return out;
}

template <class Number>
std::string Digits(Number value) {
    char buffer[40];
    // The shortest digits that read back as the same number, whatever the locale: 0.1f is written
    // as 0.1.
    return {buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr};
}

template <class Number>
bool ReadNumber(std::string_view text, Number& to) {
    auto [end, fault] = std::from_chars(text.data(), text.data() + text.size(), to);
    // The whole text has to be the number: "12x" fails, and so does one too large for the type.
    return fault == std::errc() && end == text.data() + text.size();
}

bool WriteAll(int file, std::string_view text) {
    while (!text.empty()) {
        ssize_t n = ::write(file, text.data(), text.size());
        if (n < 0 && errno == EINTR) continue;
        if (n <= 0) return false;
        // A write may take just a part; the rest goes into the next round.
        text.remove_prefix(static_cast<std::size_t>(n));
    }
    return true;
}

std::string FolderOf(const std::string& path) {
    std::size_t slash = path.rfind('/');
    return slash == std::string::npos ? "." : slash == 0 ? "/" : path.substr(0, slash);
}

void MakeFolders(const std::string& path) {
    // From 1 on, to pass over a leading slash. "/a/b" makes "/a", then "/a/b" when no further
    // slash is found.
    for (std::size_t at = path.find('/', 1);; at = path.find('/', at + 1)) {
        ::mkdir(path.substr(0, at).c_str(), 0700);  // those that exist stay as they are
        if (at == std::string::npos) return;
    }
}

// What can't be read isn't lost when the file is written anew.
void KeepAside(const std::string& path) {
    if (::access(path.c_str(), F_OK) != 0) return;
    const std::string aside = path + ".unreadable";
    ::unlink(aside.c_str());
    // A link leaves the file in its place too. WriteFile puts a new file there instead of writing
    // into the old one, so what is kept aside doesn't change.
    if (::link(path.c_str(), aside.c_str()) != 0) ::rename(path.c_str(), aside.c_str());
}

// The last line of a file that is kept twice.
const char* const Seal = "=\t\t";
std::string Sealed(const std::string& text) { return text + Seal + Digits(std::hash<std::string>()(text)) + "\n"; }
bool IsSealed(const std::string& text) {
    // Tabs in keys and values are escaped and type letters are s, i or f, so no entry can look
    // like the seal. An empty store still has one, which tells it from an empty or missing file.
    const std::size_t seal = text.rfind(Seal);
    return seal != std::string::npos && Sealed(text.substr(0, seal)) == text;
}

// Whole or not at all. The reason if it failed.
std::string WriteFile(const std::string& path, std::string_view text) {
    const std::string next = path + ".new";
    ::unlink(next.c_str());  // a leftover may have other permissions
    int file = ::open(next.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
    bool whole = file >= 0 && WriteAll(file, text);
    // Taken at once, as the calls that follow may overwrite errno.
    int fault = errno;
    if (file >= 0) {
        // Only tells the disk to begin: waiting for it has taken a fifth of a second, in the middle of a frame. What is
        // written here outlives this process all the same.
        ::sync_file_range(file, 0, 0, SYNC_FILE_RANGE_WRITE);
        ::close(file);
    }
    // The rename swaps the files in one step: whoever opens the path finds the old text or the
    // new, not half of one.
    if (whole && ::rename(next.c_str(), path.c_str()) == 0) return "";
    if (whole) fault = errno;
    ::unlink(next.c_str());  // a full disk needs the room
    return std::strerror(fault);
}

std::string ReadFile(int file) {
    std::string text;
    char buffer[16384];
    for (ssize_t n; (n = ::read(file, buffer, sizeof buffer)) != 0;) {
        if (n > 0) text.append(buffer, static_cast<std::size_t>(n));
        else if (errno != EINTR) throw std::runtime_error(std::strerror(errno));
    }
    return text;
}

}  // namespace

void StoredValues::Open(const std::string& path, Keep keep) {
    // While _path and _keep still belong to the old file; what is unwritten there would be lost.
    Flush(true);
    _values.clear();
    _path = path;
    _keep = keep;
    _changed = _owed = false;
    if (path.empty()) return;
    MakeFolders(FolderOf(path));
    int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    std::string text;
    try {
        if (file >= 0) {
            text = ReadFile(file);
            ::fchmod(file, 0600);  // earlier versions let others read
        } else if (errno != ENOENT) {
            throw std::runtime_error(std::strerror(errno));
        }
    } catch (const std::exception& fault) {
        Log(Severity::Error, "can't read " + path + ": " + fault.what());
        KeepAside(path);
    }
    if (file >= 0) ::close(file);
    Read(_keep == Keep::Twice ? ReadSound(text) : text);
}

// The copy in place of what is damaged or missing. Earlier versions wrote neither seal nor copy.
std::string StoredValues::ReadSound(const std::string& text) {
    if (IsSealed(text)) return text;
    std::ifstream file(_path + ".copy", std::ios::binary);
    const std::string copy(std::istreambuf_iterator<char>(file), {});
    // With neither file sealed, Read takes what it can from the first.
    if (!IsSealed(copy)) return text;
    Log(Severity::Error, _path + " is damaged or missing; its copy takes its place");
    KeepAside(_path);
    // So the next Flush writes both files again.
    _changed = true;
    return copy;
}

void StoredValues::Read(const std::string& text) {
    int faults = 0;
    for (std::size_t from = 0; from < text.size();) {
        std::size_t end = std::min(text.find('\n', from), text.size());
        std::string_view line = std::string_view(text).substr(from, end - from);
        from = end + 1;
        // Without any tab `first` is npos, first + 1 wraps to 0 and the line fails the test below.
        std::size_t first = line.find('\t'), second = line.find('\t', first + 1);
        if (line.empty() || line.starts_with(Seal)) continue;
        // The last line needs its line break: "3" without one may be the beginning of "35".
        if (first != 1 || second == std::string_view::npos || end == text.size()) {  // or cut short
            ++faults;
            continue;
        }
        std::string key = Plain(line.substr(2, second - 2));
        std::string_view value = line.substr(second + 1);
        int whole = 0;
        float real = 0;
        // If a key comes twice, the later line counts.
        if (line[0] == 's') _values[key] = Plain(value);
        else if (line[0] == 'i' && ReadNumber(value, whole)) _values[key] = whole;
        else if (line[0] == 'f' && ReadNumber(value, real)) _values[key] = real;
        else ++faults;
    }
    if (!faults) return;
    Log(Severity::Warning, _path + ": left out " + std::to_string(faults) + " lines that can't be read");
    KeepAside(_path);
}

std::string StoredValues::Written() const {
    std::string text;
    for (const auto& [key, value] : _values) {
        // By the order of the types in Value; that order, these letters and those in Read must
        // change together.
        text += "sif"[value.index()];
        text += '\t' + Escaped(key) + '\t';
        if (auto* s = std::get_if<std::string>(&value)) text += Escaped(*s);
        else if (auto* i = std::get_if<int>(&value)) text += Digits(*i);
        else text += Digits(std::get<float>(value));
        text += '\n';
    }
    return text;
}

bool StoredValues::Flush(bool owedToo) {
    if (_path.empty()) return true;
    // After a failed write, Flush(false) returns false without trying until something changes
    // again; Flush(true) tries at once.
    if (!_changed && !(owedToo && _owed)) return !_owed;
    _changed = _owed = false;
    const std::string text = _keep == Keep::Twice ? Sealed(Written()) : Written();
    std::string fault = WriteFile(_path, text);
    // After the first file is in place: if that fails, the copy isn't touched and still holds the
    // last good state.
    if (fault.empty() && _keep == Keep::Twice) fault = WriteFile(_path + ".copy", text);
    if (fault.empty()) return true;
    _owed = true;
    Log(Severity::Error, "can't write " + _path + ": " + fault);
    return false;
}

const StoredValues::Value* StoredValues::Find(const std::string& key) const {
    auto at = _values.find(key);
    // Points into the store, so use it before the next Set, Delete or Open.
    return at == _values.end() ? nullptr : &at->second;
}

void StoredValues::Set(const std::string& key, Value value) {
    auto [at, added] = _values.try_emplace(key, value);
    // An equal value causes no write. The type counts as well: float 1 in place of int 1 is a
    // change.
    if (!added && at->second == value) return;
    at->second = std::move(value);
    _changed = true;
}

// Deleting an unknown key causes no write either.
void StoredValues::Delete(const std::string& key) { _changed |= _values.erase(key) > 0; }

}  // namespace Vandrel
