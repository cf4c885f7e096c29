#include <gtest/gtest.h>

#include "engine/check.h"
#include "engine/program.h"
#include "stand_ins/headless.h"
#include "start.h"

// Every template, animator and data asset names only what exists.
TEST(Assets, HaveNoFaults) {
    Vandrel::Program program(Vandrel::Headless());
    JoinFeatures();
    for (const std::string& fault : Vandrel::CheckAssets()) ADD_FAILURE() << fault;
}
