#include <gtest/gtest.h>

#include "engine/application.h"
#include "foundation/easings.h"
#include "spare/frame_time.h"
#include "foundation/stream_operators.h"
#include "foundation/tween.h"
#include "foundation/tweeners.h"
#include "streams/scheduler.h"

namespace Vandrel {
namespace {

struct MotionTests : testing::Test {
    MainLoop loop;
    Lifetime life;
    std::vector<float> values;
    bool ended = false;

    void Watch(const Observable<float>& stream) {
        stream.Subscribe(
            life, [this](float value) { values.push_back(value); }, [] {}, [this] { ended = true; });
    }
    void Frames(std::initializer_list<double> seconds) {
        for (const double s : seconds) loop.Frame(TimeSpan::FromSeconds(s));
    }
};

TEST_F(MotionTests, TweensEndOnTheirExactValueHoweverLongAFrame) {
    Watch(RxTween::Make(10, 20, 1, Easings::Linear));
    EXPECT_TRUE(values.empty());
    Frames({0.25, 0.25, 7});
    EXPECT_EQ(values, (std::vector<float>{12.5f, 15, 20}));
    EXPECT_TRUE(ended);
    Frames({1});
    EXPECT_EQ(values.size(), 3u);
}

TEST_F(MotionTests, AHeldTweenStartsItsOwnClockAndStandsStillWithTheGame) {
    Watch(RxTween::BeginWith(0.0f, 0.5f).Concat(RxTween::Make(0, 1, 1, Easings::Linear)));
    EXPECT_EQ(values, std::vector<float>{0});
    Frames({0.5});
    EXPECT_EQ(values, (std::vector<float>{0, 0}));
    Application::SetTimeScale(0);
    Frames({5});
    Application::SetTimeScale(1);
    EXPECT_FALSE(ended);
    EXPECT_EQ(values.back(), 0);
    Frames({0.5, 0.5});
    EXPECT_EQ(values.back(), 1);
    EXPECT_TRUE(ended);
}

TEST_F(MotionTests, TimersAndDifferencesOfStreams) {
    Watch(TimeFactory::Timer(1).Select([](const TimeFactory::Pair& p) { return p.first; }));
    Frames({0.25, 0.25, 0.25, 0.25});
    EXPECT_EQ(values, (std::vector<float>{0, 0.25f, 0.5f, 0.75f}));
    EXPECT_TRUE(ended);

    const auto xs = Observable<float>::From({1, 3, 6});
    const std::vector<std::pair<Observable<float>, std::vector<float>>> cases = {
        {RxMath::DeriveWithDelta(xs, 0.5f), {4, 6}},
        {RxMath::IntegrateWithDelta(xs, 0.5f), {1, 2.5f}},
        {RxMath::DeriveWithDeltas(Observable<float>::From({0, 2, 4}), Observable<float>::From({9, 1, 2})), {2, 1}},
        {TimeFactory::Timer(0).Select([](const TimeFactory::Pair& p) { return p.first; }), {}}};
    for (const auto& [stream, expected] : cases) {
        values.clear();
        Watch(stream);
        EXPECT_EQ(values, expected);
    }
}

TEST(Curves, PassThroughTheirEndsAndMiddles) {
    using Curve = float (*)(float);
    for (const Curve curve :
         {Easings::QuadInOut, Easings::CubicInOut, Easings::QuartInOut, Easings::QuintInOut, Easings::SineInOut, Easings::CircInOut}) {
        EXPECT_NEAR(curve(0), 0, 1e-6);
        EXPECT_NEAR(curve(0.5f), 0.5f, 1e-6);
        EXPECT_NEAR(curve(1), 1, 1e-6);
        EXPECT_NEAR(curve(0.25f) + curve(0.75f), 1, 1e-6);
    }
    EXPECT_EQ(Easings::QuadInOut(0.25f), 0.125f);
    EXPECT_EQ(Easings::ExpoIn(0), 0.0009765625f);
    EXPECT_EQ(Easings::ExpoOut(1), 0.9990234375f);
    EXPECT_EQ(Easings::FromTo(0.0f, 10.0f, 1.7f, Easings::QuadIn), 10);

    const AnimationCurve line({0, 0, 0, 1, 0.5f, 1, 1, 0});
    EXPECT_NEAR(line.AsEasing()(1), 1, 1e-6) << "a curve spans the whole tween, whatever its own time";
    EXPECT_THROW(AnimationCurve({}), std::runtime_error);
}

TEST(Fallbacks, TakeOverOnlyWhereTheyShould) {
    using Numbers = Observable<int>;
    const auto other = [] { return Numbers::Return(9); };
    const auto wrong = Numbers::Throw(std::out_of_range("x"));
    const auto isRange = [](const std::exception& e) { return dynamic_cast<const std::out_of_range*>(&e) != nullptr; };
    const auto never = [](const std::exception&) { return false; };
    const std::vector<std::pair<Numbers, std::string>> cases = {
        {SwitchIfEmpty(Numbers::Empty(), other), "9."},
        {SwitchIfEmpty(Numbers::From({1, 2, 3}), other), "1."},
        {SwitchIfEmpty(wrong, other), "!"},
        {SwitchIfError(wrong, other), "9."},
        {SwitchIfError<std::out_of_range>(wrong, other), "9."},
        {SwitchIfError<std::bad_alloc>(wrong, other), "!"},
        {CatchErrorWhere(wrong, isRange, other), "9."},
        {CatchErrorWhere(wrong, never, other), "!"},
        {SelectMaybe(Numbers::From({1, 2, 0, 4}), [](int i) { return i ? Maybe<int>(i) : Maybe<int>(); }), "12."}};
    for (const auto& [stream, expected] : cases) {
        Lifetime life;
        std::string heard;
        stream.Subscribe(
            life, [&](int i) { heard += std::to_string(i); }, [&] { heard += "!"; }, [&] { heard += "."; });
        EXPECT_EQ(heard, expected);
    }
}

}  // namespace
}  // namespace Vandrel
