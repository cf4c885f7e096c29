/*
 * Plays scripted tours, short texts of steps such as see, tap and drag, against one screen and
 * compares the failure each returns. Play builds program and screen anew for every call, hands the
 * tour a function that advances one frame, and keeps the end state as a short string. The tests
 * cover what counts as visible, commands added by the program, time spent in the background and
 * random play from a seed.
 */
#include "engine/application.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/log.h"
#include "engine/text_input.h"
#include "engine/tour.h"
#include "streams/scheduler.h"
#include "tests/witness.h"

namespace Vandrel {
namespace {

// A click on its button shows or hides something.
class Opener : public Component {
public:
    void OnCreated() override {
        // Takes the Button from its own object, so the two must stand together. The subscription
        // is tied to this component.
        Object()->Get<Button>()->Clicked().Subscribe(*this, [this] { _what->SetActive(_open); });
    }

private:
    Ref<SceneObject> _what = Field("what", &_what);
    bool _open = Field("open", &_open, true);
};

// The sizes matter to the steps. The list shows 400 of its 1000 units in rows of 250: First and
// the middle of Second are in view, Third starts at 500 and is not. Popup is drawn last and is
// large enough to cover Play, and Faint has an alpha of only 0.2.
constexpr const char* Screen = R"(object Test fill
  Canvas
  object Play at bottom 0,300 size 400x160
    Button
    Opener what=Popup
    Image tint=00FF00
    object Label fill
      Text value=Play
  object Stuck at bottom 0,100 size 400x160
    Button interactable=false
    object Label fill
      Text value=Stuck
  object Name at top 0,-100 size 600x100
    TextInput
    Image tint=FFFFFF
    object Text fill
      Text value=""
  object List at centre 0,200 size 600x400
    ScrollView content=Rows
    Mask
    object Rows at top 0,0 size 600x1000
      LayoutGroup kind=Column
      object One size 600x250
        Text value=First
      object Two size 600x250
        Text value=Second
      object Three size 600x250
        Text value=Third
      object Four size 600x250
        Text value=Fourth
  object Coins at top-right 0,0 size 200x80
    Text value="1,250"
  object Faint at left 0,-300 size 200x80
    Text value=Whisper
    CanvasGroup alpha=0.2
  object Popup at centre 0,-100 size 900x1600 inactive
    Image tint=FFFFFF
    BackBehaviour
    Button
    Opener what=Popup open=false
    object Title at top 0,-100 size 400x100
      Text value=Hello
)";

class Tours : public SceneTest {
protected:
    void SetUp() override {
        SceneTest::SetUp();
        Classes::Component<Opener>("Opener");
    }
    // Empty, or what went wrong without what was on screen.
    std::string Play(const std::string& steps, std::uint64_t seed = 1) {
        Program program(Program::Options{});
        Write({{"Test.tmpl", Screen}});
        const Ref<SceneObject> top = Instantiate("Test");
        Tour::Setting setting;
        setting.seed = seed;
        // The tour decides when a frame passes, and each is 50 ms of program time, so 20 seconds
        // are 400 frames.
        const std::string failure = Tour::Play("t.tour", steps, setting, {[&] { program.Step(TimeSpan::FromMilliseconds(50), false); }});
        // Read while the program still stands; the text typed and whether the popup is open are
        // enough to tell two endings apart.
        state = top->Find("Name")->Get<TextInput>()->Value() + (top->Find("Popup")->ActiveSelf() ? " open" : " closed");
        // Keeps the first line. Without a line break find gives npos, and the whole text stays.
        return failure.substr(0, failure.find('\n'));
    }
    std::string state;
};

TEST_F(Tours, SeeWhatAPersonSeesAndNothingElse) {
    // A failure names the line of the step, the step itself and what kept it from being done.
    // Dragging by 500 brings Third to the top of the list and pushes First out. Typing needs a
    // field that was tapped before, and a number is compared without its comma, so 1,250 is at
    // least 1250.
    const struct {
        std::string steps;
        std::string failure;
    } cases[] = {
        {"see Play\nsee \"Pl*\"\nsee Coins\nsee First\ngone Hello", ""},
        {"tap Play\nsee Hello\nsee Popup\nback\ngone Hello\nsee Play", ""},
        {"tap Play\nsee Play", "t.tour:2: see Play: waited 20 s"},      // beneath the popup
        {"see Second\nsee Third", "t.tour:2: see Third: waited 20 s"},  // further down in the list
        {"drag First 0 500\nsee Third\ngone First", ""},
        {"see Whisper", "t.tour:1: see Whisper: waited 20 s"},
        {"tap Stuck", "t.tour:1: tap Stuck: waited 20 s: it is visible, but a touch of its middle does nothing"},
        {"expect Coins >= 1250\nexpect Coins < 1250", "t.tour:2: expect Coins < 1250: waited 20 s: it reads \"1,250\""},
        {"tap Name\ntype \"me@example.org\\n\"\nexpect Name = me@example.org", ""},
        {"type me", "t.tour:1: type me: waited 20 s: no field has the focus"},
        {"see Play\nsea Play", "t.tour:2: there is no step 'sea'"},
    };
    for (const auto& c : cases) EXPECT_EQ(Play(c.steps), c.failure) << c.steps;
}

TEST_F(Tours, CommandsOfTheProgramAreAskedUntilTheyAreDone) {
    int asked = 0;
    // False means not yet, and the command is asked again; words[0] is its own name. The first
    // step is done on the third call, and in the second stoi throws on the fourth, which ends the
    // tour at once.
    Tour::AddCommand("count", [&](const std::vector<std::string>& words) { return ++asked == std::stoi(words[1]); });
    EXPECT_EQ(Play("count 3\ncount no"), "t.tour:2: count no: stoi");
    EXPECT_EQ(asked, 4);
}

// What counts down while nobody looks is over on coming back; a date that was set forward moves no countdown.
TEST_F(Tours, TimePassesInTheBackgroundAndInTheCalendar) {
    Lifetime life;
    std::string told;
    Tour::AddCommand("begin", [&](const std::vector<std::string>&) {
        MainLoop::SetUtc(DateTime(2026, 5, 6, 10));
        Application::Paused().Subscribe(life, [&](bool paused) { told += paused ? "away " : "back "; });
        // Setting the date five days ahead must not make this ring, but 40 minutes away must, and
        // only after the return has been told.
        Timer(TimeSpan::FromMinutes(30)).Subscribe(life, [&] { told += "rang "; });
        return true;
    });
    Tour::AddCommand("date", [&](const std::vector<std::string>&) {
        // The first 13 characters run from the year to the hour. The two absences add up to 70
        // minutes, which moves the hour from 10 to 11.
        told += Clock::UtcNow().ToIso().substr(0, 13) + " ";
        return true;
    });
    EXPECT_EQ(Play("begin\nlater 5d\ndate\naway 40m\naway 30m\ndate"), "");
    EXPECT_EQ(told, "2026-05-11T10 away back rang away back 2026-05-11T11 ");
    EXPECT_EQ(Play("away 40"), "t.tour:1: '40' is no length of time: write 5d, 2h, 40m or 90s");
}

TEST_F(Tours, AMonkeyRepeatsWhatItDidWithTheSameSeed) {
    std::set<std::string> ends;
    for (int seed = 1; seed <= 4; ++seed) {
        EXPECT_EQ(Play("monkey 300", seed), "");
        // Copied, because the next Play overwrites state.
        const std::string end = state;
        EXPECT_EQ(Play("monkey 300", seed), "");
        EXPECT_EQ(state, end);
        ends.insert(end);
    }
    // Some seeds must end differently, or a monkey that does nothing would pass as well.
    EXPECT_GT(ends.size(), 1u);
}

}  // namespace
}  // namespace Vandrel
