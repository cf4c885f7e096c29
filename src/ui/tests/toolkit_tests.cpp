#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "audio/register.h"
#include "engine/input.h"
#include "engine/program.h"
#include "engine/scene.h"
#include "register_parts.h"
#include "spare/easings.h"
#include "spare/flow_layout.h"
#include "spare/lists.h"
#include "spare/spelling.h"
#include "texts/register.h"
#include "toolkit/overlays.h"

namespace Vandrel::Ui {
namespace {

TEST(FlowLayout, FillsRowsLikeAParagraph) {
    using Style = FlowLayoutGroup::Style;
    struct Case {
        const char* what;
        std::vector<FlowLayoutGroup::Child> children;
        Style style;
        std::vector<Area> places;
        float height;
    };
    using Children = std::vector<FlowLayoutGroup::Child>;
    const Children three{{{100, 40}}, {{100, 20}}, {{100, 30}}};
    const std::vector<Case> cases = {
        {"the third no longer fits", three, {300, 10, 5}, {{{0, 0}, {100, 40}}, {{110, 0}, {100, 20}}, {{0, 45}, {100, 30}}}, 75},
        {"right and centred within the row",
         three,
         {300, 10, 5, {}, 1, 0.5f},
         {{{90, 0}, {100, 40}}, {{200, 10}, {100, 20}}, {{200, 45}, {100, 30}}},
         75},
        {"the last ones lie below", three, {300, 10, 5, {}, 0, 1, true}, {{{0, 0}, {100, 40}}, {{0, 55}, {100, 20}}, {{110, 45}, {100, 30}}}, 75},
        {"too wide: cut, in a row of its own",
         Children{{{50, 10}}, {{500, 10}}},
         {300, 10, 5, {20, 1, 30, 2}},
         {{{20, 2}, {50, 10}}, {{20, 17}, {250, 10}}},
         28},
        {"who is flexible takes what is left",
         Children{{{100, 40}}, {{100, 20}, true}, {{100, 30}}},
         {300, 10, 5, {}, 1, 0, false, true, true},
         {{{0, 0}, {100, 40}}, {{110, 0}, {190, 40}}, {{0, 45}, {100, 30}}},
         75},
        {"none", {}, {300, 10, 5, {0, 1, 0, 2}}, {}, 3},
    };
    for (const Case& one : cases) {
        const auto result = FlowLayoutGroup::SetLayout(one.children, one.style);
        EXPECT_EQ(result.places, one.places) << one.what;
        EXPECT_EQ(result.height, one.height) << one.what;
    }
}

struct ToolkitTests : testing::Test {
    Program program{Program::Options{.assets = HOUSE_ASSETS, .development = true}};
    Lifetime life;
    ToolkitTests() {
        RegisterTexts();
        RegisterAudio();
        RegisterWidgets();
    }
    void Wait(double seconds) { program.Advance(TimeSpan::FromSeconds(seconds)); }
};

TEST_F(ToolkitTests, WhatANarrowRowCutsGrowsBackWithIt) {
    const Ref<SceneObject> rows = SceneObject::Create("Rows"), word = SceneObject::Create("Word", rows);
    rows->SetSize({200, 10});
    word->SetSize({300, 40});
    rows->Add<FlowLayoutGroup>();
    Wait(0.1);
    EXPECT_EQ(word->Size(), (Vec2{200, 40}));
    rows->SetSize({500, 10});
    Wait(0.1);
    EXPECT_EQ(word->Size(), (Vec2{300, 40}));
}

TEST_F(ToolkitTests, OnlyAPullThatIsLetGoOfAsksForNews) {
    const Ref<SceneObject> list = Instantiate("UI/ScrollList");
    list->GetOrAdd<Canvas>();
    const Ref<ScrollView> scroll = list->InChildren<ScrollView>();
    SceneObject::Create("Row", scroll->Content())->SetSize({800, 5000});
    Wait(0.1);
    scroll->SetVerticalPosition(1);
    const auto pull = scroll->Object()->Add<UnityVerticalRefrescableScroll>();
    std::string heard;
    pull->OnRefreshThreshold().Subscribe(life, [&] { heard += "far "; });
    pull->OnRefresh().Subscribe(life, [&] { heard += "refresh "; });
    const Vec2 from = scroll->Viewport()->WorldPosition();
    const auto drag = [&](std::vector<float> ways) {
        Input::PointerDown(from);
        for (const float way : ways) {
            Input::PointerMove(from - Vec2{0, way});
            Wait(0.1);
        }
        Input::PointerUp(from - Vec2{0, ways.back()});
        Wait(1);
        return std::exchange(heard, "");
    };
    EXPECT_EQ(drag({0.5f}), "");
    EXPECT_EQ(drag({1, 4}), "far refresh ");
    EXPECT_EQ(drag({1, 4, 0.5f}), "far ") << "thought better of it";
}

TEST_F(ToolkitTests, StopwatchesMeasureWhatHappensWithinAFrame) {
    const Ref<SceneObject> overlays = Instantiate("HUD/Overlays"), more = Instantiate("HUD/Overlays");
    EXPECT_FALSE(more->Find("Times")->ActiveSelf()) << "one is enough";
    ProfileOnScreen::Time("work", Observable<Unit>::Start([] {
                              for (const TimeSpan start = ProfileOnScreen::Elapsed("work"); ProfileOnScreen::Elapsed("work") == start;) {}
                          }))
        .Subscribe(life);
    const TimeSpan taken = ProfileOnScreen::Elapsed("work");
    EXPECT_GT(taken, TimeSpan());
    EXPECT_LT(taken, TimeSpan::FromSeconds(5));
    Wait(1);
    EXPECT_EQ(ProfileOnScreen::Elapsed("work"), taken) << "stopped";
    EXPECT_EQ(overlays->Find("Rate")->Get<Text>()->Value(), "20.00 FPS");
    EXPECT_EQ(overlays->Find("Times")->Get<Text>()->Value(), "work=0.00\n");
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
    const std::pair<F, float> atAQuarter[] = {{F::QuadraticEaseOut, 0.4375f},
                                              {F::CubicEaseInOut, 0.0625f},
                                              {F::SineEaseIn, 0.07612f},
                                              {F::CircularEaseOut, 0.66144f},
                                              {F::ExponentialEaseOut, 0.82322f},
                                              {F::BackEaseIn, -0.16115f},
                                              {F::BounceEaseOut, 0.47266f},
                                              {F(31), 0.25f},
                                              {F(-1), 0.25f}};
    for (const auto& [curve, value] : atAQuarter) EXPECT_NEAR(Easings::Interpolate(0.25f, curve), value, 1e-4) << int(curve);
}

TEST(Words, KeepsWhatFitsAndSortsIt) {
    EXPECT_EQ(CustomLevenshteinCalculator::Parse("casa,perro,it's,sol,mariposas,gato"), (std::vector<std::string>{"casa", "gato", "perro"}));
    EXPECT_TRUE(CustomLevenshteinCalculator("nowhere").ComputeMinimumLevenshteinDistance("ja", "casa", 5, 3, 2).empty());
}

TEST(Words, SuggestsWhatIsNearestAndPrefersTheSameEnding) {
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("words-" + std::to_string(::getpid()));
    std::filesystem::create_directories(folder);
    std::ofstream(folder / "words-es.txt") << "Casa,gato,perro,pasa,cosa,rato,plato,gata,cama,casas,masa,raton,gatos";
    Program program{Program::Options{.assets = folder.string()}};
    CustomLevenshteinCalculator calculator("words");
    Lifetime life;
    calculator.Load().Subscribe(life);
    program.Step(TimeSpan());
    using Words = std::vector<std::string>;
    const auto near = [&](const char* word, int many, int distance, int lengths) {
        return calculator.ComputeMinimumLevenshteinDistance("ja", word, many, distance, lengths);
    };
    EXPECT_EQ(near("CASA", 9, 3, 2), (Words{"masa", "pasa", "cosa", "cama", "casas", "gata"}));
    EXPECT_EQ(near("casa", 9, 2, 2), (Words{"masa", "pasa"}));
    EXPECT_EQ(near("gato", 9, 3, 1), (Words{"rato", "plato", "gata", "gatos", "raton"}));
    EXPECT_EQ(near("gato", 2, 3, 1), (Words{"rato", "plato"}));
    EXPECT_EQ(near("asa", 9, 3, 2), (Words{"casa", "masa", "pasa", "cosa"}));
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace Vandrel::Ui
