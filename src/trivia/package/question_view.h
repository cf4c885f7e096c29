#pragma once

#include "package/report_view.h"
#include "screen/question_view.h"
#include "trivia/tile_questions.h"

namespace Vandrel::Trivia {

class QlvQuestionPresenter;

// The board's question screen without its row of questions. A star tile shows its star, and each question can be reported.
class QlvQuestionUnityView final : public QuestionView, public IQlvQuestionView {
public:
    Observable<Unit> ShowFor(const QuestionTile& tile, const QuestionPtr& question, const QuestionQuery& query) override;
    Observable<bool> OnAnswer() override { return QuestionView::OnAnswer(NoRetries); }
    Observable<Unit> HideScreen() override { return Hide(); }

    Observable<Unit> ShowTimeOut() override { return ShowTimeOutWithRetries(0); }  // the shorter one
    void SetAskForMiniShop(bool) override {}                                       // no shop follows the question
    void DisableWrongAnswers(int correctIndex);
    void DisableOptions() override;
    Observable<Unit> SkipQuestionRateView(const QuestionPtr& question);

private:
    static constexpr int NoRetries = -1;
    std::unique_ptr<QuestionPresenter> MakePresenter(const QuestionScreenParts& parts) override;

    Ref<Animator> _reportAnimator = Field("reportAnimator", &_reportAnimator);
    AwaitedStates _awaitedForReport{this, &_reportAnimator, {"LemmaRate"}};
    Ref<QuestionReportView> _report = Field("report", &_report);
    Ref<SceneObject> _star = Field("star", &_star);
    Ref<SceneObject> _clock = Field("clock", &_clock);
    Ref<SceneObject> _pointer = Field("pointer", &_pointer);
    std::vector<Ref<QuestionOptionView>> _choices = Field("choices", &_choices);
    QlvQuestionPresenter* _tilePresenter = nullptr;  // the one that was made
};

}  // namespace Vandrel::Trivia
