#include "spare/frame_rate_limiter.h"

#include "engine/application.h"

namespace Vandrel::Shell {

constexpr int Limit = 5;

void FrameRateLimiter::Initialize() {
    Application::LowMemory().Skip(Limit).Take(1).Subscribe(ForTheProcess, [] { Application::SetFrameRate(30); });
}

}  // namespace Vandrel::Shell
