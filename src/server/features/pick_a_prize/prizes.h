#pragma once

#include "core/feature.h"

namespace Vandrel::Server {

// Server/prizes.json: what lies behind the gifts of each stage.
class PrizeTable {
public:
    struct Prize {
        Resource resource;
        std::int64_t amount;
        bool operator==(const Prize&) const = default;
    };
    struct Stage {
        std::string type;
        std::int64_t chance;  // in coins, for the first one of a game
        bool isFeatured;
        std::vector<Prize> prizes, others;
        bool IsSpecial() const { return type != "NORMAL"; }
    };
    // Behind the gifts of one stage: what the player's pick brings, and two that stay behind.
    struct Drawn {
        bool isWon;
        Prize prize;
        std::vector<Prize> others;
    };

    explicit PrizeTable(const JsonValue& data);

    const std::string& Version() const { return _version; }
    std::int64_t SecondsToFree() const { return _secondsToFree; }
    std::int64_t AttemptPrice() const { return _attempt; }
    int Last() const { return int(_stages.size()); }
    const Stage& At(int stage) const { return _stages.at(stage - 1); }  // from 1
    Drawn Draw(int stage, std::mt19937& chance) const;
    std::int64_t Worth(const Prize& prize) const;  // in coins

private:
    std::string _version;
    std::int64_t _secondsToFree, _attempt, _winsOfHundred;
    std::map<Resource, std::int64_t> _worth;
    std::vector<Stage> _stages;
};

}  // namespace Vandrel::Server
