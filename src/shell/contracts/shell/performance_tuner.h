#pragma once

#include "streams/lifetime.h"
#include "streams/time.h"

namespace Vandrel::Shell {

// Notes how long frames and loadings take, on this machine only; script/bench prints it.
class AndroidPerformanceTuner {
public:
    enum class Scene { Invalid = 0, Preloading = 1, Application = 2 };
    struct Loading {
        Scene scene;
        TimeSpan time;
    };

    AndroidPerformanceTuner();  // counts frames from now on

    std::uint64_t StartRecordingLoadingTime(Scene scene);
    void StopRecordingLoadingTime(std::uint64_t handle);  // one that isn't running changes nothing

    const std::vector<Loading>& Loadings() const { return _loadings; }
    int Frames() const { return int(_frames.size()); }
    TimeSpan FrameTime(double share) const;  // that this share of all frames keeps: 0.5 is the median, 1 the longest

private:
    std::map<std::uint64_t, Loading> _running;  // by handle; their time is that of the start
    std::vector<Loading> _loadings;
    std::vector<TimeSpan> _frames;
    std::uint64_t _handles = 0;
    Lifetime _life;
};

}  // namespace Vandrel::Shell
