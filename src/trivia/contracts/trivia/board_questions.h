#pragma once

#include "engine/object.h"
#include "foundation/accessor.h"
#include "trivia/level_question_flow.h"
#include "trivia/question_view.h"

namespace Vandrel::Modes::AnotherChance {
class IShowAnotherChance;
}

namespace Vandrel::Trivia {

// What the question screen does to the board around it.
struct QuestionScreenSurroundings {
    std::function<Observable<Unit>()> CenterCamera;  // on the player, before the screen goes
    std::function<void()> HideRoulette;              // once the question covers it
};

// Makes what a board asks its questions with.
class IBoardQuestions {
public:
    virtual ~IBoardQuestions() = default;
    // Inactive until the first question, drawn below its siblings. One serves all levels of the board.
    virtual Ref<IQuestionView> CreateView(const Ref<SceneObject>& parent, QuestionScreenSurroundings surroundings) = 0;
    virtual std::shared_ptr<IStartQuestionFlow> CreateFlow(std::function<Ref<IQuestionView>()> questionView,
                                                           std::shared_ptr<Modes::AnotherChance::IShowAnotherChance> showAnotherChance) = 0;
};

// Tells tours which answer is right: whoever asks something names its buttons, for as long as they are there.
void TellAnswers(const std::vector<Ref<SceneObject>>& buttons, int right);
void AddAnswerCommand();  // answer right|wrong

}  // namespace Vandrel::Trivia

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Trivia::IBoardQuestions> BoardQuestions{"ServiceProvider.BoardQuestions"};
}
