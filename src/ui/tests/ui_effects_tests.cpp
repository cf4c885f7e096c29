#include <gtest/gtest.h>

#include "engine/program.h"
#include "engine/scene.h"
#include "spare/effects/components.h"
#include "spare/effects/mesh_effects.h"
#include "spare/effects/triangulator.h"

namespace Vandrel::UiEffects {
namespace {

TEST(Triangles, CoverAPolygonInEitherDirectionAndLeaveItsNotchFree) {
    const std::vector<std::pair<std::vector<Vec2>, std::vector<int>>> cases{
        {{{0, 1}, {1, 1}, {1, 0}, {0, 0}}, {0, 1, 2, 2, 3, 0}},
        {{{0, 0}, {1, 0}, {1, 1}, {0, 1}}, {3, 2, 1, 1, 0, 3}},
        {{{0, 0}, {1, 0}, {1, 0.5f}, {0.5f, 0.5f}, {0.5f, 1}, {0, 1}}, {0, 5, 3, 3, 2, 0, 5, 4, 3, 2, 1, 0}},
        {{{0, 0}, {1, 1}, {2, 2}}, {}},
        {{{0, 0}, {1, 1}}, {}},
    };
    for (const auto& [corners, triangles] : cases) EXPECT_EQ(Triangulate(corners), triangles);
}

TEST(FixedGrid, FillsTheWidthWithAsManyCellsAsFit) {
    const auto fit = [](float width) {
        const auto found = FixedGridLayoutGroup::FitInto(width, 100, 20);
        return std::tuple(found.columns, found.padding, std::round(found.spacing * 100) / 100);
    };
    EXPECT_EQ(fit(500), std::tuple(4, 12, 25.0f));
    EXPECT_EQ(fit(479), std::tuple(3, 29, 59.67f));
    EXPECT_EQ(fit(60), std::tuple(1, 0, 20.0f)) << "not even one fits";
    EXPECT_EQ(fit(0), std::tuple(1, 0, 20.0f));
}

Mesh Square() {
    Mesh mesh;
    const Colour white;
    mesh.AddQuad({{{{-50, -50}, white, {0, 0}}, {{-50, 50}, white, {0, 1}}, {{50, 50}, white, {1, 1}}, {{50, -50}, white, {1, 0}}}});
    return mesh;
}

TEST(MeshEffects, MirrorHalvesAndOutlineWithoutTouchingTheDrawingItself) {
    Program program({});
    const Ref<SceneObject> object = SceneObject::Create("Object");

    const Ref<VandImage> mirror = object->Add<VandImage>();
    mirror->SetHorizontalMirror(true);
    Mesh mesh = Square();
    mirror->Modify(mesh);
    ASSERT_EQ(mesh.corners.size(), 8u);
    EXPECT_EQ(mesh.corners[2].at, Vec2(0, 50));    // the drawing's right edge lies in the middle
    EXPECT_EQ(mesh.corners[4].at, Vec2(50, -50));  // and its left one at both ends
    EXPECT_EQ(mesh.triangles.size(), 12u);
    mirror->SetVerticalMirror(true);
    mesh = Square();
    mirror->Modify(mesh);
    EXPECT_EQ(mesh.corners.size(), 16u);

    const Ref<UIStroke> stroke = object->Add<UIStroke>();
    stroke->SetEffectDistance(1000);
    EXPECT_EQ(stroke->EffectDistance(), 600);
    stroke->SetEffectDistance(2);
    mesh = Square();
    stroke->Modify(mesh);
    ASSERT_EQ(mesh.corners.size(), 9u * 4);
    EXPECT_EQ(mesh.corners[0].at, Vec2(-50, -48));  // straight up first
    EXPECT_EQ(mesh.corners[0].colour.a, 128);
    EXPECT_EQ(mesh.corners[32].at, Vec2(-50, -50));
    EXPECT_EQ(*std::max_element(mesh.triangles.begin(), mesh.triangles.end()), 35);
    stroke->SetEffectColor({255, 0, 0, 100});
    stroke->SetSmoothness(4);
    mesh = Square();
    stroke->Modify(mesh);
    ASSERT_EQ(mesh.corners.size(), 5u * 4);
    EXPECT_EQ(mesh.corners[0].colour, Colour({255, 0, 0, 100}));
    EXPECT_THROW(stroke->SetSmoothness(5), std::invalid_argument);
}

}  // namespace
}  // namespace Vandrel::UiEffects
