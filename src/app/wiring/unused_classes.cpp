#include "engine/check.h"
#include "wiring.h"

// What no screen needs yet stands in a folder spare/, so that nobody takes it for a part of the game.
static const Wiring unusedClasses("unused_classes", [] {
    Vandrel::AssetChecks::OfAll([](const auto& wrong) {
        for (const Vandrel::UnusedClass& one : Vandrel::UnusedClasses())
            if (one.file.find("/spare/") == std::string::npos)
                wrong(one.file.substr(one.file.rfind("src/")), one.line,
                      "neither a template nor code makes a " + one.name + ": it belongs in spare/");
    });
});
