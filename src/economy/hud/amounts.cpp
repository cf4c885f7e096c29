#include "hud/amounts.h"

#include "streams/scheduler.h"
#include "texts/timer.h"

namespace Vandrel::Economy {
namespace {

std::string TwoDigits(int number) { return (number < 10 ? "0" : "") + std::to_string(number); }

}  // namespace

std::string MinutesText(int seconds) { return TwoDigits(seconds / 60) + ":" + TwoDigits(seconds % 60); }

Observable<int> SecondsUntil(DateTime when) {
    return Observable<int>::Defer([when] {
        const double left = std::ceil((when - Clock::UtcNow()).TotalSeconds());
        if (left <= 0) return Observable<int>::Empty();
        return Timing::StartCount(TimeSpan::FromSeconds(left), true).Select([](TimeSpan now) { return static_cast<int>(now.TotalSeconds()); });
    });
}

}  // namespace Vandrel::Economy
