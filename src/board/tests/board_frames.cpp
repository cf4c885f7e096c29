#include <chrono>
#include <cstdio>

#include "tests/support/playing_board.h"

namespace Vandrel::Board {
namespace {

// script/bench_board runs it on the optimised build: a board with all its tiles scrolls from end to end, as it is drawn
// without a graphics card.
TEST(DISABLED_Frames, ScrollingABoard) {
    constexpr double Limit = 8;  // ms: half a frame
    for (int window = 0; window < 12; ++window) {
        const int map = window % 6 + 1;
        const bool wide = window >= 6;
        PlayingBoard game(Player(0, map, map * 18 - 8, map * 18 - 9), wide ? 3840 : 540, wide ? 2160 : 960);
        for (int level = 1; level <= 108; ++level) game.stars[level] = 3;
        game.Load();
        game.program.Advance(TimeSpan::FromSeconds(1.5), true);
        const Ref<ScrollView> scroll = game.board->Get<ScrollView>();
        constexpr int Count = 240;
        std::vector<double> frames;
        for (int i = 0; i < Count; ++i) {
            scroll->SetVerticalPosition(float(i) / Count);
            const auto start = std::chrono::steady_clock::now();
            game.program.Step(TimeSpan::FromMilliseconds(16));
            frames.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
        }
        std::sort(frames.begin(), frames.end());
        const double median = frames[Count / 2];
        std::printf("board %d%s: a frame while it scrolls %6.2f ms (limit %g), nine in ten below %6.2f ms\n", map, wide ? ", on a 4K screen" : "",
                    median, Limit, frames[Count * 9 / 10]);
        EXPECT_LT(median, Limit);
    }
}

}  // namespace
}  // namespace Vandrel::Board
