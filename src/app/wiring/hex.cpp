#include "commands.h"
#include "engine/tour.h"
#include "hex/register.h"
#include "wiring.h"

using Vandrel::Tour;

static const Wiring hex("hex", [] {
    Vandrel::Hex::RegisterHex();

    const auto tapOneOf = [](std::initializer_list<const char*> buttons) {
        return std::any_of(buttons.begin(), buttons.end(), [](const char* button) { return Tour::Tap(button); });
    };
    // hex: touches the next tile on the way to the stars and the gate
    Tour::AddCommand("hex", [](const std::vector<std::string>&) { return Vandrel::Hex::StepOnHexMap(); });
    AddWayOn([tapOneOf] { return tapOneOf({"WinPopUpView/Continue", "LosePopUpView/Continue"}) || Vandrel::Hex::StepOnHexMap(); });
    AddWayOut([tapOneOf] {
        return tapOneOf(
            {"WinPopUpView/Continue", "LosePopUpView/Continue", "HexResignPopUpView/Leave", "HexEndNoStarPopUp/Find", "HexagonMapContent/Leave"});
    });
});
