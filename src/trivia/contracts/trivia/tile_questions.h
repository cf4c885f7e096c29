#pragma once

#include "trivia/board_questions.h"

namespace Vandrel::Trivia {

// The tile of a map that asks.
struct QuestionTile {
    std::string Id;  // where it lies, for analytics
    bool IsStar = false;
    bool IsForOnboarding = false;  // without a clock, and only the right answer can be tapped
};

// The question screen of levels that are played on a map. It asks one question at a time.
class IQlvQuestionView {
public:
    virtual ~IQlvQuestionView() = default;
    // Once it can be answered. A picture that can't be had is an ImageDownloadException, before anything is seen.
    virtual Observable<Unit> ShowFor(const QuestionTile& tile, const QuestionPtr& question, const QuestionQuery& query) = 0;
    virtual Observable<bool> OnAnswer() = 0;  // once the player knows
    virtual Observable<Unit> HideScreen() = 0;
};

class ITileQuestions {
public:
    virtual ~ITileQuestions() = default;
    virtual Ref<IQlvQuestionView> CreateView(const Ref<SceneObject>& parent, QuestionScreenSurroundings surroundings) = 0;  // inactive as yet
};

}  // namespace Vandrel::Trivia

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Trivia::ITileQuestions> TileQuestions{"ServiceProvider.TileQuestions"};
}
