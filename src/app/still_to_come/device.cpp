#include "wiring.h"

#include "device/app_rater.h"
#include "foundation/wiring.h"

namespace Vandrel {
namespace {

// What the device would tell and ask.
const Observable<bool> no = Observable<bool>::Return(false);

struct NeverRated final : Device::IAppRaterService {
    void RegisterWinLevelEvent() override {}
    Observable<bool> ShowPreRater() override { return no; }
};

const Neutral device([] { Fallback<NeverRated>(ServiceProvider::AppRaterService); });

}  // namespace
}  // namespace Vandrel
