#include "level/board_questions.h"

#include "engine/template.h"
#include "screen/question_view.h"

namespace Vandrel::Trivia {

Ref<IQuestionView> BoardQuestions::CreateView(const Ref<SceneObject>& parent, QuestionScreenSurroundings surroundings) {
    const Ref<QuestionView> view = InstantiateAs<QuestionView>(Template<"Views/QuestionView">, parent);
    view->Initialize(_screenParts(), std::move(surroundings));
    view->Object()->SetActive(false);
    view->Object()->SetAsFirstSibling();
    return view;
}

std::shared_ptr<IStartQuestionFlow> BoardQuestions::CreateFlow(std::function<Ref<IQuestionView>()> questionView,
                                                               std::shared_ptr<Modes::AnotherChance::IShowAnotherChance> showAnotherChance) {
    return std::make_shared<StartQuestionFlow>(_levelParts(), std::move(questionView), std::move(showAnotherChance));
}

}  // namespace Vandrel::Trivia
