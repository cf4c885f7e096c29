#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>

#include "engine/log.h"
#include "engine/program.h"
#include "localisation_audio_ui/translator.h"

// Every key that stands in the code has a text. What templates name is checked with the assets.
TEST(Texts, AreThereForAllKeysInTheCode) {
    Vandrel::Program::Options options;
    options.assets = HOUSE_ASSETS;
    Vandrel::Program program(options);
    Vandrel::Translation::TranslatorProvider::InitTranslator("en");
    const auto translator = Vandrel::Translation::TranslatorProvider::GetTranslator();

    const std::regex key("\"((TID|tid|noti)_\\w+)\"(?!\\s*\\+)");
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
                if (translator->Translate(name).starts_with("TID_") || translator->Translate(name).starts_with("NOTI_"))
                    ADD_FAILURE() << path << ":" << number << ": no text for " << name;
            }
        }
    }
    EXPECT_GT(keys, 5);
    Vandrel::ForgetMissingAssets();
}
