/*
 * Writes log lines to standard error at once and hands copies to observers later, from a frame
 * step. Log only queues a line while somebody listens; Deliver swaps the queue out once a frame
 * and passes it on. Missing assets go the same way, but are told once for each kind and name until
 * they are forgotten.
 */
#include "engine/log.h"

#include <cstdio>
#include <mutex>

#include "engine/log_level.h"
#include "scene/internals.h"
#include "streams/subject.h"

namespace Vandrel {

namespace {

struct Waiting {
    std::mutex lock;
    std::vector<LogLine> lines;
    bool output = true, listening = false;
    Severity least = Severity::Debug;
    Subject<LogLine> heard;  // main thread only

    static Waiting& The() {
        // Not deleted at all, so logging still works while other statics are destroyed at exit.
        static Waiting& waiting = *new Waiting;
        return waiting;
    }
};

void Deliver() {
    Waiting& waiting = Waiting::The();
    std::vector<LogLine> lines;
    {
        std::lock_guard hold(waiting.lock);
        waiting.listening = waiting.heard.HasObservers();
        lines.swap(waiting.lines);
    }
    // The lock is free again here, since an observer that calls Log would otherwise wait for its
    // own thread. What it logs is delivered with the next frame.
    for (const LogLine& line : lines) waiting.heard.OnNext(line);
}

}  // namespace

void Log(Severity severity, const std::string& text) {
    static constexpr const char* Names[] = {"debug", "info", "warning", "error"};
    Waiting& waiting = Waiting::The();
    std::lock_guard hold(waiting.lock);
    if (waiting.output && severity >= waiting.least) std::fprintf(stderr, "%s: %s\n", Names[int(severity)], text.c_str());
    // Neither output nor least is asked here: observers get lines of each severity.
    if (waiting.listening) waiting.lines.push_back({severity, text});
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
        // A text already told gives false here and stays silent.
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

Observable<LogLine> LogLines() {
    return Observable<LogLine>::Defer([] {
        static const bool joined = (SceneInternals::OnFrame(FrameStep::Queue, Deliver), true);
        (void)joined;
        Waiting& waiting = Waiting::The();
        std::lock_guard hold(waiting.lock);
        // Set at once, so that lines logged before the next Deliver aren't lost to the new
        // observer.
        waiting.listening = true;
        return waiting.heard.AsObservable();
    });
}

void SetLeastLogged(Severity severity) {
    std::lock_guard hold(Waiting::The().lock);
    Waiting::The().least = severity;
}
bool LogOutput() {
    std::lock_guard hold(Waiting::The().lock);
    return Waiting::The().output;
}
void SetLogOutput(bool on) {
    std::lock_guard hold(Waiting::The().lock);
    Waiting::The().output = on;
}

}  // namespace Vandrel
