#pragma once

// Offers after a wrong answer: to keep the tile open, or to go on when no try is left.
namespace Vandrel::Hex {

enum class DontBlockTileChoice { Accepted, Refused };

struct TryToShowDontBlockTileEvent {};
struct DontBlockTileCompletedEvent {
    DontBlockTileChoice Choice = DontBlockTileChoice::Refused;
};

struct QuestionFailedEvent {};    // it costs a try
struct NoMoreAttemptsEvent {};    // that was the last one
struct AttemptRechargedEvent {};  // the player has paid to go on

}  // namespace Vandrel::Hex
