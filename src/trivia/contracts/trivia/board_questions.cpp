/*
 * Lets a tour answer the question on the screen without knowing where the right button is.
 * TellAnswers records each question's buttons with the index of the right one, and the "answer"
 * command searches those records from the newest back until a tap succeeds.
 */
#include "trivia/board_questions.h"

#include "engine/tour.h"

namespace Vandrel::Trivia {
namespace {

struct Told {
    std::vector<Ref<SceneObject>> buttons;
    int right;
};
// Never freed, so it outlives all other statics.
std::vector<Told>& AllTold() {
    static auto* told = new std::vector<Told>;
    return *told;
}

// Of the question asked last that can be answered now.
bool Answer(const std::vector<std::string>& words) {
    if (words.size() != 2 || (words[1] != "right" && words[1] != "wrong")) throw std::invalid_argument("write: answer right|wrong");
    for (auto told = AllTold().rbegin(); told != AllTold().rend(); ++told)
        for (int i = 0; i < int(told->buttons.size()); ++i)
            if ((i == told->right) == (words[1] == "right") && told->buttons[std::size_t(i)] && Tour::Tap(told->buttons[std::size_t(i)])) return true;
    return false;
}

}  // namespace

void TellAnswers(const std::vector<Ref<SceneObject>>& buttons, int right) {
    // Forgets questions whose first button is gone, and an earlier one on the same buttons.
    // `buttons` must not be empty.
    std::erase_if(AllTold(), [&](const Told& told) { return !told.buttons.front() || told.buttons.front() == buttons.at(0); });
    AllTold().push_back({buttons, right});
}

void AddAnswerCommand() { Tour::AddCommand("answer", Answer); }

}  // namespace Vandrel::Trivia
