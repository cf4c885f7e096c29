#include "console/console.h"

#include <gtest/gtest.h>

#include "audio/register.h"
#include "devtools/register.h"
#include "engine/program.h"
#include "engine/scene.h"
#include "panel/tools.h"
#include "texts/register.h"

namespace Vandrel::Devtools {
namespace {

class Console : public testing::Test {
protected:
    Console() : program({.assets = HOUSE_ASSETS}) {
        RegisterTexts();
        RegisterAudio();
        RegisterDevtools();
        console = InstantiateAs<UnityUIConsole>("UIConsole/UIConsole");
        console->Initialize(4);
        console->Show();
    }
    void Write(Severity severity, const std::string& text) {
        Log(severity, text);
        program.Step(TimeSpan::FromMilliseconds(50), false);
    }
    std::string Seen() const {
        std::string lines;
        for (const Ref<UnityUILogMessage>& line : console->Object()->AllInChildren<UnityUILogMessage>()) lines += line->Message() + "|";
        return lines;
    }
    void Switch(const char* kind) { console->Object()->Find(std::string("Console/Kinds/") + kind)->Get<Toggle>()->Set(false); }
    void Search(const char* words) { console->Object()->Find("Console/Search")->Get<TextInput>()->SetValue(words); }

    Program program;
    Ref<UnityUIConsole> console;
};

TEST_F(Console, ShowsWhatItsSwitchesAndWordsLetThroughOfTheNewestLines) {
    Write(Severity::Info, "the first one goes");
    Write(Severity::Info, "Board ready");
    Write(Severity::Warning, "No picture for the boar");
    Write(Severity::Error, "Chest is missing\nChests.Find\nLevelWon.Start");
    Write(Severity::Debug, "Trophies sent");
    EXPECT_EQ(Seen(), "Board ready|No picture for the boar|Chest is missing|Trophies sent|");

    Search("bo");  // too short to mean anything
    EXPECT_EQ(Seen(), "Board ready|No picture for the boar|Chest is missing|Trophies sent|");
    Search("BOARD");
    EXPECT_EQ(Seen(), "Board ready|");
    Search("BOAR");
    EXPECT_EQ(Seen(), "Board ready|No picture for the boar|");
    Switch("Info");
    EXPECT_EQ(Seen(), "No picture for the boar|");
    Search("");
    EXPECT_EQ(Seen(), "No picture for the boar|Chest is missing|");
    Write(Severity::Info, "not seen");
    EXPECT_EQ(Seen(), "No picture for the boar|Chest is missing|");

    console->ClearMessages();
    Write(Severity::Warning, "anew");
    EXPECT_EQ(Seen(), "anew|");
}

TEST(LogDump, SetsInWhatFollowsALinesBeginning) {
    EXPECT_EQ(DumpDebugInfo::ToString({Severity::Error, "Chest is missing\nChests.Find\nLevelWon.Start"}),
              "Error: Chest is missing\n\tChests.Find\n\tLevelWon.Start");
}

}  // namespace
}  // namespace Vandrel::Devtools
