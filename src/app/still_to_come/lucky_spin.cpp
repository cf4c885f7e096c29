#include "wiring.h"

#include "foundation/wiring.h"
#include "lucky_spin/remaining_time.h"

namespace Vandrel {
namespace {

// The lucky spin: nobody waits for one.
struct NoSpin final : LuckySpin::ISpinRemainingTimeService {
    int GetRemainingSeconds() override { return 0; }
};

const Neutral luckySpin([] { Fallback<NoSpin>(ServiceProvider::SpinRemainingTimeService); });

}  // namespace
}  // namespace Vandrel
