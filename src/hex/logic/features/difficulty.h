#pragma once

#include "board/config.h"
#include "board/player.h"
#include "trivia/question.h"

namespace Vandrel::Hex {

// How hard the questions of a level on a map are: as a table says that is set from afar, else as the level itself is.
class LevelDifficulty {
public:
    LevelDifficulty(std::shared_ptr<Board::IGameConfig> config, std::shared_ptr<Board::IPlayerGateway> player)
        : _config(std::move(config)), _player(std::move(player)) {}
    Trivia::QlvDifficultyConfig OfCurrentLevel() const;

private:
    std::shared_ptr<Board::IGameConfig> _config;
    std::shared_ptr<Board::IPlayerGateway> _player;
};

}  // namespace Vandrel::Hex
