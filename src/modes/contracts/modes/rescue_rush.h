#pragma once

#include "engine/object.h"
#include "foundation/accessor.h"
#include "streams/observable.h"
#include "streams/time.h"
#include "trivia/question.h"

namespace Vandrel::Modes::RescueRush {

struct RushLevelResult {
    bool Success = false;
    int CorrectAnswers = 0, QuestionsAmountToAnswer = 0, SkipUsedCount = 0;
    int TimeLeft = 0, TotalTime = 0;  // whole seconds
    int TotalQuestionsShown = 0, MagicAnswerUsedCount = 0;
    bool operator==(const RushLevelResult&) const = default;
};

struct RushQuestionAnswer {
    bool Correct = false;
    std::string QuestionId;
    int RushDataMagicAnswerUsedCount = 0;
    int RushDataCorrectAnswers = 0, RushDataCorrectAnswersRequired = 0;
    bool HasImage = false;
    Trivia::QuestionQuery RushDataQuestionQuery;
    int TimeLeft = 0;
    float Difficulty = 0;
    bool UsedMagicAnswerCurrentAnswer = false;
};

// A level against the clock.
class IRushPresenter {
public:
    virtual ~IRushPresenter() = default;
    virtual Observable<RushLevelResult> Show(int correctAnswersRequired, const Trivia::QuestionQuery& questionQuery, TimeSpan initialTimer) = 0;
    virtual Observable<RushQuestionAnswer> OnAnswerSent() = 0;
    virtual void Hide() = 0;
};

class IRushPresenters {
public:
    virtual ~IRushPresenters() = default;
    virtual std::shared_ptr<IRushPresenter> Make(int levelNumber, const Ref<SceneObject>& board) = 0;  // for a tile; its screen goes below the object
};

// Intro and end animations of a rush level, as the level tile calls them.
class IRushIntroAnimationContainerViews {
public:
    virtual ~IRushIntroAnimationContainerViews() = default;
    virtual Observable<Unit> Show(Trivia::QuestionCategory category, int levelNumber, int boardNumber) = 0;
    virtual Observable<Unit> ChangeView(int levelNumber, int boardNumber) = 0;
};
class IRushIntroAndEndAnimationView {
public:
    virtual ~IRushIntroAndEndAnimationView() = default;
    virtual Observable<Unit> Show(Trivia::QuestionCategory category) = 0;
    virtual Observable<Unit> ChangeView() = 0;
};
class IBossLosseCutScenesViews {
public:
    virtual ~IBossLosseCutScenesViews() = default;
    virtual Observable<Unit> Show(Trivia::QuestionCategory category, int mapNumber) = 0;
    virtual Observable<Unit> ChangeView(int mapNumber) = 0;
};

}  // namespace Vandrel::Modes::RescueRush

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Modes::RescueRush::IRushPresenters> RushPresenters{"ServiceProvider.RushPresenters"};
}
