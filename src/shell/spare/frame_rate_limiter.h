#pragma once

namespace Vandrel::Shell {

// Where the machine has run short of memory time and again, half the frames must do. For devices that need it; the
// program's start leaves it out.
class FrameRateLimiter {
public:
    static void Initialize();
};

}  // namespace Vandrel::Shell
