#include "engine/check.h"
#include "engine/program.h"
#include "server/assets_check.h"
#include "wiring.h"

static const Wiring serverAssets("server_assets", [] {
    Vandrel::AssetChecks::OfAll([](const auto& wrong) {
        for (const Vandrel::JsonError& fault : Vandrel::Server::FaultsInAssets(Vandrel::Program::Started().assets))
            wrong(fault.File, fault.Line, fault.Why);
    });
});
