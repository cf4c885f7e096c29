#include <gtest/gtest.h>

#include "backend/feature.h"
#include "backend/game_settings.h"
#include "backend/server_time.h"
#include "events/events_view.h"
#include "home/ranking.h"

namespace Vandrel::Ui {
namespace {

TEST(RankingFrame, ThreeTiersOfEachMetalAndThenDiamond) {
    using enum RankingCategory;
    const std::pair<int, Ranking> cases[] = {{1, {Wood, 1}},     {3, {Wood, 3}},     {4, {Silver, 1}},   {9, {Gold, 3}},
                                             {10, {Diamond, 1}}, {12, {Diamond, 3}}, {14, {Diamond, 2}}, {0, {Wood, 3}}};
    for (const auto& [prefabId, ranking] : cases) EXPECT_EQ(Ranking::Of(prefabId), ranking) << prefabId;
}

TEST(DailyChallenge, OneResetIsFollowedByTheNext) {
    struct Time final : ITimeProvider {
        DateTime now;
        DateTime Now() override { return now; }
        DateTime Today() override { return now.Date(); }
    };
    const auto time = std::make_shared<Time>();
    TempleTrialTimerAdapter timer(time, std::make_shared<Feature>(std::make_shared<OverrideableGameSettings>(nullptr)));
    for (const auto& [now, left] : std::initializer_list<std::pair<DateTime, TimeSpan>>{{DateTime(2026, 12, 31, 21, 30), TimeSpan(0, 30, 0)},
                                                                                        {DateTime(2026, 12, 31, 21, 59, 59), TimeSpan(0, 0, 1)},
                                                                                        {DateTime(2026, 12, 31, 22, 10), TimeSpan(23, 50, 0)}}) {
        time->now = now;
        EXPECT_EQ(timer.GetRemainingTime(), left) << now.ToIso();
    }
}

}  // namespace
}  // namespace Vandrel::Ui
