#include "engine/check.h"
#include "wiring.h"

// What no screen needs yet stands in a folder spare/, so that nobody takes it for a part of the game.
static const Wiring unusedClasses("unused_classes", [] {
    Vandrel::AssetChecks::OfAll([](const auto& wrong) {
        const std::vector<std::string> chosenByName = {"Chunks/", "Collectibles/", "Demo/", "RewardIcons/", "Roulettes/", "TempleTrial/Screens/"};
        for (const Vandrel::UnusedClass& one : Vandrel::UnusedClasses(chosenByName))
            if (one.file.find("/spare/") == std::string::npos)
                wrong(one.file.substr(one.file.rfind("src/")), one.line,
                      "no screen gets to a " + one.name + ", and code doesn't make it: it belongs in spare/");
    });
});
