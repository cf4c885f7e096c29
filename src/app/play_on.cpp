#include "commands.h"

#include "board/gameplay_view.h"
#include "engine/input.h"
#include "engine/scene.h"
#include "engine/tour.h"
#include "start.h"
#include "streams/scheduler.h"

using Vandrel::Clock;
using Vandrel::TimeSpan;
using Vandrel::Tour;
using Words = std::vector<std::string>;

namespace {

constexpr double SecondsBetweenLooks = 0.3;

bool Early(double seconds) {
    static TimeSpan last;
    if ((Clock::Now() - last).TotalSeconds() < seconds) return true;
    last = Clock::Now();
    return false;
}

using Ways = std::vector<std::function<bool()>>;
Ways& WaysOn() {
    static Ways all;
    return all;
}
Ways& WaysOut() {
    static Ways all;
    return all;
}
bool OneOf(const Ways& ways) {
    return std::any_of(ways.begin(), ways.end(), [](const auto& tap) { return tap(); });
}

bool TapOn() {
    if (OneOf(WaysOn())) return true;
    for (const char* button : {"Skip", "LevelCompletedRewardView/Open", "LevelCompletedRewardView/Claim", "PopupReward/Open", "PopupReward/Claim",
                               "RankingLeagueEnding/Fine", "LevelNotCompletedPopUp/Later", "Accept", "Set sail", "Play"})
        if (Tour::Tap(button)) return true;
    return false;
}

// play "Level 4": taps what leads on and answers right, until that is on screen; with a number after it, or for so many seconds
bool PlayOn(const Words& words) {
    static Vandrel::Maybe<TimeSpan> began;
    if (!began) began = Clock::Now();
    if (Early(SecondsBetweenLooks)) return false;
    if (Tour::Sees(words.at(1)) || (words.size() > 2 && (Clock::Now() - *began).TotalSeconds() > std::stod(words[2]))) {
        began = {};
        return true;
    }
    if (Tour::Do({"answer", "right"}) || TapOn()) return false;
    Tour::Do({"spin"});
    return false;
}

// reach "the first question" 10: taps on until a question can be answered, answers it right, and tells how many seconds of
// the game that took; fails if they were more. What only moves is tapped, too, where nothing else would take it; with
// "unhurried" at the end it isn't.
bool Reach(const Words& words) {
    static Vandrel::Maybe<TimeSpan> began;
    if (!began) began = Clock::Now();
    const double took = (Clock::Now() - *began).TotalSeconds(), most = std::stod(words.at(2));
    if (Tour::Do({"answer", "right"})) {
        began = {};
        std::printf("%-34s %5.1f s (at most %.0f s)\n", words[1].c_str(), took, most);
        std::fflush(stdout);
        if (took > most) throw std::runtime_error("that took " + std::to_string(took) + " s");
        return true;
    }
    if (Early(SecondsBetweenLooks)) return false;
    const bool hurries = words.size() < 4;
    for (const char* button : {"ReSpin/Play", "Choice/Box/Play", "Choice/Box/Sports", "Ship/Spin"})
        if (Tour::Tap(button)) return false;
    if (TapOn() || !hurries) return false;
    for (const Vandrel::Vec2 sea : {Vandrel::Vec2{0, 0}, {-2.4f, 1.2f}, {2.4f, 1.2f}}) {
        if (const auto taker = Vandrel::Input::TakerAt(sea); taker && taker->Name() != "Veil") continue;
        Vandrel::Input::PointerDown(sea);
        Vandrel::Input::PointerUp(sea);
        break;
    }
    return false;
}

// Popups and other screens lie over the board.
bool IsHome() {
    const auto board = Vandrel::FindInScene<Vandrel::Board::IGameplayView>();
    return board && board->IsInFront();
}

// home: out of whatever is open, as somebody who has had enough, and past the login
bool GoHome(const Words&) {
    if (Early(SecondsBetweenLooks)) return false;
    // Twice, for a popup may be opening.
    static bool seen = false;
    const bool home = IsHome();
    const bool before = std::exchange(seen, home && !seen);
    if (home) return before;
    if (OneOf(WaysOut())) return false;
    for (const char* button : {"First/Guest", "RouletteView/Leave/Yes", "SecondGiveUp", "RankingLeagueEnding/Fine", "StartFailed/Again"})
        if (Tour::Tap(button)) return false;
    if (Tour::Sees("DefaultPopup") && Tour::Tap("Try again")) return false;
    if (!Tour::Do({"answer", "wrong"})) Vandrel::Input::Press(Vandrel::Key::Back);
    return false;
}

}  // namespace

void AddPlayOnCommands() {
    Tour::AddCommand("play", PlayOn);
    Tour::AddCommand("home", GoHome);
    Tour::AddCommand("reach", Reach);
}

void AddWayOn(std::function<bool()> tap) { WaysOn().push_back(std::move(tap)); }
void AddWayOut(std::function<bool()> tap) { WaysOut().push_back(std::move(tap)); }
