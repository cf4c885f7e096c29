/*
 * Answers what differs from mode to mode: its analytics name, its colour and the adapter that
 * plays it.
 */
#include "board/cartridge.h"

namespace Vandrel::Board {

std::string GetAnalyticGameModeName(GameMode mode) { return mode == GameMode::RIVOLET ? "quendale" : ""; }

Maybe<Colour> GetGameModeColor(GameMode mode) {
    if (mode == GameMode::RIVOLET) return Colour{251, 171, 0};
    if (mode == GameMode::BREVANT) return Colour{185, 139, 232};
    return Nothing;
}

CartridgeAdapter& CartridgePresenter::Adapter() const {
    for (const auto& adapter : _adapters)
        if (adapter->GameMode() == _gameMode) return *adapter;
    // The text carries the mode's number, so a missing adapter for TAMBER reads "no game mode 1".
    throw std::logic_error("no game mode " + std::to_string(static_cast<int>(_gameMode)));
}

}  // namespace Vandrel::Board
