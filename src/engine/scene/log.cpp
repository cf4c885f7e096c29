#include "engine/log.h"

#include <cstdio>
#include <mutex>

#include "scene/internals.h"

namespace Vandrel {

namespace {

struct Waiting {
    std::mutex lock;
    std::vector<std::pair<Severity, std::string>> lines;
    std::function<void(Severity, const std::string&)> listener;  // main thread only
    bool listening = false;

    static Waiting& The() {
        static Waiting& waiting = *new Waiting;
        return waiting;
    }
};

void Deliver() {
    Waiting& waiting = Waiting::The();
    std::vector<std::pair<Severity, std::string>> lines;
    {
        std::lock_guard hold(waiting.lock);
        lines.swap(waiting.lines);
    }
    for (const auto& [severity, text] : lines)
        if (const auto listener = waiting.listener) listener(severity, text);
}

}  // namespace

void Log(Severity severity, const std::string& text) {
    static constexpr const char* Names[] = {"debug", "info", "warning", "error"};
    Waiting& waiting = Waiting::The();
    std::lock_guard hold(waiting.lock);
    std::fprintf(stderr, "%s: %s\n", Names[int(severity)], text.c_str());
    if (waiting.listening) waiting.lines.emplace_back(severity, text);
}

namespace {
struct Missing {
    std::mutex lock;
    std::set<std::string> told;

    static Missing& The() {
        static Missing& missing = *new Missing;
        return missing;
    }
};
}  // namespace

void LogMissing(const std::string& kind, const std::string& name) {
    const std::string text = "missing " + kind + ": " + name;
    {
        std::lock_guard hold(Missing::The().lock);
        if (!Missing::The().told.insert(text).second) return;
    }
    Log(Severity::Error, text);
}

std::vector<std::string> MissingAssets() {
    std::lock_guard hold(Missing::The().lock);
    return {Missing::The().told.begin(), Missing::The().told.end()};
}

void ForgetMissingAssets() {
    std::lock_guard hold(Missing::The().lock);
    Missing::The().told.clear();
}

void ListenToLog(std::function<void(Severity, const std::string&)> listener) {
    Waiting& waiting = Waiting::The();
    static const bool joined = (SceneInternals::OnFrame(FrameStep::Queue, Deliver), true);
    (void)joined;
    std::lock_guard hold(waiting.lock);
    waiting.listening = bool(listener);
    waiting.lines.clear();
    waiting.listener = std::move(listener);
}

}  // namespace Vandrel
