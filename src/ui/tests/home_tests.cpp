#include <gtest/gtest.h>

#include "home/ranking.h"

namespace Vandrel::Ui {
namespace {

TEST(RankingFrame, ThreeTiersOfEachMetalAndThenDiamond) {
    using enum RankingCategory;
    const std::pair<int, Ranking> cases[] = {{1, {Wood, 1}},     {3, {Wood, 3}},     {4, {Silver, 1}},   {9, {Gold, 3}},
                                             {10, {Diamond, 1}}, {12, {Diamond, 3}}, {14, {Diamond, 2}}, {0, {Wood, 3}}};
    for (const auto& [prefabId, ranking] : cases) EXPECT_EQ(Ranking::Of(prefabId), ranking) << prefabId;
}

}  // namespace
}  // namespace Vandrel::Ui
