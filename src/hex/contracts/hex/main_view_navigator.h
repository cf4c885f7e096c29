#pragma once

#include "hex/board_entry.h"

namespace Vandrel::Hex {

// Puts the map on the screen. The board has one (board/hex_main_view_navigator.h).
class IHexMainViewNavigator {
public:
    virtual ~IHexMainViewNavigator() = default;
    virtual Ref<IHexMainView> Navigate(bool showLoading) = 0;
};

}  // namespace Vandrel::Hex
