/*
 * Plays the code-guessing board without a player, by tapping through Tour. Crack answers false
 * while there is more to do, so a row is filled over repeated calls, one gem each, and a last one
 * for the send button.
 */
#include "engine/scene.h"
#include "engine/tour.h"
#include "modes/register.h"
#include "temple_trial/board/board_view.h"

namespace Vandrel::Modes::TempleTrial {
namespace {

// Places the next gem, or sends the row once it is full. True: sent.
bool FillRow(const Ref<BoardView>& board, bool wrong) {
    // Outlives the call, as it remembers how far the row has come; a tap that misses adds nothing,
    // so the same gem is tried again.
    static std::size_t placed = 0;
    const Row code = board->GetCode();
    if (placed < code.size()) {
        // Steps to a neighbouring gem within 1 to 6: 3 becomes 4, and 6 becomes 1.
        const int gem = wrong ? int(code[placed]) % 6 + 1 : int(code[placed]);
        placed += Tour::Tap(board->KeyOf(QuestionCategory(gem)));
        return false;
    }
    if (!Tour::Tap(board->SendButton())) return false;
    placed = 0;
    return true;
}

bool Crack(const std::vector<std::string>& words) {
    const std::string how = words.size() == 2 ? words[1] : "";
    if (words.size() > 2 || (!how.empty() && how != "wrong" && how != "never")) throw std::invalid_argument("write: crack [wrong|never]");
    const Ref<BoardView> board = FindInScene<BoardView>();
    if (!board) return false;
    if (how != "never") return FillRow(board, how == "wrong");
    if (Tour::Sees("TempleSecondChance/Box") || Tour::Sees("TempleLost/Fine")) return true;
    if (!Tour::Do({"answer", "right"})) FillRow(board, true);
    return false;
}

}  // namespace

void AddCrackCommand() { Tour::AddCommand("crack", Crack); }

}  // namespace Vandrel::Modes::TempleTrial
