#pragma once

#include "engine/ref.h"

namespace Vandrel::Board {

class PlayerSkinView;

// The parts of RegisterBoardViews.
void RegisterPawnAndCamera();
void RegisterTiles();
void RegisterBoardWidgets();
void RegisterBoardScreen();

// Dresses a figure in the pawn that its player has chosen.
std::shared_ptr<void> PresentSkin(const Ref<PlayerSkinView>& view, bool isUser);

}  // namespace Vandrel::Board
