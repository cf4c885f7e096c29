#include <gtest/gtest.h>

#include "engine/check.h"
#include "engine/program.h"
#include "engine/scene.h"
#include "stand_ins/headless.h"
#include "start.h"

class Unmade final : public Vandrel::Component {};

// Every template, animator and data asset names only what exists; and each class that they may name is in use, but for one.
TEST(Assets, HaveNoFaults) {
    Vandrel::Program program(Vandrel::Headless());
    JoinFeatures();
    Vandrel::Classes::Component<Unmade>("Unmade");
    bool isUnmadeNamed = false;
    for (const std::string& fault : Vandrel::CheckAssets())
        if (fault.find("Unmade") != std::string::npos) isUnmadeNamed = true;
        else ADD_FAILURE() << fault;
    EXPECT_TRUE(isUnmadeNamed);
}
