#include <gtest/gtest.h>

#include <filesystem>

#include "backend/accessors.h"
#include "backend/feature.h"
#include "backend/region.h"
#include "backend/remote_settings.h"
#include "backend/server_time.h"
#include "engine/program.h"
#include "stand_ins/headless.h"
#include "start.h"
#include "streams/observable.h"

namespace Vandrel {
namespace {

TEST(BackendWiring, AGameWithoutASettledServerIsConfiguredByItsOwn) {
    Program::Options options = Headless();
    options.utc = DateTime(2024, 2, 29);
    Program program(options);
    StartGame();

    Lifetime life;
    int lastLevel = 0;
    DateTime time;
    ServiceProvider::RegionService()
        ->InitializeRegion()
        .SelectMany([] { return ActionsProvider::GetRemoteConfiguration()->GetForGuestUser(); })
        .Subscribe(life, [&] { lastLevel = ServiceProvider::Feature()->GetLastLevel(); });
    ServiceProvider::TimeService()->GetUtcNow().Subscribe(life, [&](DateTime now) { time = now; });
    program.Advance(TimeSpan::FromSeconds(1));
    EXPECT_GT(lastLevel, 0);
    EXPECT_LT(lastLevel, 100000);
    EXPECT_EQ(time.Year(), 2024);
}

}  // namespace
}  // namespace Vandrel
