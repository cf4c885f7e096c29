#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/input.h"
#include "engine/preferences.h"
#include "engine/program.h"
#include "engine/scene.h"
#include "spare/keyboard/displays.h"
#include "spare/register.h"

namespace Vandrel::Keyboards {
namespace {

const char* const keyTemplate =
    "object Key size 97x138\n  Button sound=none\n  KeyboardKey button=Key labels=[Label]\n  object Label fill\n    Text value=\"\"\n";
const char* const shiftTemplate = "object Shift size 97x138\n  Button sound=none\n  KeyboardKey button=Shift code=304 lit=On\n  object On inactive\n";
const char* const eraseTemplate = "object Erase size 97x138\n  Button sound=none\n  KeyboardKey button=Erase code=8\n";
const char* const screenTemplate = R"(object Screen fill
  EmbeddedInGameKeyboard layouts=[Small,SmallMexico,Capitals]
  object Small fill
    KeyMap code=es rows=[ab,ñ] key=Key before=Shift after=Erase
  object SmallMexico fill
    KeyMap code=esMX rows=[xy] key=Key
  object Capitals fill
    KeyMap code=en rows=[EÑ] key=Key
  object Line
    EmbeddedInGameKeyboardTmProDisplay keyboard=Screen text=Typed placeHolder=Hint caret=Caret focus=Line
    Button sound=none
    object Typed
      Text value=""
    object Hint
    object Caret
  object Field
    SelectableKeyboardDisplay keyboard=Screen text=Inside placeHolder=Outside maxLength=0
    object Inside
      Text value=""
    object Outside
      Text value="Name"
)";

struct OnScreenKeyboard : testing::Test {
    OnScreenKeyboard() : folder(testing::TempDir() + "keyboard/") {
        std::filesystem::create_directories(folder);
        const std::pair<const char*, const char*> files[] = {
            {"Key", keyTemplate}, {"Shift", shiftTemplate}, {"Erase", eraseTemplate}, {"Screen", screenTemplate}};
        for (const auto& [name, text] : files) std::ofstream(folder + name + ".tmpl") << text;
        Program::Options options;
        options.assets = folder;
        program.emplace(options);
        Preferences::Open("");
        Ui::RegisterSpare();
        keyboard = InstantiateAs<EmbeddedInGameKeyboard>("Screen");
        line = keyboard->Object()->InChildren<EmbeddedInGameKeyboardTmProDisplay>();
        line->Init(5);
    }
    ~OnScreenKeyboard() override { std::filesystem::remove_all(folder); }
    void Pass(double seconds) { program->Advance(TimeSpan::FromSeconds(seconds)); }
    void Tap(int code) {
        keyboard->GetKey(code)->OnPointerDown();
        keyboard->GetKey(code)->OnPointerUp();
    }

    std::string folder;
    std::optional<Program> program;
    Ref<EmbeddedInGameKeyboard> keyboard;
    Ref<EmbeddedInGameKeyboardTmProDisplay> line;
};

TEST_F(OnScreenKeyboard, ShiftIsForOneLetterAndIsNotTypedItself) {
    keyboard->Init("es");
    for (const int code : std::initializer_list<int>{'a', 304, 0xF1, 0xF1, 'b', 304, 304, 'b'}) Tap(code);
    EXPECT_EQ(line->Text(), "aÑñbb");
    Tap('a');  // no room
    EXPECT_EQ(line->Text(), "aÑñbb");
    for (int i = 0; i < 3; ++i) Tap(BackspaceCode);
    EXPECT_EQ(line->Text(), "aÑ");  // letters, not bytes
    for (int i = 0; i < 3; ++i) Tap(BackspaceCode);
    EXPECT_EQ(line->Text(), "");
}

TEST_F(OnScreenKeyboard, AHeldKeyRepeatsUntilItIsLetGoOrHidden) {
    keyboard->Init("es");
    int submitted = 0;
    Lifetime life;
    keyboard->OnSubmit().Subscribe(life, [&] { ++submitted; });
    const Ref<Key> key = keyboard->GetKey('a');
    key->OnPointerDown();
    Pass(0.6);
    EXPECT_EQ(line->Text(), "a");
    Pass(0.1);
    EXPECT_EQ(line->Text(), "aa");
    Pass(0.175);
    EXPECT_EQ(line->Text(), "aaa");
    key->OnPointerUp();
    key->Object()->Get<Button>()->Click();
    EXPECT_EQ(submitted, 0);  // it has done its work
    key->OnPointerDown();
    keyboard->Object()->SetActive(false);
    Pass(3);
    keyboard->Object()->SetActive(true);
    Pass(3);
    EXPECT_EQ(line->Text(), "aaaa");
    Tap('a');
    key->Object()->Get<Button>()->Click();
    EXPECT_EQ(submitted, 1);
}

TEST_F(OnScreenKeyboard, ALayoutIsChosenByLanguageAndRegion) {
    const auto first = [&] { return keyboard->GetKeys().empty() ? "" : keyboard->GetKeys().front()->DisplayText(); };
    keyboard->Init("es", "mx");
    EXPECT_EQ(first(), "x");
    const Ref<Key> hidden = keyboard->GetKeys().front();
    keyboard->SwapKeyMap("es", "es");
    EXPECT_EQ(first(), "a");
    EXPECT_FALSE(hidden->Object()->ActiveInScene());
    hidden->OnPointerDown();
    EXPECT_EQ(line->Text(), "");
    keyboard->SwapKeyMap("ru", "ru");
    EXPECT_EQ(first(), "");
    keyboard->SwapKeyMap("es", "es");  // and back, though it was the last one
    EXPECT_EQ(first(), "a");
    EXPECT_TRUE(keyboard->GetKeys().front()->Object()->ActiveInScene());
    Tap('a');
    EXPECT_EQ(line->Text(), "a");
}

TEST_F(OnScreenKeyboard, TheMachinesKeysMoveThoseOnScreen) {
    keyboard->Init("en");
    Input::Type("éñeq");  // accents that the layout lacks are left out, letters that it has aren't
    Pass(0.02);
    EXPECT_EQ(line->Text(), "EÑE");
    keyboard->Init("es");
    Input::Press(Vandrel::Key::Backspace);
    Pass(0.02);
    EXPECT_EQ(line->Text(), "EÑ");
}

TEST_F(OnScreenKeyboard, AFieldTakesKeysOnlyWhileSelected) {
    keyboard->Init("es");
    const Ref<SelectableKeyboardDisplay> field = keyboard->Object()->InChildren<SelectableKeyboardDisplay>();
    int changes = 0;
    Lifetime life;
    field->WhenTextChanged().Subscribe(life, [&] { ++changes; });
    Tap('a');
    field->Select();
    for (const int code : {BackspaceCode, int('b'), 304}) Tap(code);
    EXPECT_EQ(field->Text(), "b");
    EXPECT_EQ(changes, 1);
    field->Deselect();
    Tap('a');
    EXPECT_EQ(field->Text(), "b");
    line->Object()->Destroy();
    field->Object()->Destroy();
    Tap('a');  // nobody listens any more
}

}  // namespace
}  // namespace Vandrel::Keyboards
