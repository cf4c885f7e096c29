#pragma once

#include <functional>
#include <string>

namespace Vandrel::Modes::Roulettes {

struct PopUpData {
    std::string acceptTextButton, cancelTextButton, message, title;
};

struct RouletteModuleConfig {
    static constexpr const char* BUTTON_PRESSED_SOUND_ID = "Roulette_Spin";
    static constexpr const char* FINISH_SPIN_SOUND_ID = "Roulette_Category";
    static constexpr const char* TICK_SOUND = "Roulette_Tick";
    static constexpr const char* SURRENDER_POP_UP_ACCEPT_TEXT_BUTTON = "Quit";
    static constexpr const char* SURRENDER_POP_UP_CANCEL_TEXT_BUTTON = "Back";
    static constexpr const char* SURRENDER_POP_UP_MESSAGE = "Are you sure you want yo raise the white flag?";
    static constexpr const char* SURRENDER_POPUP_TITTLE = "SURRENDER";
    static PopUpData GetSurrenderPopUpData() {
        return {SURRENDER_POP_UP_ACCEPT_TEXT_BUTTON, SURRENDER_POP_UP_CANCEL_TEXT_BUTTON, SURRENDER_POP_UP_MESSAGE, SURRENDER_POPUP_TITTLE};
    }
};

struct RouletteToggles {
    static constexpr bool CrownEnabled = true;
    static void Choose(bool enabled, const std::function<void()>& toggledAction) {
        if (enabled) toggledAction();
    }
};

}  // namespace Vandrel::Modes::Roulettes
