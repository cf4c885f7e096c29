/*
 * Checks where objects lie and how large they are, from anchors and offsets up to the world
 * through turned and scaled parents. Each test starts on a stage of 1536 x 2048 units with the
 * world's origin in its middle, and some change the stage on the way. Places are compared through
 * Near, which allows for rounding. Geometry is asked for right after each change, without running
 * a frame; frames matter just to the callback that tells components of a new size.
 */
#include "engine/input.h"
#include "tests/witness.h"

namespace Vandrel {

// googletest finds this by the namespace of its argument, which is why it stands outside the
// unnamed namespace. Near needs it to print readable numbers.
static void PrintTo(Vec2 v, std::ostream* out) { *out << v.x << "," << v.y; }

namespace {

class Place : public SceneTest {
protected:
    void SetUp() override {
        SceneTest::SetUp();
        SceneInternals::SetStageSize({1536, 2048});
    }
};

void Near(Vec2 is, Vec2 wanted) {
    EXPECT_NEAR(is.x, wanted.x, 0.01) << testing::PrintToString(is) << " instead of " << testing::PrintToString(wanted);
    EXPECT_NEAR(is.y, wanted.y, 0.01) << testing::PrintToString(is) << " instead of " << testing::PrintToString(wanted);
}

// Rectangles in a parent of 400 x 200 whose pivot is its lower left corner.
TEST_F(Place, FollowsAnchorsOffsetsAndPivot) {
    // Size is the anchors' span times the parent's size plus offsetMax minus offsetMin. With
    // margins that is 400-30-10=360 by 200-40-20=140. The local position is that of the pivot:
    // 10+360/2=190 and 20+140/2=90. The anchored position is the same point seen from the pivot's
    // share of the anchor span, here 200,100, which leaves -10,-10.
    struct Case {
        const char* what;
        Vec2 anchorMin, anchorMax, offsetMin, offsetMax, pivot;
        Vec2 size, local, anchored, delta;
    };
    const Case cases[] = {
        {"stretched", {0, 0}, {1, 1}, {0, 0}, {0, 0}, {0.5f, 0.5f}, {400, 200}, {200, 100}, {0, 0}, {0, 0}},
        {"stretched with margins", {0, 0}, {1, 1}, {10, 20}, {-30, -40}, {0.5f, 0.5f}, {360, 140}, {190, 90}, {-10, -10}, {-40, -60}},
        {"at the top, hanging", {0.5f, 1}, {0.5f, 1}, {-50, -80}, {50, 0}, {0.5f, 1}, {100, 80}, {200, 200}, {0, 0}, {100, 80}},
        {"strip at the bottom", {0, 0}, {1, 0}, {0, 0}, {0, 60}, {0.5f, 0}, {400, 60}, {200, 0}, {0, 0}, {0, 60}},
        {"quarter, pivot at a corner", {0, 0}, {0.5f, 0.5f}, {0, 0}, {0, 0}, {1, 1}, {200, 100}, {200, 100}, {0, 0}, {0, 0}},
        {"outside", {1, 0.5f}, {1, 0.5f}, {20, -10}, {60, 10}, {0, 0.5f}, {40, 20}, {420, 100}, {20, 0}, {40, 20}},
    };
    Ref<SceneObject> parent = SceneObject::Create("parent");
    parent->SetPivot({0, 0});
    parent->SetSize({400, 200});
    for (const Case& one : cases) {
        SCOPED_TRACE(one.what);
        Ref<SceneObject> o = SceneObject::Create("o", parent);
        o->SetPivot(one.pivot);
        o->SetAnchors(one.anchorMin, one.anchorMax);
        o->SetOffsets(one.offsetMin, one.offsetMax);
        Near(o->Size(), one.size);
        Near(o->LocalPosition(), one.local);
        Near(o->AnchoredPosition(), one.anchored);
        Near(o->SizeDelta(), one.delta);
        Near(o->OffsetMin(), one.offsetMin);
        Near(o->OffsetMax(), one.offsetMax);
        o->SetSize({70, 30});  // around the pivot
        Near(o->Size(), {70, 30});
        // A new size must leave the pivot where it was, so the anchored position is still the one
        // from the table.
        Near(o->AnchoredPosition(), one.anchored);
        o->SetLocalPosition({11, 12});
        Near(o->LocalPosition(), {11, 12});
    }
}

TEST_F(Place, ReachesTheWorldThroughTurnedAndScaledParents) {
    Ref<SceneObject> corner = SceneObject::Create("corner");
    corner->SetAnchors({1, 1}, {1, 1});
    corner->SetAnchoredPosition({0, 0});
    Near(corner->WorldPosition(), {3.75f, 5});  // the stage is 10 high and 7.5 wide

    Ref<SceneObject> outer = SceneObject::Create("outer");
    // 2048 units are 10 in the world, so 204.8 units are 1.
    outer->SetAnchoredPosition({204.8f, 0});
    outer->SetScale({2, 2});
    outer->SetRotation(90);
    Ref<SceneObject> inner = SceneObject::Create("inner", outer);
    inner->SetSize({40.96f, 20.48f});
    // The parent's scale makes 204.8 of these 102.4 units, and its quarter turn points them
    // upwards, so the object ends 1 above its parent at 1,1.
    inner->SetAnchoredPosition({102.4f, 0});
    inner->SetRotation(-90);
    // Angles are kept from 0 up to 360, so -90 reads as 270.
    EXPECT_EQ(inner->Rotation(), 270);
    // The turns add up to nothing or to a full circle, 90+270; the remainder accepts both.
    EXPECT_NEAR(std::fmod(inner->WorldRotation(), 360), 0, 0.001);
    Near(inner->WorldPosition(), {1, 1});
    const auto corners = inner->WorldCorners();
    // Corners run from the lower left by the upper left to the upper right. The size doubled by
    // the parent is 81.92 x 40.96 units, or 0.4 x 0.2 in the world, half of it to each side of
    // 1,1.
    Near(corners[0], {0.8f, 0.9f});
    Near(corners[1], {0.8f, 1.1f});
    Near(corners[2], {1.2f, 1.1f});
    // Back in its own space neither scale nor turn counts: it is half of the size, measured from
    // the pivot in the middle.
    Near(inner->WorldToLocal(corners[2]), {20.48f, 10.24f});

    // Moved elsewhere, it stays where it is to the eye; or it takes its place along.
    inner->SetParent(corner);
    Near(inner->WorldCorners()[0], corners[0]);
    Near(inner->WorldCorners()[2], corners[2]);
    inner->SetAnchoredPosition({7, 7});
    inner->SetParent(outer, Keep::LocalPlace);
    Near(inner->AnchoredPosition(), {7, 7});
}

// A window twice as broad as a tablet: corners stay within reach, and no touch beside the scenery reaches the screen below.
TEST_F(Place, BroadWindowsAreFilledAndKeepCornersNear) {
    SceneInternals::SetStageSize({3072, 2048});
    Write({{"Screen.tmpl",
            "object Screen fill\n  Canvas\n"
            "  object Below fill\n    Image\n"
            "  object Scenery at centre size 1536x2048\n    Image mirrors=true\n"
            "  object Corner at top-right -40,-50 size 100x100 near\n"}});
    Ref<SceneObject> screen = Instantiate("Screen");
    // The corner counts from 768, half of 1536, though half of this stage is 1536. On the narrower
    // stage below, half is 576 and the real edge counts.
    Near(screen->Find("Corner")->WorldCorners()[2], {(768 - 40) * SceneInternals::WorldPerUnit, (1024 - 50) * SceneInternals::WorldPerUnit});
    // The window reaches 7.5 to each side but the scenery itself just 3.75, so a touch at 7 is
    // beside it and must still meet it first.
    EXPECT_EQ(Input::ObjectsAt({7, 0}).front()->Name(), "Scenery");
    SceneInternals::SetStageSize({1152, 2048});
    Near(screen->Find("Corner")->WorldCorners()[2], {(576 - 40) * SceneInternals::WorldPerUnit, (1024 - 50) * SceneInternals::WorldPerUnit});
}

// What a tutorial does with a button of the screen below.
TEST_F(Place, ComesBackExactlyAfterBeingLifted) {
    Ref<SceneObject> row = SceneObject::Create("row"), above = SceneObject::Create("above"), button;
    row->SetSize({700, 90});
    // A scale other than 1 makes SetParent convert sizes on the way out and undo that on the way
    // back; the last check sees that no 0.8 sticks.
    row->SetScale({0.8f, 0.8f});
    row->SetAnchoredPosition({100, -300});
    for (const char* name : {"first", "button", "last"}) {
        Ref<SceneObject> one = SceneObject::Create(name, row);
        if (name == std::string("button")) button = one;
    }
    // Stretched along the row, the button takes its width from its parent, and the new parent has
    // another width. The offsets must come back all the same.
    button->SetAnchors({0, 0}, {1, 0});
    button->SetOffsets({5, 6}, {-7, 80});
    const auto corners = button->WorldCorners();
    const int index = button->SiblingIndex();
    button->SetParent(above);
    Near(button->WorldCorners()[0], corners[0]);
    Near(button->WorldCorners()[2], corners[2]);
    button->SetParent(row);
    // The place among the siblings is noted before the lift and set by hand after the return.
    button->SetSiblingIndex(index);
    EXPECT_EQ(row->Child(1)->Name(), "button");
    Near(button->OffsetMin(), {5, 6});
    Near(button->OffsetMax(), {-7, 80});
    Near(button->Scale(), {1, 1});
}

class Feeler : public Component {
public:
    // Reads the size inside the callback, so the list shows what a component would see at that
    // moment.
    void OnRectChanged() override { sizes.push_back(Object()->Size()); }
    std::vector<Vec2> sizes;
};

TEST_F(Place, SizesAreExactWithinTheCall) {
    Ref<SceneObject> panel = SceneObject::Create("panel"), inner = SceneObject::Create("inner", panel);
    panel->StretchOverParent();
    inner->SetAnchors({0, 0}, {0.5f, 1});
    inner->SetOffsets({0, 0}, {0, 0});
    Ref<Feeler> feeler = inner->Add<Feeler>();
    Near(inner->Size(), {768, 2048});
    SceneInternals::SetStageSize({1152, 2048});
    Near(inner->Size(), {576, 2048});
    panel->SetOffsets({0, 0}, {0, -48});
    Near(inner->Size(), {576, 2000});
    EXPECT_TRUE(feeler->sizes.empty());
    SceneInternals::RunFrame();
    SceneInternals::RunFrame();
    // The changes above are told together in the first frame, with the last size; 576 x 2048 was
    // never told. The second frame has nothing to add.
    ASSERT_EQ(feeler->sizes.size(), 1u);
    Near(feeler->sizes[0], {576, 2000});
}

}  // namespace
}  // namespace Vandrel
