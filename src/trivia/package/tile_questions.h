#pragma once

#include "screen/question_presenter.h"
#include "trivia/tile_questions.h"

namespace Vandrel::Trivia {

class TileQuestions final : public ITileQuestions {
public:
    explicit TileQuestions(std::function<QuestionScreenParts()> screenParts) : _screenParts(std::move(screenParts)) {}
    Ref<IQlvQuestionView> CreateView(const Ref<SceneObject>& parent, QuestionScreenSurroundings surroundings) override;

private:
    std::function<QuestionScreenParts()> _screenParts;  // asked for anew for each screen
};

}  // namespace Vandrel::Trivia
