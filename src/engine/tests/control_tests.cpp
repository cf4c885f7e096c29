/*
 * Sends touches, keys, wheel turns and typed text into Input and checks how the controls of a
 * scene written as template text respond. Input is gathered first and handled in Input::Step, so a
 * test decides what falls into one step; where time matters it also runs frames. Clicks are noted
 * by object name in one list, which Told hands out and empties, so each check sees what came since
 * the last one. Two tests open a window with SDL's dummy driver and push real SDL events to cover
 * the way from SDL to Input as well.
 */
#include "controls/hands.h"

#include <SDL.h>

#include "engine/back_behaviour.h"
#include "engine/button.h"
#include "engine/dropdown.h"
#include "engine/graphics.h"
#include "engine/lets_through.h"
#include "engine/pointer_events.h"
#include "engine/program.h"
#include "engine/recycling_list.h"
#include "engine/scroll_view.h"
#include "engine/slider.h"
#include "engine/toggle.h"
#include "graphics/drawing.h"
#include "streams/scheduler.h"
#include "tests/witness.h"

namespace Vandrel {
namespace {

// Tests give positions in the units of the templates, with 0,0 at the centre, while Input expects
// world positions.
Vec2 World(Vec2 stage) { return stage * SceneInternals::WorldPerUnit; }

// A click on a Button is noted as "Name", one on PointerEvents as "(Name)", so a test can tell
// which of the two took a tap.
class Controls : public SceneTest {
protected:
    MainLoop loop;
    Lifetime life;
    Events told;

