#include "engine/scene.h"
#include "package/question_view.h"
#include "register_parts.h"

namespace Vandrel::Trivia {

void RegisterQuestionScreen() {
    Classes::Component<QuestionView>("QuestionView");
    Classes::Component<QlvQuestionUnityView>("QlvQuestionUnityView");
    Classes::Component<QuestionReportView>("QuestionReportView");
    Classes::Component<QuestionStageView>("QuestionStageView");
    Classes::Component<QuestionArrangement>("QuestionArrangement");
    Classes::Component<QuestionOptionView>("QuestionOptionView");
    Classes::Component<QuestionViewHud>("QuestionViewHud");
    Classes::Component<QuestionHeaderView>("QuestionHeaderView");
    Classes::Component<QuestionStreakView>("QuestionStreakView");
    Classes::Component<PowerUpButtonView>("PowerUpButtonView");
    Classes::Component<QuestionRateView>("QuestionRateView");
    Classes::DataAsset<TopicsConfiguration>("TopicsConfiguration");
}

}  // namespace Vandrel::Trivia
