/*
 * Records the time between updates and the duration of loadings, and answers what frame time a
 * given share of the frames stayed within.
 */
#include "shell/performance_tuner.h"

#include <chrono>

#include "engine/log.h"
#include "streams/observable.h"

namespace Vandrel::Shell {
namespace {

// The machine's own time: the game's stands still while it waits.
TimeSpan Now() {
    const std::chrono::duration<double> now = std::chrono::steady_clock::now().time_since_epoch();
    return TimeSpan::FromSeconds(now.count());
}

}  // namespace

AndroidPerformanceTuner::AndroidPerformanceTuner() {
    EveryUpdate().Subscribe(_life, [this, last = Maybe<TimeSpan>()]() mutable {
        const TimeSpan now = Now();
        // The first update has nothing to measure from, so five updates give four frames.
        if (last) _frames.push_back(now - *last);
        last = now;
    });
}

std::uint64_t AndroidPerformanceTuner::StartRecordingLoadingTime(Scene scene) {
    Log(Severity::Debug, "StartRecordingLoadingTime");
    _running[++_handles] = {scene, Now()};
    return _handles;
}

void AndroidPerformanceTuner::StopRecordingLoadingTime(std::uint64_t handle) {
    Log(Severity::Debug, "StopRecordingLoadingTime: " + std::to_string(handle));
    const auto found = _running.find(handle);
    // An unknown or already stopped handle is ignored, so stopping twice records one loading.
    if (found == _running.end()) return;
    _loadings.push_back({found->second.scene, Now() - found->second.time});
    _running.erase(found);
}

TimeSpan AndroidPerformanceTuner::FrameTime(double share) const {
    if (_frames.empty()) return {};
    // A copy, because nth_element reorders what it works on.
    std::vector<TimeSpan> frames = _frames;
    // The share is clamped and the place rounded down: among 10 frames, 0.5 gives 4.5 and so index
    // 4, the fifth shortest; 1 gives the longest.
    const auto place = frames.begin() + std::ptrdiff_t(std::clamp(share, 0.0, 1.0) * double(frames.size() - 1));
    std::nth_element(frames.begin(), place, frames.end());
    return *place;
}

}  // namespace Vandrel::Shell
