#pragma once

#include "analytics/event_tagger.h"
#include "json/value.h"

namespace Vandrel::Analytics {

// What the analytics services are told, in a file of the player's folder instead of over the network: one line of JSON a
// call. A full file becomes ".1", and the one before that goes. Addresses, names and tokens are never written.
class AnalyticsRecorder {
public:
    explicit AnalyticsRecorder(std::string path, std::size_t limit = 1'000'000) : _path(std::move(path)), _limit(limit) {}  // no path: writes nothing
    ~AnalyticsRecorder();
    AnalyticsRecorder(const AnalyticsRecorder&) = delete;
    AnalyticsRecorder& operator=(const AnalyticsRecorder&) = delete;

    void Write(const std::string& service, const std::string& call, const JsonValue& content);

private:
    void Open();
    std::string _path;
    std::size_t _limit, _size = 0;
    std::FILE* _file = nullptr;
};

}  // namespace Vandrel::Analytics
