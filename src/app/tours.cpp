#include "backend/accessors.h"
#include "backend/overrideable_game_settings.h"
#include "board/cheats.h"
#include "commands.h"
#include "device/deep_links.h"
#include "device/notifications.h"
#include "engine/input.h"
#include "engine/scene.h"
#include "engine/sound.h"
#include "engine/tour.h"
#include "start.h"

namespace {

bool Silent(Vandrel::Mixer::Group group) { return Vandrel::Mixer::Volume(group) <= -80; }

// Whether this loop is the only music that sounds. If the player wants no music: "silence", and no effects either: "nothing".
bool Hear(const std::vector<std::string>& words) {
    using Group = Vandrel::Mixer::Group;
    if (words.at(1) == "silence") return Silent(Group::Music);
    if (words.at(1) == "nothing") return Silent(Group::Music) && Silent(Group::Effects);
    std::string music;
    for (const auto& source : Vandrel::FindAllInScene<Vandrel::SoundSource>())
        if (source->Playing() && source->Clip().find("/Music/") != std::string::npos)
            music += source->Clip().substr(source->Clip().rfind('/') + 1) + " ";
    return music == words.at(1) + " " && !Silent(Group::Music);
}

// Once the board is there, moves the player: "first", "last" or "finish" of the board, the next "map", on by a number of levels, or on foot:
// "walk 4" to that level.
bool Cheat(const std::vector<std::string>& words) {
    const std::shared_ptr<Vandrel::Board::ICheatService> cheats = Vandrel::ServiceProvider::CheatService();
    const std::string& where = words.at(1);
    if (!cheats->HasBoard()) return false;
    if (where == "first") cheats->CheatToFirstTile();
    else if (where == "last") cheats->CheatToLastTile();
    else if (where == "finish") cheats->CheatToFinishTile();
    else if (where == "map") cheats->AdvanceMap();
    else if (where == "walk") {
        const auto tiles = Vandrel::RepositoryProvider::TileRepository();
        cheats->ProcessTeleport(tiles->GetTile(tiles->GetPositionFromLevel(std::stoi(words.at(2)))));
    } else cheats->AdvanceLevel(std::stoi(where));
    return true;
}

}  // namespace

void AddTourCommands() {
    AddRequestCommands();  // request 2: as many at once, whose errors the player is told of; answered: waits until all were
    // open Demo/Question: shows a template as a screen of its own
    Vandrel::Tour::AddCommand("open", [](const std::vector<std::string>& words) {
        Open(words.at(1));
        return true;
    });
    // keys "abc": on the machine's keyboard, whether or not a field has the focus; "\n" is Enter
    Vandrel::Tour::AddCommand("keys", [](const std::vector<std::string>& words) {
        if (words.at(1) == "\n") Vandrel::Input::Press(Vandrel::Key::Enter);
        else Vandrel::Input::Type(words.at(1));
        return true;
    });
    // start: the game from its first screen
    Vandrel::Tour::AddCommand("start", [](const std::vector<std::string>&) {
        BeginGame();
        return true;
    });
    // hear question_time: waits until that music plays, and no other
    Vandrel::Tour::AddCommand("hear", Hear);
    AddWitnessCommands();
    // setting rescue_rush_enabled false: as if the server had said so
    Vandrel::Tour::AddCommand("setting", [](const std::vector<std::string>& words) {
        Vandrel::ServiceProvider::ProvideOverrideableGameSettings()->OverrideFeature(words.at(1), words.at(2));
        return true;
    });
    // cheat last: puts the player elsewhere on the journey
    Vandrel::Tour::AddCommand("cheat", Cheat);
    // link marvola://templetrial/play: as if the system had handed it over
    Vandrel::Tour::AddCommand("link", [](const std::vector<std::string>& words) {
        Vandrel::ServiceProvider::DeeplinkService()->ExecuteActionFor(words.at(1), false);
        return true;
    });
    // push "{\"deeplink\":\"marvola://luckyspin/open\"}": the player comes by a message
    Vandrel::Tour::AddCommand("push", [](const std::vector<std::string>& words) {
        Vandrel::ServiceProvider::NotificationService()->PushMessageArrived(words.at(1), true);
        return true;
    });
    AddAskCommand();
    AddWheelCommand();
    AddPlayOnCommands();
}

// vandrel tour [--shots DIR] [--data DIR] [--seed N] [--jobs N] FILE...
int Tours(Arguments arguments) {
    const std::string data = TakeOption(arguments, "--data");  // never the player's own, unless asked for
    Vandrel::Program::Options options = TakeProgramOptions(arguments);
    options.data = data;
    AddTourCommands();
    return Vandrel::Tour::Main(arguments, options, [] {
        StartGame();
        WatchTheTour();
    });
}
