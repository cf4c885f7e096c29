#pragma once

#include "core/feature.h"

namespace Vandrel::Server {

struct LevelRow {
    std::int64_t number = 0;
    std::int64_t map = 0;
    std::string chest;  // empty: a win pays nothing
    std::string type;   // "Streak", "Rescue", ...
    double hardness = 0;
};

// The table of Levels/levels.json. Throws with the place of a fault when its numbers don't rise one by one from 1.
class LevelTable {
public:
    explicit LevelTable(const Registration& server);

    const std::string& Text() const { return _text; }  // as the clients get it
    const LevelRow* Find(std::int64_t number) const;
    std::int64_t Last() const { return static_cast<std::int64_t>(_levels.size()); }

private:
    std::string _text;
    std::vector<LevelRow> _levels;
};

// How far a player has come.
class Progress {
public:
    static std::int64_t HighestWon(Call& call);    // 0 before the first
    static std::int64_t LastReported(Call& call);  // the level won last, replays included
};

}  // namespace Vandrel::Server
