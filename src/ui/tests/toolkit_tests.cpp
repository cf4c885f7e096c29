#include <gtest/gtest.h>

#include "toolkit/flow_layout.h"
#include "toolkit/words.h"
#include "ui/easings.h"

namespace Vandrel::Ui {
namespace {

TEST(FlowLayout, FillsRowsLikeAParagraph) {
    using Style = FlowLayoutGroup::Style;
    struct Case {
        const char* what;
        std::vector<Vec2> sizes;
        Style style;
        std::vector<Area> places;
        float height;
    };
    const std::vector<Vec2> three{{100, 40}, {100, 20}, {100, 30}};
    const std::vector<Case> cases = {
        {"the third no longer fits", three, {300, 10, 5}, {{{0, 0}, {100, 40}}, {{110, 0}, {100, 20}}, {{0, 45}, {100, 30}}}, 75},
        {"right and centred within the row", three, {300, 10, 5, {}, 1, 0.5f}, {{{90, 0}, {100, 40}}, {{200, 10}, {100, 20}}, {{200, 45}, {100, 30}}}, 75},
        {"the last ones lie below", three, {300, 10, 5, {}, 0, 1, true}, {{{0, 0}, {100, 40}}, {{0, 55}, {100, 20}}, {{110, 45}, {100, 30}}}, 75},
        {"too wide: cut, in a row of its own", {{50, 10}, {500, 10}}, {300, 10, 5, {20, 1, 30, 2}}, {{{20, 2}, {50, 10}}, {{20, 17}, {250, 10}}}, 28},
        {"none", {}, {300, 10, 5, {0, 1, 0, 2}}, {}, 3},
    };
    for (const Case& one : cases) {
        const auto result = FlowLayoutGroup::SetLayout(one.sizes, one.style);
        EXPECT_EQ(result.places, one.places) << one.what;
        EXPECT_EQ(result.height, one.height) << one.what;
    }
}

TEST(EasingCurves, GoFromNothingToAllAndMirrorThemselves) {
    for (int i = 0; i <= int(Easings::Functions::BounceEaseInOut); ++i) {
        const auto curve = Easings::Functions(i);
        EXPECT_NEAR(Easings::Interpolate(0, curve), 0, 1e-4) << i;
        EXPECT_NEAR(Easings::Interpolate(1, curve), 1, 1e-4) << i;
        if (i % 3 == 0) {
            EXPECT_NEAR(Easings::Interpolate(0.5f, curve), 0.5f, 1e-4) << i;
        }
    }
    using F = Easings::Functions;
    const std::pair<F, float> atAQuarter[] = {{F::QuadraticEaseOut, 0.4375f}, {F::CubicEaseInOut, 0.0625f}, {F::SineEaseIn, 0.07612f}, {F::CircularEaseOut, 0.66144f},
                                              {F::ExponentialEaseOut, 0.82322f}, {F::BackEaseIn, -0.16115f}, {F::BounceEaseOut, 0.47266f}, {F(31), 0.25f}, {F(-1), 0.25f}};
    for (const auto& [curve, value] : atAQuarter) EXPECT_NEAR(Easings::Interpolate(0.25f, curve), value, 1e-4) << int(curve);
}

TEST(Words, KeepsWhatFitsAndSortsIt) {
    EXPECT_EQ(CustomLevenshteinCalculator::Parse("casa,perro,it's,sol,mariposas,gato"), (std::vector<std::string>{"casa", "gato", "perro"}));
    EXPECT_TRUE(CustomLevenshteinCalculator("nowhere").ComputeMinimumLevenshteinDistance("ja", "casa", 5, 3, 2).empty());
}

}  // namespace
}  // namespace Vandrel::Ui
