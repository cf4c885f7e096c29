#pragma once

#include "level/start_question_flow.h"
#include "screen/question_presenter.h"
#include "trivia/board_questions.h"

namespace Vandrel::Trivia {

class BoardQuestions final : public IBoardQuestions {
public:
    // The parts are asked for anew for each screen and each flow.
    BoardQuestions(std::function<QuestionScreenParts()> screenParts, std::function<LevelQuestionParts()> levelParts)
        : _screenParts(std::move(screenParts)), _levelParts(std::move(levelParts)) {}
    Ref<IQuestionView> CreateView(const Ref<SceneObject>& parent, QuestionScreenSurroundings surroundings) override;
    std::shared_ptr<IStartQuestionFlow> CreateFlow(std::function<Ref<IQuestionView>()> questionView,
                                                   std::shared_ptr<Modes::AnotherChance::IShowAnotherChance> showAnotherChance) override;

private:
    std::function<QuestionScreenParts()> _screenParts;
    std::function<LevelQuestionParts()> _levelParts;
};

}  // namespace Vandrel::Trivia
