#include "board/player.h"
#include "board/stars.h"
#include "commands.h"
#include "engine/tour.h"
#include "hex/register.h"
#include "streams/scheduler.h"
#include "wiring.h"

using Vandrel::Clock;
using Vandrel::TimeSpan;
using Vandrel::Tour;

namespace {

constexpr const char* Category = "HexCategorySelection/Geography";

bool TapOneOf(std::initializer_list<const char*> buttons) {
    return std::any_of(buttons.begin(), buttons.end(), [](const char* button) { return Tour::Tap(button); });
}

// hex: touches the next tile on the way to the stars and the gate, and chooses a category where the tile asks for one
bool Step(const std::vector<std::string>&) {
    static TimeSpan touched;
    static bool isTouched = false;
    if (isTouched) {
        const bool isAsked = Tour::Sees("HexCategorySelection");
        const bool isDone = isAsked ? Tour::Tap(Category) : (Clock::Now() - touched).TotalSeconds() > 0.3;
        isTouched = !isDone;
        return isDone;
    }
    isTouched = Vandrel::Hex::StepOnHexMap();
    touched = Clock::Now();
    return false;
}

// stars 13 2: as if that level had been won with two
bool WinStars(const std::vector<std::string>& words) {
    namespace Services = Vandrel::ServiceProvider;
    Services::LevelStarsService()->SaveStarsFor(std::stoi(words.at(1)), std::stoi(words.at(2)), Services::PlayerGateway()->Get().MapNumber());
    return true;
}

const Wiring hex("hex", [] {
    Vandrel::Hex::RegisterHex();
    Tour::AddCommand("stars", WinStars);
    Tour::AddCommand("hex", Step);
    AddWayOn([] {
        return TapOneOf({"WinPopUpView/Continue", "LosePopUpView/Continue", "HexPaywallCompletedTooltip/Onwards", Category}) ||
               Vandrel::Hex::StepOnHexMap();
    });
    AddWayOut([] {
        // A newcomer's first question can only be answered right.
        if (Tour::Sees("QlvQuestionView") && (Tour::Do({"answer", "wrong"}) || Tour::Do({"answer", "right"}))) return true;
        return TapOneOf({"WinPopUpView/Continue", "LosePopUpView/Continue", Category, "HexResignPopUpView/Leave", "HexEndNoStarPopUp/Find",
                         "DontBlockTileView/Skip", "HexPaywallCompletedTooltip/Onwards", "HexPaywallFailedTooltip/Hunt", "HexagonMapContent/Leave"});
    });
});

}  // namespace
