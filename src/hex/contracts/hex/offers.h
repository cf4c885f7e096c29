#pragma once

// Offers after a wrong answer: to keep the tile open, or to go on when no shield is left.
namespace Vandrel::Hex {

enum class DontBlockTileChoice { Accepted, Refused };

struct TryToShowDontBlockTileEvent {};
struct DontBlockTileCompletedEvent {
    DontBlockTileChoice Choice = DontBlockTileChoice::Refused;
};

struct QuestionFailedEvent {};    // it costs a shield
struct NoMoreAttemptsEvent {};    // that was the last one
struct AttemptRechargedEvent {};  // the player has paid to go on

}  // namespace Vandrel::Hex
