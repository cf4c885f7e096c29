#include "foundation/local_time.h"

#include <ctime>

#include "streams/scheduler.h"

namespace Vandrel {

DateTime LocalNow() {
    const DateTime utc = Clock::UtcNow();
    const std::time_t seconds = utc.ToUnixSeconds();
    std::tm local{};
    ::localtime_r(&seconds, &local);
    return utc + TimeSpan::FromSeconds(static_cast<double>(local.tm_gmtoff));
}

}  // namespace Vandrel
