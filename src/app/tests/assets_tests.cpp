#include <gtest/gtest.h>

#include "engine/check.h"
#include "engine/program.h"
#include "start.h"

// Every template, animator and data asset names only what exists.
TEST(Assets, HaveNoFaults) {
    Vandrel::Program::Options options;
    options.assets = HOUSE_ASSETS;
    Vandrel::Program program(options);
    JoinFeatures();
    for (const std::string& fault : Vandrel::CheckAssets()) ADD_FAILURE() << fault;
}