    // Hands::The() gives one object for the whole program. A fresh value keeps a finger or a focus
    // left over from an earlier test out of this one.
    Controls() { Hands::The() = Hands(); }
    Ref<SceneObject> Open(const std::string& text) {
        Write({{"Test.tmpl", text}});
        Ref<SceneObject> top = Instantiate("Test");
        // true includes inactive objects, so buttons of popups that open later are heard too. The
        // name is copied into the handler, which then needs nothing from the button.
        for (const Ref<Button>& b : top->AllInChildren<Button>(true))
            b->Clicked().Subscribe(life, [this, name = b->Object()->Name()] { told.push_back(name); });
        for (const Ref<PointerEvents>& p : top->AllInChildren<PointerEvents>(true))
            p->Clicks().Subscribe(life, [this, name = p->Object()->Name()] { told.push_back("(" + name + ")"); });
        return top;
    }
    Events Told() { return std::exchange(told, {}); }
    // Leaves Input::Step to the caller, so that several taps can fall into the same step.
    void Tap(Vec2 at) {
        Input::PointerDown(World(at));
        Input::PointerUp(World(at));
    }
    void Drag(Vec2 from, Vec2 to) {
        Input::PointerDown(World(from));
        // Four moves at a quarter of the way each: from 200 to 250 they go to 212.5, 225, 237.5
        // and 250. The last one is already at the end, so letting go there adds no movement.
        for (int i = 1; i <= 4; ++i) Input::PointerMove(World(from + (to - from) * (i / 4.0f)));
        Input::PointerUp(World(to));
        Input::Step();
    }
};

// The objects overlap on purpose, later ones in front of earlier ones. Each tap is aimed at a spot
// where the foremost object and the one that should answer may differ.
TEST_F(Controls, ATapReachesWhatAPersonWouldExpect) {
    const Ref<SceneObject> top = Open(R"(object Test fill
  Canvas
  object Wide at centre 0,0 size 600x200
    Button
    object Icon at left 50,0 size 100x100
      Image
  object Cover at centre 200,0 size 100x300
    Image
  object Glow at centre -100,0 size 100x300
    Image catches=false
  object Words at centre -100,0 size 100x300
    Text value=x
  object Row at centre 0,400 size 600x200
    PointerEvents
    object Off at left 0,0 size 200x200
      Button
    object Grey at centre 0,0 size 200x200
      Button interactable=false
    object On at right 0,0 size 200x200
      Button
  object Window at centre 0,-400 size 200x200
    Mask
    object Long at centre 0,0 size 600x200
      Button
  object Sleeping at centre 0,-700 size 600x200
    CanvasGroup input=false
    object Asleep fill
      Button
  object Below at centre 0,-850 size 300x60
    Button
  object Leaving at centre 0,-850 size 300x60
    object Gone fill
      Button
  object Small at centre 400,700 size 40x40
    Button
  object Bar at centre 0,-900 size 600x100
    Button
    object Filled fill
      Slider fixed=true
  object Popup at centre 0,900 size 300x100
    Canvas order=100
    Button
  object Behind at centre 0,900 size 300x100
    Button
)");
    // Disabled is not the same as interactable=false: a disabled button leaves the tap to the row
    // around it, one that isn't interactable swallows it.
    top->Find("Row/Off")->Get<Button>()->SetEnabled(false);
    // Leaving covers Below exactly, so the tap can reach Below only by going through it.
    top->Find("Leaving")->Add<LetsThrough>();
    // The numbers are chosen by the edges. Wide reaches up to 100, so 150 is clearly beside it.
    // Long reaches to 300 but Window ends at 100, so 200 is on the button and yet cut off. Small
    // ends at 420, and 445 still counts for it.
    const struct {
        const char* what;
        Vec2 at;
        Events expected;
    } cases[] = {
        {"a button", {0, 0}, {"Wide"}},
        {"a picture on a button", {-250, 0}, {"Wide"}},
        {"beside it", {0, 150}, {}},
        {"a picture in front", {200, 0}, {}},
        {"a picture that lets input through, and words", {-100, 0}, {"Wide"}},
        {"a disabled button", {-200, 400}, {"(Row)"}},
        {"a button that isn't interactable", {0, 400}, {}},
        {"a button in a clickable row", {200, 400}, {"On"}},
        {"inside a mask", {0, -400}, {"Long"}},
        {"cut off by a mask", {200, -400}, {}},
        {"in a group that admits no input", {0, -700}, {}},
        {"beneath a group that lets it through", {0, -850}, {"Below"}},
        {"just beside a small button", {445, 700}, {"Small"}},
        {"a bar that isn't for the finger", {0, -900}, {"Bar"}},
        {"a layer above", {0, 900}, {"Popup"}},
    };
    for (const auto& c : cases) {
        Tap(c.at);
        Input::Step();
        EXPECT_EQ(Told(), c.expected) << c.what;
    }
    // A click needs both ends on the button: this touch begins on Wide and ends 50 above its edge.
    Input::PointerDown(World({0, 0}));
    Input::PointerUp(World({0, 150}));
    Input::Step();
    EXPECT_EQ(Told(), Events{}) << "let go beside it";
    // A down without its up, followed by a whole tap. The new down must replace the lost touch,
    // and the two together give one click.
    Input::PointerDown(World({0, 0}));
    Tap({0, 0});
    Input::Step();
    EXPECT_EQ(Told(), Events{"Wide"}) << "a touch whose end was lost";
}

TEST_F(Controls, HandlersMayChangeWhatTheyHang) {
    const Ref<SceneObject> top = Open(R"(object Test fill
  Canvas
  object Button at centre 0,0 size 200x200
    Button
)");
    const Ref<Button> button = top->InChildren<Button>();
    // Declared before the handler that disposes it, as that handler holds a reference and the
    // subscription is made after it. Handlers run in the order they were added, so the second is
    // gone before its turn and "removed" is never noted.
    Subscription second;
    button->Clicked().Subscribe(life, [&] { second.Dispose(); });
    second = button->Clicked().Subscribe(life, [&] { told.push_back("removed"); });
    button->Clicked().Subscribe(life, [&] { button->SetInteractable(false); });
    Tap({});
    // The first tap has made the button not interactable by the time this one is handled, so one
    // click is told.
    Tap({});  // within the same frame
    Input::Step();
    EXPECT_EQ(Told(), Events{"Button"});

    button->SetInteractable(true);
    // The button goes while its own click is being told, and the second tap of the step finds
    // nothing there.
    button->Clicked().Subscribe(life, [&] { top->Destroy(); });
    Tap({});
    Tap({});
    Input::Step();
    EXPECT_EQ(Told(), Events{"Button"});
    EXPECT_FALSE(button);
}

// The second tap of an impatient finger is meant for what was there before the first one.
TEST_F(Controls, ADoubleTapDoesNotReachWhatItsFirstTapBringsUp) {
    // Close lies exactly over Open, so a second tap at the same spot would hit it at once.
    const Ref<SceneObject> top = Open(R"(object Test fill
  Canvas
  object Open at centre 0,0 size 400x200
    Button
  object Popup fill inactive
    object Close at centre 0,0 size 400x200
      Button
    object Other at centre 0,400 size 400x200
      Button
)");
    top->Find("Open")->Get<Button>()->Clicked().Subscribe(life, [&] { top->Find("Popup")->SetActive(true); });
    // The seconds pass after the tap, so they are its distance to the next one.
    const auto tap = [&](Vec2 at, double seconds) {
        Tap(at);
        Input::Step();
        loop.Frame(TimeSpan::FromSeconds(seconds));
    };
    Tap({0, 0});  // both within one slow frame
    // Not the same spot to the unit: a finger that shifts by 5,3 still counts as tapping there
    // again.
    tap({5, 3}, 0.1);
    tap({0, 0}, 0.05);
    // Only 0.15 s after the first tap, but far from it, so it is meant for Other and gets through.
    tap({0, 400}, 0.2);
    EXPECT_EQ(Told(), (Events{"Open", "Other"}));
    // Close has been there since before the first of these two taps, so fast tapping on it counts
    // twice.
    tap({0, 0}, 0.1);
    tap({0, 0}, 0.1);
    EXPECT_EQ(Told(), (Events{"Close", "Close"}));

    // With the popup letting input through, Open lies bare under the spot that was tapped 0.1 s
    // ago.
    top->Find("Popup")->Add<LetsThrough>();  // it fades away
    tap({0, 0}, 0.1);
    EXPECT_EQ(Told(), Events()) << "nor what its first tap lays bare";
    // 190 is still within Open, which reaches to 200, but far enough from the last tap.
    tap({190, 0}, 0.1);
    EXPECT_EQ(Told(), Events{"Open"}) << "a tap elsewhere is meant for what lies beneath";
}

TEST_F(Controls, TogglesOfAGroup) {
    const Ref<SceneObject> top = Open(R"(object Test fill
  Canvas
  ToggleGroup
  object A at centre 0,0 size 200x200
    Toggle group=Test on=true
  object B at centre 0,300 size 200x200
    Toggle group=Test
)");
    // The handler keeps its own copy of the Ref, since the loop's reference ends with each turn.
    for (const Ref<Toggle>& t : top->AllInChildren<Toggle>())
        t->Changed().Subscribe(life, [this, t](bool on) { told.push_back(t->Object()->Name() + (on ? " on" : " off")); });
    Tap({0, 0});
    Input::Step();
    EXPECT_EQ(Told(), Events{}) << "one always stays on";
    Tap({0, 300});
    Input::Step();
    // The one that goes off is told before the one that comes on, so a listener doesn't see two
    // on.
    EXPECT_EQ(Told(), (Events{"A off", "B on"}));
}

// Back is offered to the active behaviours from the newest on until one returns true. Objects that
// let input through are passed over.
TEST_F(Controls, BackReachesTheNewestThatTakesIt) {
    const Ref<SceneObject> top = Open(R"(object Test fill
  Canvas
  object Screen fill
    BackBehaviour
  object Popup fill inactive
    BackBehaviour
  object Closing at centre 0,0 size 100x100 inactive
    BackBehaviour
    Button interactable=false
)");
    const Ref<SceneObject> popup = top->Find("Popup");
    bool takes = true;
    // The comma runs the push first and then gives true as the result.
    top->Find("Screen")->Get<BackBehaviour>()->CloseWhenBackButton([&] { return told.push_back("screen"), true; });
    const auto press = [&] {
        Input::Press(Key::Back);
        Input::Step();
        return Told();
    };
    EXPECT_EQ(press(), Events{"screen"});
    popup->SetActive(true);
    popup->Get<BackBehaviour>()->CloseWhenBackButton([&] {
        told.push_back("popup");
        if (takes) popup->SetActive(false);
        return takes;
    });
    // popup refuses but was asked first, so both names appear, newest first.
    takes = false;
    EXPECT_EQ(press(), (Events{"popup", "screen"}));
    takes = true;
    // The handler closes the popup, which is why the next press goes to the screen again.
    EXPECT_EQ(press(), Events{"popup"});
    EXPECT_EQ(press(), Events{"screen"});
    // Closing has no handler of its own but a Button that isn't interactable. The press stops
    // there and doesn't reach the screen.
    top->Find("Closing")->SetActive(true);
    EXPECT_EQ(press(), Events{}) << "a button that takes no clicks just now keeps the press to itself";
    top->Find("Closing")->Add<LetsThrough>();
    popup->SetActive(true);
    popup->Add<LetsThrough>();
    EXPECT_EQ(press(), Events{"screen"}) << "what is about to go takes none";
}

TEST_F(Controls, ScrollingAndWhatLiesInIt) {
    const Ref<SceneObject> top = Open(R"(object Test fill
  Canvas
  object List at centre 0,0 size 400x600
    ScrollView content=Content
    Mask
    object Content at top 0,0 size 400x1600
      object Row at top 0,0 size 400x200
        Button
      object Pages at top 0,-200 size 400x200
        ScrollView content=Strip vertical=false horizontal=true
        object Strip at left 0,0 size 1200x200
)");
    const Ref<ScrollView> list = top->Find("List")->Get<ScrollView>(), pages = top->Find("List/Content/Pages")->Get<ScrollView>();
    // 1 is the top of the list and 0 its end.
    EXPECT_EQ(list->Position().y, 1);
    // The content is 1600 high in a view of 600, which leaves a way of 1000: a drag of 50 moves
    // the position by 0.05. It begins on the button of Row, which must not take it as a click.
    Drag({0, 200}, {0, 250});
    EXPECT_NEAR(list->Position().y, 0.95, 0.001);
    EXPECT_EQ(Told(), Events{}) << "a drag is no click";
    // Mostly sideways, so the inner strip takes it. Its way is 1200 - 400 = 800, and 100 of that
    // is 0.125.
    Drag({0, 50}, {-100, 60});
    EXPECT_NEAR(pages->Position().x, 0.125, 0.001) << "sideways it moves the strip inside";
    EXPECT_NEAR(list->Position().y, 0.95, 0.001);
    Drag({0, 50}, {0, 100});
    EXPECT_NEAR(list->Position().y, 0.90, 0.001) << "the strip leaves upward drags to the list";

    std::vector<float> moved;
    list->Moved().Subscribe(life, [&](Vec2 at) { moved.push_back(at.y); });
    // Set from code it is told as well, and once. At 0.25 the content has moved by 0.75 of its way
    // of 1000, which is 750.
    list->SetVerticalPosition(0.25f);
    EXPECT_EQ(moved, std::vector<float>{0.25f});
    EXPECT_NEAR(list->Content()->AnchoredPosition().y, 750, 0.01);
    // A turn this large ends at the top, at exactly 1, and doesn't go beyond.
    Input::Wheel({}, {0, 100});
    Input::Step();
    EXPECT_EQ(list->Position().y, 1);
}

// Gliding needs time between the moves, so this test runs the frames of a Program, 20 ms each,
// rather than bare input steps.
TEST_F(Controls, AListGlidesOnAndComesBackFromBeyondItsEnd) {
    Program program(Program::Options{});
    const auto frames = [&](int n) {
        while (n-- > 0) program.Step(TimeSpan::FromMilliseconds(20), false);
    };
    const Ref<SceneObject> top = Open(R"(object Test fill
  Canvas
  object List at centre 0,0 size 400x600
    ScrollView
    object Content at top 0,0 size 400x3000
)");
    const Ref<ScrollView> list = top->InChildren<ScrollView>();
    const auto place = [&] { return list->Content()->AnchoredPosition().y; };
    // Five moves, one per frame: 200 within 0.1 s is a speed of 2000 per second at the moment the
    // finger leaves.
    const auto swipe = [&](float by) {
        Input::PointerDown({});
        for (int i = 1; i <= 5; ++i) {
            Input::PointerMove(World({0, by * i / 5}));
            frames(1);
        }
        Input::PointerUp(World({0, by}));
        frames(1);
    };
    swipe(200);
    const float atRelease = place();
    frames(200);
    EXPECT_GT(place(), atRelease + 100);
    const float atRest = place();
    frames(5);
    // Compared exactly: a list that has come to rest must not creep on.
    EXPECT_EQ(place(), atRest);

    swipe(200);
    // Down and up without a move stop the glide where it is.
    Input::PointerDown({});  // a touch holds it
    Input::PointerUp({});
    frames(1);
    const float held = place();
    frames(5);
    EXPECT_EQ(place(), held);

    list->SetVerticalPosition(1);
    // The list is at its top, so this pulls it 300 beyond. It follows less far than the finger,
    // and 4 s later it is back at 0.
    swipe(-300);
    EXPECT_LT(place(), -50);
    EXPECT_GT(place(), -300) << "it resists beyond its end";
    frames(200);
    EXPECT_NEAR(place(), 0, 0.01);
}

// Notes whether the pointer is over it. reacts is bound to the template's field of that name and
// true if the template doesn't give it.
struct Lit final : Control {
    bool on = false, reacts = Field("reacts", &reacts, true);
    void PointerOver(bool over) override { on = over; }
    bool ReactsToTaps() const override { return reacts; }
};

TEST_F(Controls, AMouseAndArrowKeysFeelTheirWay) {
    Classes::Component<Lit>("Lit");
    const Ref<SceneObject> top = Open(R"(object Test fill
  Canvas
  object List at centre 0,0 size 400x600
    ScrollView
    object Content at top 0,0 size 400x3000
      object Go at top 0,-60 size 300x100
        Image
        Lit
      object Off at top 0,-200 size 300x100
        Image
        Lit reacts=false
)");
    const auto lit = [&](const char* name) { return top->Find(std::string("List/Content/") + name)->Get<Lit>()->on; };
    const auto move = [](Vec2 to) {
        Input::PointerMove(World(to));
        Input::Step();
    };
    // Go spans 140 to 240 in height and Off 0 to 100, so 200 lies on the one and 60 on the other.
    move({0, 200});
    EXPECT_TRUE(lit("Go"));
    move({0, 60});
    EXPECT_FALSE(lit("Go"));
    EXPECT_FALSE(lit("Off")) << "a tap would do nothing there";

    const auto place = [&] { return top->Find("List/Content")->AnchoredPosition().y; };
    Input::Press(Key::Down);
    Input::Press(Key::Down);
    Input::Step();
    const float down = place();
    EXPECT_GT(down, 100);
    Input::Press(Key::Up);
    Input::Step();
    EXPECT_LT(place(), down);
}

TEST_F(Controls, AWheelTurnsWhatTheMouseHasOnlyJustReached) {
    // The last 0 keeps a driver that the environment has already chosen; without a display the
    // dummy one serves.
    setenv("SDL_VIDEODRIVER", "dummy", 0);
    Drawing::Open({.width = 576, .height = 1024, .window = true});
    const Ref<SceneObject> top = Open(R"(object Test fill
  Canvas
  object List at top 0,0 size 400x600
    ScrollView
    object Content at top 0,0 size 400x3000
)");
    // No mouse move comes before this event, so the position has to be taken from the event
    // itself. It is in window pixels from the top left: the middle of 576, 100 below the top edge.
    SDL_Event turned{.wheel = {.type = SDL_MOUSEWHEEL, .preciseY = -1, .mouseX = 288, .mouseY = 100}};
    SDL_PushEvent(&turned);
    Input::Step();
    EXPECT_GT(top->Find("List/Content")->AnchoredPosition().y, 50);
    Drawing::Close();
}

TEST_F(Controls, AKeyThatIsHeldPressesOnce) {
    setenv("SDL_VIDEODRIVER", "dummy", 0);
    Drawing::Open({.width = 576, .height = 1024, .window = true});
    const Ref<SceneObject> top = Open(R"(object Test fill
  Canvas
  object Name at centre 0,0 size 600x100
    TextInput
    object Text fill
      Text value=""
)");
    int pressed = 0;
    // A key may arrive as a shortcut or as a free key; merged, either counts as one press.
    Merge(Input::Shortcuts().AsUnit(), Input::FreeKeys().AsUnit()).Subscribe(top, [&] { ++pressed; });
    // Sends what SDL sends for a held key: one down with repeat 0, then two with repeat 1, each
    // followed by its text if the key has one.
    const auto hold = [](SDL_Keycode key, const char* text) {
        for (const Uint8 repeat : {0, 1, 1}) {
            SDL_Event down{.key = {.type = SDL_KEYDOWN, .repeat = repeat, .keysym = {.sym = key}}}, typed{.text = {.type = SDL_TEXTINPUT}};
            SDL_PushEvent(&down);
            SDL_strlcpy(typed.text.text, text, sizeof typed.text.text);
            if (*text) SDL_PushEvent(&typed);
        }
        Input::Step();
    };
    hold(SDLK_SPACE, " ");
    EXPECT_EQ(pressed, 1);
    hold(SDLK_RETURN, "");
    EXPECT_EQ(pressed, 2);
    const Ref<TextInput> name = top->InChildren<TextInput>();
    name->Focus();
    hold(SDLK_a, "a");
    // Repeats do count for writing: three downs give three letters.
    EXPECT_EQ(name->Value(), "aaa");
    // Enter ends the writing, and its repeats come when the field no longer has the focus. None of
    // the three may count as a press.
    hold(SDLK_RETURN, "");
    EXPECT_EQ(pressed, 2) << "the end of writing isn't the start of something else";
    Drawing::Close();
}

TEST_F(Controls, WritingText) {
    const Ref<SceneObject> top = Open(R"(object Test fill
  Canvas
  object Name at centre 0,0 size 600x100
    TextInput limit=6
    object Text fill
      Text value=""
  object Secret at centre 0,200 size 600x100
    TextInput hidden=true
    object Text fill
      Text value=""
)");
    const Ref<TextInput> name = top->Find("Name")->Get<TextInput>(), secret = top->Find("Secret")->Get<TextInput>();
    Events ended;
    name->Ended().Subscribe(life, [&](const std::string& text) { ended.push_back(text); });
    std::vector<Key> free;
    Input::FreeKeys().Subscribe(life, [&](Key key) { free.push_back(key); });
    // Nothing has the focus yet: the text goes nowhere, and Backspace is the one key that arrives
    // as free.
    Input::Type("lost");
    Input::Press(Key::Backspace);
    Tap({0, 0});
    // The heart is two code points but one character. Left goes before the x, Backspace removes
    // the heart as a whole, and of "abcd" two letters fit, because four of six characters are
    // taken.
    Input::Type("Zo\u00eb\u2764\ufe0fx");
    Input::Press(Key::Left);
    Input::Press(Key::Backspace);
    Input::Type("abcd");
    Input::Step();
    EXPECT_EQ(name->Value(), "Zo\u00ebabx") << "whole characters go, and no more fit than the limit";
    Input::Press(Key::SelectAll);
    Input::Type("abcdefgh");
    Input::Step();
    EXPECT_EQ(name->Value(), "abcdef") << "all that was selected makes room";
    Input::Press(Key::SelectAll);
    Input::Press(Key::Delete);
    Input::Type("Zo\u00eb");
    Input::Step();
    EXPECT_EQ(name->Value(), "Zo\u00eb");
    // Tab ends the writing in Name, which tells its text, and moves the focus to Secret.
    Input::Press(Key::Tab);
    Input::Type("p\u00e4ss");
    Input::Step();
    EXPECT_EQ(ended, Events{"Zo\u00eb"});
    EXPECT_EQ(secret->Value(), "p\u00e4ss");
    // One dot per character, not per byte: the second letter takes two bytes in UTF-8, yet there
    // are four dots.
    EXPECT_EQ(top->Find("Secret/Text")->Get<Text>()->Value(), "\u2022\u2022\u2022\u2022");
    Input::Press(Key::Enter);
    // Enter has taken the focus away, so this changes nothing.
    Input::Type("more");
    Input::Step();
    EXPECT_FALSE(secret->Focused());
    EXPECT_EQ(secret->Value(), "p\u00e4ss");
    EXPECT_EQ(free, std::vector{Key::Backspace}) << "a field keeps its own";
}

// A press of the wrong keys may bring a whole document.
TEST_F(Controls, PastingADocumentIntoAField) {
    const Ref<SceneObject> top = Open(R"(object Test fill
  Canvas
  object Name at centre 0,0 size 600x100
    TextInput
    object Text fill
      Text value=""
)");
    const Ref<TextInput> name = top->Find("Name")->Get<TextInput>();
    const Ref<Text> text = top->Find("Name/Text")->Get<Text>();
    Tap({0, 0});
    std::string document;
    while (document.size() < 1'000'000) document += "The quick brown fox. ";
    Input::Type("me@example.org");
    Input::Type(document);
    Input::Step();
    // Without a limit in the template the field stops at 1000 characters: the 14 typed first and
    // 986 of the document.
    EXPECT_EQ(name->Value(), "me@example.org" + document.substr(0, 986));
    const std::string seen = text->Value();
    // The label gets just the part around the cursor that fits its width, which is the end of the
    // text here; a whole document would have to be laid out otherwise. Home then brings the
    // beginning into view.
    EXPECT_TRUE(name->Value().ends_with(seen) && seen.size() > 10 && seen.size() < 60) << seen;
    Input::Press(Key::Home);
    Input::Step();
    EXPECT_TRUE(text->Value().starts_with("me@example.org"));
}

TEST_F(Controls, ChoosingFromADropdownAndASlider) {
    const Ref<SceneObject> top = Open(R"(object Test fill
  Canvas
  object Choice at centre 0,0 size 400x100
    Dropdown options=[red, green, blue] label=Label list=List row=Row
    object Label fill
      Text value=""
    object List at bottom 0,-300 size 400x300
      LayoutGroup kind=Column
      object Row size 400x100
        object Text fill
          Text value=""
  object Volume at centre 0,500 size 600x80
    Slider max=10 whole=true handle=Knob
    object Knob at left 0,0 size 80x80
)");
    const Ref<Dropdown> choice = top->InChildren<Dropdown>();
    choice->Changed().Subscribe(life, [&](int i) { told.push_back(std::to_string(i)); });
    const Ref<SceneObject> list = top->Find("Choice/List");
    // Waits half a second after the tap, so the next one at the same spot isn't taken for the
    // second half of a double tap. Tells whether the list is open.
    const auto tap = [&](Vec2 at) {
        Tap(at);
        Input::Step();
        loop.Frame(TimeSpan::FromSeconds(0.5));
        return list->ActiveSelf();
    };
    EXPECT_TRUE(tap({0, 0}));
    // The list hangs below the field from -50 to -350 with three rows of 100, so -300 is the
    // middle of the third: index 2, "blue".
    EXPECT_FALSE(tap({0, -300})) << "the last row";
    EXPECT_EQ(Told(), Events{"2"});
    EXPECT_EQ(top->Find("Choice/Label")->Get<Text>()->Value(), "blue");
    EXPECT_TRUE(tap({0, 0}));
    // Closing by a tap elsewhere or by Back chooses nothing, as the empty list of told changes
    // shows further down.
    EXPECT_FALSE(tap({0, 900})) << "beside it";
    EXPECT_TRUE(tap({0, 0}));
    Input::Press(Key::Back);
    Input::Step();
    EXPECT_FALSE(list->ActiveSelf());
    EXPECT_EQ(Told(), Events{});

    const Ref<Slider> volume = top->InChildren<Slider>();
    // The bar runs from -300 to 300, so 130 is 430 of 600, or 7.17 of 10, which becomes 7. The
    // knob goes to the place of the whole value, -300 + 0.7 * 600 = 120, not to the finger.
    Drag({-300, 500}, {130, 500});
    EXPECT_EQ(volume->Value(), 7);
    EXPECT_NEAR(top->Find("Volume/Knob")->WorldPosition().x, World({120, 0}).x, 0.01);
    // 10 of 600 is 0.17 of 10 and becomes 0.
    tap({-290, 500});
    EXPECT_EQ(volume->Value(), 0);
}

// Cells are reused while scrolling, so a cell's text must come from the fill function each time it
// stands for another index.
TEST_F(Controls, AListMakesOnlyTheCellsInView) {
    const Ref<SceneObject> top = Open(R"(object Test fill inactive
  Canvas
  object List at centre 0,0 size 400x500
    ScrollView content=Content
    RecyclingList example=Row
    Mask
    object Content at top 0,0 size 400x100
      object Row at top 0,0 size 400x100
        Witness
        object Text fill
          Text value=""
)");
    const Ref<RecyclingList> list = top->InChildren<RecyclingList>(true);
    const Ref<ScrollView> scroll = top->InChildren<ScrollView>(true);
    const auto fill = [](int index, const Ref<SceneObject>& cell) { cell->InChildren<Text>()->SetValue(std::to_string(index)); };
    const auto seen = [&] {
        // Sorted by height from the top, because reused cells don't stay in the order of the
        // children.
        std::map<float, std::string, std::greater<>> rows;  // from the top
        for (const Ref<SceneObject>& row : scroll->Content()->Children())
            if (row->ActiveSelf()) rows[row->WorldPosition().y] = row->InChildren<Text>()->Value();
        std::string text;
        for (const auto& [y, value] : rows) text += value + " ";
        return text;
    };
    // Asked for while everything is inactive; the rows must be there as soon as the object becomes
    // active.
    list->Show(1000, fill);
    top->SetActive(true);
    EXPECT_EQ(seen(), "0 1 2 3 4 ");
    // A view of 500 shows five rows of 100, so at the end of 1000 they are 995 to 999, filled at
    // once without a frame.
    scroll->SetVerticalPosition(0);
    EXPECT_EQ(seen(), "995 996 997 998 999 ");
    // Far fewer than 1000, with some room beyond the five in view.
    EXPECT_LE(Witness::alive, 12);
    list->Show(1000, fill);
    scroll->SetVerticalPosition(0);
    EXPECT_EQ(seen(), "995 996 997 998 999 ") << "shown anew, and led back to where it was";
    // The list stood at its far end, and three rows don't even fill the view, so it has to come
    // back to the first.
    list->Show(3, fill);
    EXPECT_EQ(seen(), "0 1 2 ");
    // With nothing to show, even the example row must stay hidden.
    list->Show(0, fill);
    EXPECT_EQ(seen(), "");
}

}  // namespace
}  // namespace Vandrel
