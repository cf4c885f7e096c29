/*
 * Feeds made-up accelerations to the shake detector: turning the device counts for nothing, a
 * sudden sideways pull counts once.
 */
#include <gtest/gtest.h>

#include "spare/shake_service.h"
#include "streams/scheduler.h"

namespace Vandrel::Device {
namespace {

TEST(Shakes, AreJerksAndNotATilt) {
    MainLoop loop;
    Lifetime life;
    Acceleration now{0, 0, -1};
    int shakes = 0;
    ShakeService([&] { return now; }).OnShake().Subscribe(life, [&] { ++shakes; });
    loop.Advance(TimeSpan::FromSeconds(1));
    now = {0, -1, 0};
    loop.Advance(TimeSpan::FromSeconds(5));
    EXPECT_EQ(shakes, 0);
    // One frame is enough to notice it, and falling back to rest afterwards isn't a second shake.
    now = {2.5f, -1, 0};
    loop.RunFrame();
    EXPECT_EQ(shakes, 1);
    now = {0, -1, 0};
    loop.Advance(TimeSpan::FromSeconds(1));
    EXPECT_EQ(shakes, 1);
}

}  // namespace
}  // namespace Vandrel::Device
