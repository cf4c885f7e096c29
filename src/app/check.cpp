/*
 * Checks the assets without starting the game, prints each fault and exits with 1 if there is one.
 */
#include "engine/check.h"

#include "commands.h"
#include "start.h"

int Check(Arguments arguments) {
    Vandrel::Program::Options options = TakeProgramOptions(arguments);
    // Drops even a given --data, so the check doesn't depend on a player's folder.
    options.data.clear();
    RefuseRest(arguments);
    Vandrel::Program program(options);
    JoinFeatures();
    const std::vector<std::string> faults = Vandrel::CheckAssets();
    for (const std::string& fault : faults) std::printf("%s\n", fault.c_str());
    std::printf("%zu faults in assets\n", faults.size());
    return faults.empty() ? 0 : 1;
}
