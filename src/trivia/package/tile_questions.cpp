#include "package/tile_questions.h"

#include "engine/template.h"
#include "package/question_view.h"

namespace Vandrel::Trivia {

Ref<IQlvQuestionView> TileQuestions::CreateView(const Ref<SceneObject>& parent, QuestionScreenSurroundings surroundings) {
    const auto view = InstantiateAs<QlvQuestionUnityView>(Template<"Views/QlvQuestionView">, parent);
    view->Initialize(_screenParts(), std::move(surroundings));
    view->Object()->SetActive(false);
    return view;
}

}  // namespace Vandrel::Trivia
