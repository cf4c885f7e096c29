#pragma once

#include "features/levels/levels.h"

namespace Vandrel::Server {

// Server/missions.json: what players are asked to do, slot by slot, and what it pays.
class MissionContent {
public:
    struct Mission {
        std::string name;  // "levels_3": with how often
        JsonValue task;    // its text, event, parameters, words and way, as the file has them
        std::int64_t quantity = 0;
        std::vector<std::pair<std::string, std::int64_t>> pays;  // "coins", "medals", "roulette-Candy", "pawn_gull", ...
    };
    struct Slot {
        std::string id, feature;
        std::int64_t cooldown = 0;  // seconds from the end of one mission to the next
        bool isOnce = false;
        std::vector<Mission> missions;
    };

    explicit MissionContent(const Registration& server);

    const Slot* Find(const std::string& id) const;
    std::string Configuration(const std::string& feature) const;  // as the clients get it
    static std::string TaskOf(const std::string& mission);        // "levels" of "levels_3"
    using Asked = std::map<std::string, std::string>;  // the other slots' missions, by name
    // A mission of the slot for somebody who has come that far, as the clients get its definition. Never the one of that name,
    // nor a task that another slot asks for, nor one like those beside it, unless there is nothing else; the first of all for
    // whoever had none yet.
    JsonValue Draw(const Slot& slot, std::int64_t levelsWon, const std::string& butNot, const Asked& others, std::mt19937& chance) const;
    // Whether somebody who has come that far can still get on with the slot's mission of that name.
    bool IsPossible(const Slot& slot, const std::string& name, std::int64_t levelsWon) const;

private:
    void ReadSlot(const JsonValue& row);
    std::string KindOf(const std::string& mission) const;
    std::set<std::string> KindsBeside(const Slot& slot, const Asked& others) const;
    bool IsOpen(const Mission& mission, std::int64_t levelsWon) const;
    double Growth(std::int64_t levelsWon) const;

    JsonValue _data;
    std::int64_t _lastLevel;
    std::set<std::string> _off;  // tasks whose feature is switched off
    std::vector<Slot> _slots;
};

}  // namespace Vandrel::Server
