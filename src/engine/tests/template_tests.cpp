/*
 * Writes small templates and data assets, then checks what they turn into and what is said about
 * their mistakes. Three classes declare fields of different kinds and are registered under names
 * that the texts use. One test instantiates a template that nests others and compares the objects,
 * one expects an exact set of faults with file and line, and one asks which classes can't be
 * reached from a screen. All three start from a copy of the same set of files and change it before
 * writing.
 */
#include "engine/check.h"
#include "engine/log.h"
#include "engine/resources.h"
#include "json/value.h"
#include "tests/witness.h"

namespace Vandrel {
namespace {

enum class Mood { Calm, Merry };
// Teaches fields to read this enum. The message names only the word: the file, the line and the
// field are put before it, as in 'Bad.tmpl:6: TestPanel.mood: 'Angry' is no mood'.
void ReadField(Mood& to, const std::string& word, const FieldSource&) {
    if (word != "Calm" && word != "Merry") throw std::runtime_error("'" + word + "' is no mood");
    to = word == "Calm" ? Mood::Calm : Mood::Merry;
}

// A field given no default, such as lives, must be in the file; one with a third argument takes
// that when it is left out.
class Rules : public Asset {
public:
    int lives = Field("lives", &lives);
    std::vector<std::string> names = Field("names", &names, std::vector<std::string>{"nobody"});
    std::shared_ptr<Rules> next = Field("next", &next, nullptr);
};

class Label : public Component {
public:
    std::string value = Field("value", &value);
    Colour colour = Field("colour", &colour, Colour());
};

class Panel : public Component {
public:
    // Written as the path of an object in the same template, and bound to the Label on that
    // object.
    Ref<Label> title = Field("title", &title);
    std::vector<Ref<SceneObject>> parts = Field("parts", &parts, std::vector<Ref<SceneObject>>());
    Vec2 step = Field("step", &step, Vec2{1, 2});
    float speed = Field("speed", &speed, 1.5f);
    Mood mood = Field("mood", &mood, Mood::Calm);
    bool open = Field("open", &open, false);
    TemplateRef cell = Field("cell", &cell, TemplateRef());
    Sprite picture = Field("picture", &picture, Sprite());
    std::shared_ptr<Rules> rules = Field("rules", &rules, nullptr);
    std::string seen;
    // Shows that references are bound and the fields of other components are read by the time this
    // runs, even for an object further down in the file.
    void OnCreated() override { seen = title->value; }
};

class Templates : public SceneTest {
protected:
    void SetUp() override {
        SceneTest::SetUp();
        // The names in the templates are the ones given here, not those of the C++ classes.
        Classes::Component<Label>("TestLabel");
        Classes::Component<Panel>("TestPanel");
        Classes::DataAsset<Rules>("TestRules");
        // The sizes expected of Card follow from this stage.
        SceneInternals::SetStageSize({1152, 2048});
    }
};

// Two spaces of indent nest an object or component in the one above, and a deeper line goes on
// with the fields of its component. A use line places another template under a new name, and the
// set lines below it change parts of that one use.
const std::map<std::string, std::string> Widgets{{"palette.txt", "ink 3A2160\nprimary.face 55D02F\n"},
                                                 {"UI/Button.tmpl", R"(# what all screens are made of
object Button size 200x80
  TestPanel title=Label
  object Label fill 10,10,10,10
    TestLabel value="press me" colour=ink
)"},
                                                 {"Rules/Easy.asset", "TestRules lives=5\nnames=[Ann, \"Bo B\"]  # two\n"},
                                                 {"Card.tmpl", R"(
object Card fill 40,0,40,100
  TestPanel title=Title parts=[Play, Play/Label, Row/Title] mood=Merry
    step=-3,4.5 open=true cell=UI/Button
    rules=Rules/Easy
  object Row stretch-x 5,6 at top 0,-20 size 0x60
    object Title
      TestLabel value="say \"hi\"" colour=primary.face
  use UI/Button Play at bottom 0,200 size 500x168
    set Label TestLabel value=Play colour=night*0.5
    set Label fill
    object Badge at top-right inactive
      TestLabel value=1
  use UI/Button Quit
  use UI/Button Label  # called as a part of the button is
)"}};

TEST_F(Templates, BindsValuesNamesAndWhatIsNested) {
    auto files = Widgets;
    // Card paints a label with night, which the shared palette doesn't have.
    files["palette.txt"] += "night 2A1440\n";
    Write(files);
    EXPECT_EQ(CheckAssets(), Events{});
    Ref<SceneObject> card = Instantiate("Card");
    Panel& panel = *card->Get<Panel>();
    EXPECT_EQ(panel.seen, "say \"hi\"");
    EXPECT_EQ(panel.title->colour, Colour::FromHex("55D02F"));
    ASSERT_EQ(panel.parts.size(), 3u);
    EXPECT_TRUE(panel.parts[0] == card->Find("Play"));
    EXPECT_TRUE(panel.parts[1] == card->Find("Play/Label"));
    EXPECT_TRUE(panel.parts[2] == card->Find("Row/Title"));
    EXPECT_EQ(panel.mood, Mood::Merry);
    EXPECT_EQ(panel.step, (Vec2{-3, 4.5f}));
    EXPECT_EQ(panel.speed, 1.5f);
    EXPECT_TRUE(panel.open);
    EXPECT_EQ(panel.rules->lives, 5);
    EXPECT_EQ(panel.rules->names, (Events{"Ann", "Bo B"}));
    // The same pointer: an asset is loaded once and shared by whoever names it.
    EXPECT_EQ(panel.rules, Resources::Load<Rules>("Rules/Easy"));

    Ref<SceneObject> play = card->Find("Play"), quit = card->Find("Quit");
    EXPECT_EQ(play->Get<Panel>()->title->value, "Play");
    // The factor in night*0.5 halves only the alpha, to 80, and leaves the colour itself alone.
    EXPECT_EQ(play->Get<Panel>()->title->colour, Colour::FromHex("2A144080"));
    // What was set on Play stays with Play: another use of the same template keeps its own text.
    EXPECT_EQ(quit->Get<Panel>()->title->value, "press me");
    // This use has the same name as a part inside it, and its title must still be the part, not
    // itself.
    EXPECT_EQ(card->Find("Label")->Get<Panel>()->title->value, "press me");
    EXPECT_EQ(play->Size(), (Vec2{500, 168}));
    // The set line gives fill without margins, so the label is as large as the button. In Quit the
    // margins of 10 remain: 200x80 becomes 180x60.
    EXPECT_EQ(play->Find("Label")->Size(), (Vec2{500, 168}));
    EXPECT_EQ(quit->Find("Label")->Size(), (Vec2{180, 60}));
    EXPECT_EQ(play->AnchorMin(), (Vec2{0.5f, 0}));
    EXPECT_EQ(play->Pivot(), (Vec2{0.5f, 0}));
    EXPECT_FALSE(play->Find("Badge")->ActiveSelf());
    // The stage less the margins: 1152 - 40 - 40 = 1072 and 2048 - 100 = 1948. The row takes 5 and
    // 6 more from the width, which leaves 1061.
    EXPECT_EQ(card->Size(), (Vec2{1072, 1948}));
    EXPECT_EQ(card->Find("Row")->Size(), (Vec2{1061, 60}));

    // A copy has parts of its own; what lies outside stays shared.
    play->SetSize({300, 90});
    // Copies the living object, not its template, so the size set just before comes along.
    Ref<SceneObject> copy = Instantiate(play, card);
    EXPECT_EQ(copy->Size(), (Vec2{300, 90}));
    EXPECT_TRUE(copy->Get<Panel>()->title == copy->Find("Label")->Get<Label>());
    Ref<SceneObject> row = Instantiate(card->Find("Row"), card);
    EXPECT_EQ(row->Find("Title")->Get<Label>()->value, "say \"hi\"");
}

TEST_F(Templates, TellsFileAndLineOfWhatIsWrong) {
    auto files = Widgets;
    // Cut down so that Card adds no faults of its own, since the number of faults is compared in
    // the end.
    files["Card.tmpl"] = "object Card";
    files["Bad.tmpl"] = R"(object Bad at middle 0,0
  TestLabel colour=ink
  TestLable value=x
  TestPanel title=Nobody
    sped=2 speed=fast open=yes
    mood=Angry cell=Missing picture=none
  TestPanel title=Bad picture=art/none
  object Half size 10,10
    TestLabel value="open
   object Odd
  use UI/Nothing N
    set Label TestLabel value=never
  use UI/Button B
    set Lable TestLabel value=x
    set Label TestPanel title=x
    set Label TestLabel valu=x
object Second
)";
    files["Ring.tmpl"] = "object R\n  use Ring Again\n";
    // One misspelt name gives two faults: live is unknown, and lives, which has no default, is
    // missing.
    files["Rules/Easy.asset"] = "TestRules live=5\nnext=Rules/None\n";
    files["Rules/Odd.asset"] = "TestRool lives=5\n";
    files["Prices.json"] = "{\n}";
    Write(files);
    // No such fault is expected: value=x stands only where the class or the object named doesn't
    // exist, so it reaches no label.
    AssetChecks::Of<Label>([](Label& label, const auto& wrong) {
        if (label.value == "x") wrong("no one says x");
    });
    // The missing key throws, and the text of the exception is expected among the faults. The name
    // passed to the parser is what puts the file in front.
    AssetChecks::OfAll([](const auto&) {
        if (const Maybe<std::string> prices = Resources::Text("Prices.json")) JsonValue::ParseWithComments(*prices, "Prices.json").At("bomb");
    });
    const Events faults = CheckAssets();
    const Events wanted{
        "Bad.tmpl:1: 'middle' is no anchor: centre, top, bottom-left, ...",
        "Bad.tmpl:2: TestLabel needs the field 'value'",
        "Bad.tmpl:3: there is no class 'TestLable'",
        "Bad.tmpl:4: TestPanel.title: this template has no object 'Nobody'",
        "Bad.tmpl:5: TestPanel has no field 'sped'",
        "Bad.tmpl:5: TestPanel.speed: 'fast' is no number",
        "Bad.tmpl:5: TestPanel.open: 'yes' is neither true nor false",
        "Bad.tmpl:6: TestPanel.mood: 'Angry' is no mood",
        "Bad.tmpl:6: TestPanel.cell: there is no template 'Missing'",
        "Bad.tmpl:7: TestPanel.picture: there is no picture 'art/none'",
        "Bad.tmpl:8: 'size' needs WxH after it",
        "Bad.tmpl:9: a text without its closing quote",
        "Bad.tmpl:10: indented by an odd number of spaces",
        "Bad.tmpl:11: there is no template 'UI/Nothing'",
        "Bad.tmpl:14: the template used here has no object 'Lable'",
        "Bad.tmpl:15: 'Label' has no TestPanel",
        "Bad.tmpl:16: TestLabel has no field 'valu'",
        "Bad.tmpl:17: a template has one object at its top, this is a second",
        "Ring.tmpl:2: template 'Ring' contains itself",
        "Rules/Easy.asset:1: TestRules has no field 'live'",
        "Rules/Easy.asset:1: TestRules needs the field 'lives'",
        "Rules/Easy.asset:2: TestRules.next: there is no asset 'Rules/None'",
        "Rules/Odd.asset:1: there is no class 'TestRool' for data assets",
        "Prices.json:1: \"bomb\" is missing",
    };
    for (const std::string& one : wanted) EXPECT_TRUE(std::find(faults.begin(), faults.end(), one) != faults.end()) << one;
    // Together with the loop above this allows no fault beyond those listed, whatever their order.
    EXPECT_EQ(faults.size(), wanted.size()) << testing::PrintToString(faults);
    // What can be read is there all the same.
    EXPECT_TRUE(Instantiate("Bad")->Find("B/Label"));
    EXPECT_THROW(Instantiate("UI/Nothing"), std::runtime_error);
}

// Old has both, but nobody makes one.
TEST_F(Templates, TellsWhichClassesNoScreenGetsTo) {
    auto files = Widgets;
    files["Old.tmpl"] = "object Old\n  TestPanel title=Label\n  object Label\n    TestLabel value=x\n";
    files["Cell.tmpl"] = "object Cell\n  TestLabel value=x\n";
    // The text Cell in a list of names is enough to count as a way to the template Cell, and
    // through it to TestLabel.
    files["Rules/Worn.asset"] = "TestRules lives=1\nnames=[Cell]\n";
    files["Screens/Home.tmpl"] = "object Home\n  use UI/Button Play\n";
    Write(files);
    CheckAssets();
    const auto unused = [](const std::vector<std::string>& folders) {
        std::set<std::string> names;
        for (const UnusedClass& one : UnusedClasses(folders)) names.insert(one.name);
        // Looks at two names only, as other classes may be listed too. True means unused, first
        // for the label, then for the panel.
        return std::pair(names.contains("TestLabel"), names.contains("TestPanel"));
    };
    EXPECT_EQ(unused({}), std::pair(false, true)) << "only a data asset leads anywhere";
    // With this folder as a start, Home leads to UI/Button, which has both classes.
    EXPECT_EQ(unused({"Screens/"}), std::pair(false, false));
}

}  // namespace
}  // namespace Vandrel
