/*
 * Searches the source text for names of texts and sounds, and checks each against the game's
 * assets. Both tests also demand a least number of finds, because a wrong path or a pattern that
 * no longer fits would otherwise pass without checking anything.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>

#include "engine/log.h"
#include "engine/program.h"
#include "engine/resources.h"
#include "stand_ins/headless.h"
#include "texts/translator.h"

// Every key that stands in the code has a text. What templates name is checked with the assets.
TEST(Texts, AreThereForAllKeysInTheCode) {
    Vandrel::Program program(Vandrel::Headless());
    Vandrel::Translation::TranslatorProvider::InitTranslator("en");
    const auto translator = Vandrel::Translation::TranslatorProvider::GetTranslator();

    // A literal followed by a plus is only the beginning of a key, so it is passed over: "TID_A" +
    // n and f("TID_A") + n don't match, "TID_A" alone does.
    const std::regex key("\"((TID|tid|noti)_\\w+)\"(?!\\)?\\s*\\+)");
    int keys = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(HOUSE_ASSETS "/../src")) {
        const std::string path = entry.path().string();
        if ((!path.ends_with(".cpp") && !path.ends_with(".h")) || path.find("/tests/") != std::string::npos) continue;
        std::ifstream file(path);
        std::string line;
        for (int number = 1; std::getline(file, line); ++number) {
            for (std::sregex_iterator found(line.begin(), line.end(), key), end; found != end; ++found, ++keys) {
                const std::string name = (*found)[1];
                if (name == "TID_MISSING_ID") continue;
                // A translation that still looks like a key counts as missing, whatever case the
                // key has in the code.
                if (translator->Translate(name).starts_with("TID_") || translator->Translate(name).starts_with("NOTI_"))
                    ADD_FAILURE() << path << ":" << number << ": no text for " << name;
            }
        }
    }
    EXPECT_GT(keys, 5);
    Vandrel::ForgetMissingAssets();
}

// A missing sound would only be logged when its moment comes.
TEST(Sounds, AreThereForAllNames) {
    Vandrel::Program program(Vandrel::Headless());
    // If this file can't be opened, no line is read, and the count at the end fails the test.
    std::ifstream file(HOUSE_ASSETS "/../src/audio/contracts/audio/clip_names.h");
    const std::regex name("\"(\\w+)\"");
    int names = 0;
    for (std::string line; std::getline(file, line);)
        for (std::sregex_iterator found(line.begin(), line.end(), name), end; found != end; ++found, ++names)
            EXPECT_TRUE(Vandrel::Resources::HasClip("Audio/Sfx/" + (*found)[1].str()) ||
                        Vandrel::Resources::HasClip("Audio/Music/" + (*found)[1].str()))
                << (*found)[1];
    EXPECT_GT(names, 60);
}
