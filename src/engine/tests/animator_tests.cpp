/*
 * Drives an Animator frame by frame through controller descriptions given as text, and compares
 * its events, states, waits and logged errors with what is expected. The fixture writes a
 * controller and a template that uses it, instantiates the template and moves time on by hand, so
 * the results depend on the frame lengths a test picks. Animation events end up in a static list,
 * error lines of the log in the fixture; tests with several cases empty what they compare before
 * the next case. The last test runs no frames and lets CheckAssets read faulty files instead.
 */
#include "engine/animator.h"
#include "engine/check.h"
#include "engine/graphics.h"
#include "engine/log.h"
#include "streams/scheduler.h"
#include "tests/witness.h"

namespace Vandrel {
namespace {

// Offers operations to animation events and writes down their calls.
class Listener : public Component {
public:
    // Static, because the template makes the component and tests read the list without having the
    // instance at hand. It outlives a test, so SetUp has to clear it.
    static inline Events calls;
    Listener() {
        // An argument is added in brackets: B called with "two words" is noted as "B(two words)",
        // without an argument as plain "B".
        for (const char* name : {"A", "B", "C", "Open"})
            Operation(name, [name](const std::string& text) { calls.push_back(text.empty() ? name : name + ("(" + text + ")")); });
    }
};

// Holds the one animated object of a test in top. A test that calls Make for several cases
// destroys top before the next call, as each call writes the same two files again.
class Animators : public SceneTest {
protected:
    // The classes must be registered before Make, since the template text refers to them by name.
    // Only lines of severity Error are kept, so a test may demand that the list is empty although
    // other lines were logged.
    void SetUp() override {
        SceneTest::SetUp();
        Classes::Component<Listener>("Listener");
        Classes::Component<Image>("Image");
        Listener::calls.clear();
        LogLines().Subscribe(life, [this](const LogLine& line) {
            if (line.Severity == Severity::Error) errors.push_back(line.Text);
        });
    }
    // Puts Listener and Animator on the same object, so that events find their operations, and
    // adds a Child with an Image for motions that say "on Child".
    Ref<Animator> Make(const std::string& description) {
        Write({{"Test.anim", description}, {"Test.tmpl", R"(
object Top size 100x100
  Listener
  Animator controller=Test
  object Child size 10x10
    Image
)"}});
        top = Instantiate("Test");
        return top->Get<Animator>();
    }
    // The main loop runs before the scene, so a Timer that is due in this frame has done its work
    // when the scene's frame comes.
    void Frame(double seconds = 0.05) {
        loop.BeginFrame(TimeSpan::FromSeconds(seconds));
        loop.RunFrame();
        SceneInternals::RunFrame();
    }
    // Seconds until the wait is over, in frames of 50 ms; -1: it isn't within 10 s.
    double Lasts(const Observable<Unit>& wait) {
        // Counted to prove that a wait gives exactly one item before it completes.
        int items = 0;
        bool ended = false;
        wait.Subscribe(
            life,
            [&] {
                // Copied at the moment the item comes: later events would otherwise hide whether
                // an event came before or after the end of the wait.
                ++items;
                callsBefore = Listener::calls;
            },
            [] {}, [&] { ended = true; });
        EXPECT_FALSE(ended) << "a wait takes a frame at least";
        // The check stands before the frame, so a wait that ends during the third frame is seen
        // with frames at 3 and counts as 0.15 s. 200 frames of 0.05 s make the 10 s.
        for (int frames = 0; frames < 200; ++frames) {
            if (ended) {
                EXPECT_EQ(items, 1);
                return frames * 0.05;
            }
            Frame();
        }
        // Below the least time of any case, so the caller's lower bound fails.
        return -1;
    }

    MainLoop loop;
    std::vector<std::string> errors;
    Events callsBefore;  // those of animation events before the wait was over
    Ref<SceneObject> top;
    Lifetime life;
};

// The frame lengths add up to the state's time. In the loop run through several times, time goes
// 0, 0.05, 0.5, 3.7, 3.9: A comes by 0.5, the leap to 3.7 passes both events three times over but
// gives B and A once each, and the last step passes 3.8 and gives B again.
TEST_F(Animators, EventsComeOnceHoweverLongTheFrame) {
    struct Case {
        const char* what;
        const char* state;
        std::vector<double> frames;
        Events expected;
    };
    const std::string once = "state In 1  event 0 A  event 0.5 B(two words)  event end C  -> Idle\nstate Idle 0\n";
    const std::string loops = "state Turn loop 1  event 0.2 A  event 0.8 B\n";
    // The trigger takes the state away long before 0.5, so A is skipped, while C, bound to the
    // end, still comes.
    const std::string left = "trigger go\nstate In 1  event 0.5 A  event end C\nstate Out 1\nIn -> Out on go\n";
    for (const Case& c :
         std::initializer_list<Case>{{"small steps", once.c_str(), {0, .3, .3, .3, .3, .3}, {"A", "B(two words)", "C"}},
                                     {"one leap", once.c_str(), {0, 5, 5}, {"A", "B(two words)", "C"}},
                                     {"a loop", loops.c_str(), {0, .05, .45, .5, .5}, {"A", "B", "A"}},
                                     {"a loop run through several times", loops.c_str(), {0, .05, .45, 3.2, .2}, {"A", "B", "A", "B"}},
                                     {"left early: only what comes at the end", left.c_str(), {0, .1, .1, 5}, {"C"}}}) {
        SCOPED_TRACE(c.what);
        std::string text = c.state;
        // The event has to be one quoted word because of the space in it. The quotes turn 12
        // characters into 14; going on by 14 steps past the replacement, which the search would
        // otherwise find again without end.
        for (std::size_t at = 0; (at = text.find("B(two words)", at)) != text.npos; at += 14) text.replace(at, 12, "\"B(two words)\"");
        Ref<Animator> animator = Make(text);
        for (double frame : c.frames) {
            // A frame of .1 doubles as the sign to set the trigger. Comparing exactly works
            // because both numbers come from the same literal, and only the last case uses it.
            if (frame == .1) animator->SetTrigger("go");
            Frame(frame);
        }
        // Takes the list and leaves it empty for the next case.
        EXPECT_EQ(std::exchange(Listener::calls, {}), c.expected);
        top->Destroy();
    }
}

// Each case gives one input per frame and the state seen after that frame, so inputs and expected
// must be equally long. A state entered in a frame begins there at time 0: A with 0.12 s is seen
// at 0 and 0.1, and B follows in the third frame.
TEST_F(Animators, GoesItsWay) {
    struct Case {
        const char* what;
        const char* text;
        std::vector<std::string> inputs;  // before each frame of 100 ms; "": nothing
        Events expected;                  // state after it
    };
    // In "begun again by a trigger only", B starts in the second frame and again in the fourth, so
    // its 0.25 s are over in the seventh; without the second start they would be over in the
    // fifth. The condition "on" alone must not restart A in the same way. In the mixing case 0.15
    // s last for two frames, at 0 and 0.1, before B is current.
    for (const Case& c : std::initializer_list<Case>{
             {"states without length are seen for a frame", "state A 0 -> B\nstate B 0 -> C\nstate C 0\n", {"", "", "", ""}, {"A", "B", "C", "C"}},
             {"a trigger waits until a transition uses it, and is gone then",
              "trigger go\nstate A 0.12 -> B\nstate B 0.12 -> A\nB -> C on go\nstate C 0 -> A\n",
              {"go", "", "", "", "", "", "", ""},
              {"A", "A", "B", "C", "A", "A", "B", "B"}},
             {"conditions",
              "bool open\nnumber n=1\nstate A 0\nstate B 0\nA -> B if open and n>=2\nB -> A if !open\n",
              {"open=1", "", "n=2", "", "open=0"},
              {"A", "A", "B", "B", "A"}},
             {"begun again by a trigger only",
              "trigger go\nbool on\nstate A 0\nstate B 0.25 -> A\nany -> B on go\nany -> A if on\n",
              {"", "go", "", "go", "", "", ""},
              {"A", "B", "B", "B", "B", "B", "A"}},
             {"mixing, the old state is the current one",
              "trigger go\nstate A 0\nstate B 1\nA -> B on go over 0.15\n",
              {"", "go", "", "", ""},
              {"A", "A>", "A>", "B", "B"}},
             {"one state for each of many",
              "trigger fox bear\nstate Rest 0\nfor Who in Fox Bear\n  state Who 0\n\n  Rest -> Who on who\n",
              {"", "bear"},
              {"Rest", "Bear"}},
             {"two layers see one trigger",
              "trigger go\nstate A 0\nstate B 0\nA -> B on go\nlayer Other\nstate X 0\nstate Y 0\nX -> Y on go\n",
              {"", "go"},
              {"A", "B+"}}}) {
        SCOPED_TRACE(c.what);
        Ref<Animator> animator = Make(c.text);
        Events states;
        for (const std::string& input : c.inputs) {
            std::size_t equals = input.find('=');
            // "open=1" sets a bool through SetFloat too: 1 stands for true and 0 for false. An
            // input without '=' is the name of a trigger.
            if (equals != input.npos) animator->SetFloat(input.substr(0, equals), std::stof(input.substr(equals + 1)));
            else if (!input.empty()) animator->SetTrigger(input);
            Frame(0.1);
            // Cuts off "Base Layer.", which has 11 characters. A '>' marks a running transition,
            // and a '+' that the second layer has reached Y, which shows that both layers saw the
            // one trigger.
            states.push_back(animator->CurrentState().substr(11) + (animator->InTransition() ? ">" : "") + (animator->Is("Other.Y") ? "+" : ""));
        }
        EXPECT_EQ(states, c.expected);
        top->Destroy();
    }
}

// Whatever goes wrong, a wait has to end, since a caller that waits for it would hang. Where the
// state doesn't begin, the bounds of 3 to 3.2 s show a time limit of about 3 s; where it cannot
// begin at all, the wait ends within two frames.
TEST_F(Animators, AWaitAlwaysEnds) {
    const char* text = R"(trigger out again never
state In 0.5  pop from=0.8  -> Idle
state Idle 0
state Out 0.31  fade to=0  event end C
state Far 1  fade to=0
state Still 1
state Blink 0.1  fade to=0
state Island 1
Idle -> Out on out
any -> In on again
Idle -> Far on never
)";
    // least and most are seconds as Lasts counts them. error is a part of the message that must be
    // logged; empty means that no error may be logged.
    struct Case {
        const char* what;
        std::function<Observable<Unit>(Animator&)> wait;
        double least, most;
        const char* error;
    };
    const auto none = [](Animator& a) { return a.WaitPlayed("Nowhere"); };
    for (const Case& c :
         std::initializer_list<Case>{{"right after the trigger",
                                      [](Animator& a) {
                                          // No frame has run since the trigger, so the animator is
                                          // still in Idle when the wait is made. It must cover the
                                          // way to Out and the 0.31 s of Out.
                                          a.SetTrigger("out");
                                          return a.WaitPlayed("Base Layer.Out");
                                      },
                                      0.3, 0.45, ""},
                                     {"for a state that rests, begun again",
                                      [](Animator& a) {
                                          // In has played once before the case begins. The wait
                                          // must mean the run that the trigger starts, not the one
                                          // that is over.
                                          a.SetTrigger("again");
                                          return a.WaitPlayed("In");
                                      },
                                      0.5, 0.65, ""},
                                     {"for the current one after a trigger",
                                      [](Animator& a) {
                                          // Idle is current here and has no length, so the wait
                                          // has to follow the pending trigger to Out.
                                          a.SetTrigger("out");
                                          return a.WaitCurrent();
                                      },
                                      0.3, 0.45, ""},
                                     {"played by name",
                                      [](Animator& a) {
                                          a.Play("Far");
                                          return a.WaitCurrent();
                                      },
                                      0.95, 1.15, ""},
                                     {"a part before the end",
                                      [](Animator& a) {
                                          // The second argument is a share of the length: 0.45 of
                                          // a state of 1 s.
                                          a.Play("Far");
                                          return a.WaitPlayed("Far", 0.45f);
                                      },
                                      0.5, 0.7, ""},
                                     {"until it begins",
                                      [](Animator& a) {
                                          a.SetTrigger("out");
                                          return a.WaitPlaying("Out");
                                      },
                                      0.05, 0.1, ""},
                                     {"no such state", none, 0, 0.1, "has no such state"},
                                     {"no way there", [](Animator& a) { return a.WaitPlayed("Island"); }, 0, 0.1, "no transition"},
                                     {"the trigger never comes", [](Animator& a) { return a.WaitPlayed("Far"); }, 3, 3.2, "hasn't come"},
                                     {"nothing moves",
                                      [](Animator& a) {
                                          // Still takes its full second, but a wait for a state
                                          // that shows nothing is reported.
                                          a.Play("Still");
                                          return a.WaitPlayed("Still");
                                      },
                                      0.95, 1.15, "without any motion"},
                                     {"too short to be seen",
                                      [](Animator& a) {
                                          a.Play("Blink");
                                          return a.WaitPlayed("Blink");
                                      },
                                      0.05, 0.2, "less than 0.15 s"},
                                     {"inactive",
                                      [](Animator& a) {
                                          a.Object()->SetActive(false);
                                          return a.WaitPlayed("Out");
                                      },
                                      0, 0.1, "inactive"},
                                     {"destroyed",
                                      [](Animator& a) {
                                          // The wait is made while the object exists; Lasts
                                          // subscribes to it when the object is gone.
                                          auto wait = a.WaitPlayed("Out");
                                          a.Object()->Destroy();
                                          return wait;
                                      },
                                      0, 0.1, "gone"},
                                     {"switched off",
                                      [](Animator& a) {
                                          a.SetEnabled(false);
                                          return a.WaitPlayed("Out");
                                      },
                                      3, 3.2, "switched off"},
                                     {"switched off while it plays",
                                      [this](Animator& a) {
                                          a.Play("Far");
                                          // The time limit counts from the switching off: 0.3 s
                                          // played and about 3 s waited give 3.3 s.
                                          Timer(TimeSpan::FromSeconds(0.3)).Subscribe(life, [&a] { a.SetEnabled(false); });
                                          return a.WaitPlayed("Far");
                                      },
                                      3.2, 3.5, ""},
                                     {"another controller comes while it plays",
                                      [this](Animator& a) {
                                          Write({{"Other.anim", "state Wait 0.4 -> Out\nstate Out 0.2 fade to=0\n"}});
                                          a.Play("Out");
                                          // The wait goes on with the state of the same name in
                                          // the new controller: 0.15 s until the change, 0.4 s of
                                          // Wait and 0.2 s of its Out give 0.75 s.
                                          Timer(TimeSpan::FromSeconds(0.15)).Subscribe(life, [&a] { a.SetController("Other"); });
                                          return a.WaitPlayed("Out");
                                      },
                                      0.75, 0.9, ""}}) {
        SCOPED_TRACE(c.what);
        Ref<Animator> animator = Make(text);
        // 20 frames are 1 s, enough for the 0.5 s of In and the step to Idle.
        for (int i = 0; i < 20; ++i) Frame();  // at rest
        ASSERT_TRUE(animator->Is("Idle"));
        errors.clear();
        Listener::calls.clear();
        double lasted = Lasts(c.wait(*animator));
        // The margin of 0.001 absorbs rounding, as multiples of 0.05 aren't exact in a double.
        EXPECT_GE(lasted, c.least - 0.001);
        EXPECT_LE(lasted, c.most + 0.001);
        Frame();  // the log speaks in a later step
        // An empty error text begins with the closing zero, so this demands errors exactly where a
        // text is given.
        EXPECT_EQ(errors.empty(), !*c.error);
        for (const std::string& error : errors) EXPECT_NE(error.find(c.error), error.npos) << error;
        // Made a string first, because == on two char pointers would compare addresses.
        if (c.what == std::string("right after the trigger")) {
            EXPECT_EQ(callsBefore, Events{"C"}) << "events before the end is told";
        }
        // One case has destroyed the object itself, and the Ref is then false.
        if (top) top->Destroy();
    }
}

// An object that is switched off takes back what its animation did to it, and begins with its
// first state and the written parameters when it comes back.
TEST_F(Animators, StartsAnewWithItsObject) {
    Ref<Animator> animator = Make(R"(trigger out
bool open
state In 0.2 on Child pop from=0.5 -> Idle
state Idle 0
state Out 0.2  on Child fade to=0, tint to=FF0000, hide start=0.1
any -> Out on out
)");
    Ref<SceneObject> child = top->Find("Child");
    const auto over = [&] { return SceneInternals::OverlayOf(*child); };
    // A frame without length shows the motion at its very start, before any time has passed.
    Frame(0);
    EXPECT_EQ(over().scale, (Vec2{0.5f, 0.5f}));
    for (int i = 0; i < 6; ++i) Frame();
    EXPECT_EQ(over(), SceneInternals::Overlay()) << "exact at its end";
    animator->SetTrigger("out");
    animator->SetBool("open", true);
    for (int i = 0; i < 6; ++i) Frame();
    EXPECT_EQ(over().alpha, 0);
    EXPECT_FALSE(child->ActiveSelf());
    EXPECT_EQ(child->Get<Image>()->Tint(), Colour::FromHex("FF0000"));

    // Set just before the object goes inactive, so no frame uses it. It has to be forgotten, or
    // the final check would find Out instead of In.
    animator->SetTrigger("out");
    top->SetActive(false);
    EXPECT_EQ(over(), SceneInternals::Overlay());
    EXPECT_TRUE(child->ActiveSelf());
    EXPECT_EQ(child->Get<Image>()->Tint(), Colour());
    animator->SetTrigger("out");  // not taken
    top->SetActive(true);
    // The description gives no value for open, so the true set earlier must be gone.
    EXPECT_FALSE(animator->GetBool("open"));
    Frame();
    Frame();
    EXPECT_TRUE(animator->Is("Base Layer.In"));
}

// Motions lie on top of what code sets. While Glow runs its red is seen, and the green set
// meanwhile appears when the object is switched off, not the colour from before the animation.
TEST_F(Animators, LeavesWhatTheCodeSets) {
    Make(R"(state Glow loop 1  on Child tint 0=FF0000 0.9=FF0000, on Child slide from=0,50 to=0,20
)");
    Ref<SceneObject> child = top->Find("Child");
    Frame();
    child->Get<Image>()->SetTint(Colour::FromHex("00FF00"));
    child->SetAnchoredPosition({7, 7});
    Frame();
    EXPECT_EQ(child->Get<Image>()->Tint(), Colour::FromHex("FF0000"));
    top->SetActive(false);
    EXPECT_EQ(child->Get<Image>()->Tint(), Colour::FromHex("00FF00"));
    EXPECT_EQ(child->AnchoredPosition(), (Vec2{7, 7}));
}

TEST_F(Animators, GoOnWithoutWhatCannotBeRead) {
    const Ref<Animator> animator = Make("state In 0.2 -> Out\nstate Out 0\nlayer Sea\nstate Leap loop 0\nlayer Sky\nstate \"");
    for (int i = 0; i < 6; ++i) Frame();
    EXPECT_TRUE(animator->Is("Out"));
    EXPECT_EQ(errors, (Events{"Test.anim:4: a loop needs a length", "Test.anim:6: a quotation mark without its other half",
                              "Test.anim:5: layer 'Sky' has no state"}));
}

// Declares which states it waits for, so that CheckAssets can compare them with the controller
// without running anything.
class Waiter : public Component {
public:
    Ref<Animator> animator = Field("animator", &animator);
    AwaitedStates awaited{this, &animator, {"In", "Short", "Still", "Island", "Missing"}};
};

TEST_F(Animators, FaultsAreToldWithTheirPlace) {
    Classes::Component<Waiter>("TestWaiter");
    Write(
        {{"Bad.anim",
          "trigger go\nstate In 0.3 pop from=0.8 -> Gone\nstate B 0.1 jump\nstate C 0.1 event 0.2 Late\nIn -> B on went\n"
          "for Who in D E\n  state Who 0\nstate F 0.1 leap\n"},
         {"Good.anim",
          "state In 0.3 on Lost fade from=0 event 0.1 Unheard -> Short\nstate Short 0.1 fade to=0 -> Still\nstate Still 1\nstate Island 1 fade to=0\n"},
         {"View.tmpl", "object View\n  TestWaiter animator=View\n  Animator controller=Good\n"}});
    const std::vector<std::string> found = CheckAssets();
    // A part of the text is enough, in any order.
    for (const char* expected :
         {"Bad.anim:2: there is no state 'Gone'", "Bad.anim:3: there is no motion 'jump'", "Bad.anim:4: this event comes after the state's end",
          "Bad.anim:5: there is no parameter 'went'", "Bad.anim:8: there is no motion 'leap'",
          "Good.anim:1: no component offers an operation 'Unheard'", "View.tmpl:3: Animator: Good.anim moves 'Lost'",
          "View.tmpl:2: TestWaiter: it waits for 'Short', which Good.anim shows for less", "'Still', which Good.anim shows without any motion",
          "'Island', which Good.anim never reaches", "'Missing', which Good.anim doesn't have"})
        EXPECT_TRUE(std::any_of(found.begin(), found.end(), [&](auto& text) { return text.find(expected) != text.npos; })) << expected;
    // As many as are expected above, so any further report fails the test. "In" is awaited too and
    // must bring none: it is reached, moves and lasts 0.3 s.
    EXPECT_EQ(found.size(), 11u) << testing::PrintToString(found);
}

}  // namespace
}  // namespace Vandrel
