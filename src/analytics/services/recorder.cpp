/*
 * Strips private keys, addresses and bearer tokens from what a service is told, then appends the
 * rest as one JSON line to a file. Write opens the file at its first use and again once it has
 * outgrown the limit, when Open moves the full one aside. An empty path is the off state: Write
 * then returns at once, and Open brings it about itself when the file can't be opened.
 */
#include "services/recorder.h"

#include <cstdio>
#include <filesystem>

#include "engine/log.h"
#include "streams/scheduler.h"

namespace Vandrel::Analytics {
namespace {

constexpr std::array Private = {"email", "username", "facebook_name", "first_name", "last_name", "password"};

// Takes the key by value to lower it in place: "PushToken" becomes "pushtoken" and is caught by
// the search for "token", while the names in the list must match whole.
bool IsPrivate(std::string key) {
    for (char& c : key)
        if (c >= 'A' && c <= 'Z') c = static_cast<char>(c - 'A' + 'a');
    return std::find(Private.begin(), Private.end(), key) != Private.end() || key.find("token") != std::string::npos;
}

bool IsWordOfAddress(char c) { return static_cast<unsigned char>(c) > ' ' && c != '"' && c != '<' && c != '>' && c != ',' && c != ';'; }

// Error messages may quote what somebody typed: e-mail addresses and bearer tokens inside a text go.
std::string WithoutSecrets(std::string text) {
    // Widens from the @ to both sides up to a blank or a delimiter, so "ask a@b, then" becomes
    // "ask ..., then". The search goes on behind the dots.
    for (std::size_t at = 0; (at = text.find('@', at)) != std::string::npos;) {
        std::size_t from = at, to = at + 1;
        while (from > 0 && IsWordOfAddress(text[from - 1])) --from;
        while (to < text.size() && IsWordOfAddress(text[to])) ++to;
        text.replace(from, to - from, "...");
        at = from + 3;
    }
    for (std::size_t at = 0; (at = text.find("Bearer ", at)) != std::string::npos;) {
        // Steps over the 7 characters of "Bearer ", which stay in the text; what follows is
        // replaced.
        at += 7;
        std::size_t to = at;
        while (to < text.size() && IsWordOfAddress(text[to])) ++to;
        text.replace(at, to - at, "...");
    }
    return text;
}

JsonValue WithoutSecrets(const JsonValue& value) {
    if (value.IsString()) return WithoutSecrets(value.AsString());
    if (value.IsArray()) {
        JsonValue clean = JsonValue::Array();
        for (const JsonValue& item : value.Items()) clean.Append(WithoutSecrets(item));
        return clean;
    }
    if (!value.IsObject()) return value;
    JsonValue clean = JsonValue::Object();
    for (const JsonMember& member : value.Members())
        if (!IsPrivate(member.key)) clean.Set(member.key, WithoutSecrets(member.value));
    return clean;
}

}  // namespace

AnalyticsRecorder::~AnalyticsRecorder() {
    if (_file) std::fclose(_file);
}

void AnalyticsRecorder::Open() {
    std::error_code ignored;
    if (_file) {
        std::fclose(_file);
        std::filesystem::rename(_path, _path + ".1", ignored);
    }
    // Append mode keeps what an earlier run wrote, so the size has to start from the file's own
    // and not from zero.
    _file = std::fopen(_path.c_str(), "ab");
    const auto size = std::filesystem::file_size(_path, ignored);
    _size = ignored ? 0 : size;
    if (_file) return;
    Log(Severity::Warning, "analytics can't write " + _path);
    // Makes later calls of Write return early, so the warning comes once and not at each call.
    _path.clear();
}

void AnalyticsRecorder::Write(const std::string& service, const std::string& call, const JsonValue& content) {
    if (_path.empty()) return;
    // Tested before the line is added, so a file may pass the limit by up to one line.
    if (!_file || _size > _limit) Open();
    if (!_file) return;
    const JsonValue clean = WithoutSecrets(content);
    if (clean.Size() == 0 && content.Size() > 0) return;  // there was nothing else in it
    const JsonValue line = JsonValue::Object({{"at", Clock::UtcNow().ToIso()}, {"service", service}, {"call", call}, {"with", clean}});
    const std::string text = line.ToText() + "\n";
    _size += std::fwrite(text.data(), 1, text.size(), _file);
    std::fflush(_file);
}

}  // namespace Vandrel::Analytics
