/*
 * Builds small scenes from template text, has them laid out and compares where the children end up
 * with numbers worked out by hand. Open turns the text into objects, RebuildLayout or RunFrame
 * arranges them, and Places gives the outcome as one string. RebuildLayout stands where the answer
 * must be there within the call, while RunFrame shows which changes make a frame arrange a group
 * again.
 */
#include "engine/graphics.h"
#include "engine/layout.h"
#include "tests/witness.h"

namespace Vandrel {
namespace {

class Layout : public SceneTest {
protected:
    Ref<SceneObject> Open(const std::string& text) {
        // The name is the same on each call, so the loop over the cases relies on getting the text
        // just written and not that of the case before.
        Write({{"Test.tmpl", text}});
        return Instantiate("Test");
    }
    // Left, bottom, width and height in the parent, of each child that is active.
    static std::string Places(const Ref<SceneObject>& parent) {
        std::string all;
        for (const Ref<SceneObject>& c : parent->Children()) {
            if (!c->ActiveSelf()) continue;
            // WorldToLocal counts from the pivot. Adding size times pivot moves the origin to the
            // parent's lower left corner, so the numbers don't depend on its pivot.
            const Vec2 low = parent->WorldToLocal(c->WorldCorners()[0]) + parent->Size() * parent->Pivot();
            char text[80];
            std::snprintf(text, sizeof text, "%s %.0f,%.0f %.0fx%.0f; ", c->Name().c_str(), low.x, low.y, c->Size().x, c->Size().y);
            all += text;
        }
        return all;
    }
};

TEST_F(Layout, GroupsPlaceTheirChildren) {
    const std::string children = R"(
  object A size 100x50
  object Hidden size 500x500 inactive
  object B at top-left 0,0 size 200x80
  object Badge at right 0,0 size 10x10
    LayoutElement ignored=true
  object C pivot 0,1 size 100x50
)";
    // Padding reads left, bottom, right, top. In the first case A starts at 5, B at 5+100+10=115
    // and C at 115+200+10=325, each centred in the height: (400-50)/2=175. The wide grid fits two
    // cells, as 250+20+250=520 but a third would need 790. Badge is ignored and stays at its own
    // anchor in each case.
    const struct {
        std::string group;
        std::string expected;
    } cases[] = {
        {"kind=Row spacing=10 padding=[5,0,5,0] align=left", "A 5,175 100x50; B 115,160 200x80; Badge 590,195 10x10; C 325,175 100x50; "},
        {"kind=Row align=\"top right\" backwards=true", "A 500,350 100x50; B 300,320 200x80; Badge 590,195 10x10; C 200,350 100x50; "},
        {"kind=Row share=true stretch=true", "A 0,0 200x400; B 200,0 200x400; Badge 590,195 10x10; C 400,0 200x400; "},
        {"kind=Column spacing=10 align=top padding=[0,0,0,20]", "A 250,330 100x50; B 200,240 200x80; Badge 590,195 10x10; C 250,180 100x50; "},
        {"kind=Grid cell=250,100 spacing=20 align=\"top left\"", "A 0,300 250x100; B 270,300 250x100; Badge 590,195 10x10; C 0,180 250x100; "},
        {"kind=Grid cell=100,100 columns=1", "A 250,250 100x100; B 250,150 100x100; Badge 590,195 10x10; C 250,50 100x100; "},
    };
    for (const auto& c : cases) {
        const Ref<SceneObject> top = Open("object Test size 600x400\n  LayoutGroup " + c.group + children);
        top->RebuildLayout();
        EXPECT_EQ(Places(top), c.expected) << c.group;
        // A second pass over its own results must change nothing, or places would drift from frame
        // to frame.
        top->RebuildLayout();
        EXPECT_EQ(Places(top), c.expected) << "again: " << c.group;
        top->Destroy();
    }
}

TEST_F(Layout, FitsWhatItHoldsWithinTheCall) {
    const Ref<SceneObject> top = Open(R"(object Test at top 0,0 size 400x10
  LayoutGroup kind=Column spacing=10 padding=[20,5,20,5] stretch=true
  Fitter
  object Words size 100x10
    Text value="one" size=40 wrap=true
    Fitter
  object Row size 100x60
)");
    const Ref<Text> words = top->InChildren<Text>();
    top->RebuildLayout();
    const float line = words->Object()->Size().y;
    EXPECT_GT(line, 30);
    // The group is 400 wide and gives the words what its side padding leaves: 400-20-20=360.
    EXPECT_EQ(words->Object()->Size().x, 360);
    // Besides the line of text there are the row of 60, the spacing of 10 and 5+5 of padding,
    // which makes 80.
    EXPECT_NEAR(top->Size().y, line + 80, 0.01);

    words->SetValue("a text that is so long that it needs several lines at this width");
    top->RebuildLayout();
    // The words have to wrap to at least two lines; the 1 leaves room for rounding.
    EXPECT_GT(words->Object()->Size().y, 2 * line - 1);
    EXPECT_NEAR(top->Size().y, words->Object()->Size().y + 80, 0.01);

    // What was destroyed takes no room, though its memory is still there.
    top->Find("Row")->Destroy();
    SceneObject::Create("New", top)->SetSize({10, 30});
    top->RebuildLayout();
    // With 30 for the new child in place of 60 for the row, the sum is 30+10+10=50.
    EXPECT_NEAR(top->Size().y, words->Object()->Size().y + 50, 0.01);
}

TEST_F(Layout, ATitleGrowsWithItsWordsUpToItsMost) {
    const Ref<SceneObject> top = Open(R"(object Test
  Text value="one" size=40
  Fitter width=true height=false most=200,0
)");
    const Ref<Text> words = top->InChildren<Text>();
    top->RebuildLayout();
    EXPECT_LT(top->Size().x, 150);
    words->SetValue("a title that is longer than its room");
    top->RebuildLayout();
    // Without wrapping the words would be wider than 200, so the width stops exactly at the most.
    EXPECT_EQ(top->Size().x, 200);
}

TEST_F(Layout, FramesArrangeOnlyWhatChanged) {
    const Ref<SceneObject> top = Open(R"(object Test size 600x400
  object Group size 600x100
    LayoutGroup kind=Row align=left stretch=true
    object A size 100x50
    object B size 100x50
)");
    const Ref<SceneObject> group = top->Find("Group"), b = group->Find("B");
    const Ref<LayoutGroup> row = group->Get<LayoutGroup>();
    SceneInternals::RunFrame();
    EXPECT_EQ(Places(group), "A 0,0 100x100; B 100,0 100x100; ");

    // Moved by hand it stays there until something matters to the group; equal values don't.
    b->SetAnchoredPosition(b->AnchoredPosition() + Vec2{7, 0});
    // Both this and the SetSize below assign what is already there. If either counted as a change,
    // the frame would put B back from 107 to 100.
    row->spacing = 0;
    group->SetSize(group->Size());
    SceneInternals::RunFrame();
    EXPECT_EQ(Places(group), "A 0,0 100x100; B 107,0 100x100; ");
    row->spacing = 20;
    SceneInternals::RunFrame();
    EXPECT_EQ(Places(group), "A 0,0 100x100; B 120,0 100x100; ");
    group->Find("A")->SetActive(false);
    SceneInternals::RunFrame();
    // A group closes the gap of a child that goes inactive, so B moves to the start without its
    // spacing.
    EXPECT_EQ(Places(group), "B 0,0 100x100; ");
    row->stretch = false;
    SceneInternals::RunFrame();
    EXPECT_EQ(Places(group), "B 0,25 100x50; ") << "its own height, not the one it was stretched to";
}

}  // namespace
}  // namespace Vandrel
