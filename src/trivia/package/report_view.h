#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "foundation/event.h"
#include "trivia/question.h"

namespace Vandrel::Trivia {

// One button beside a question that was answered: something is wrong with it.
class QuestionReportView final : public Component {
public:
    void Provide(std::shared_ptr<INotifyEvent> notifyEvent) { _notifyEvent = std::move(notifyEvent); }
    // While that state plays; a press anywhere else ends it.
    Observable<Unit> OfferUntilPlayed(const QuestionPtr& question, const Ref<Animator>& animator, const std::string& state);

private:
    void Report(const QuestionPtr& question);

    Ref<Button> _reportButton = Field("reportButton", &_reportButton);
    Ref<SceneObject> _reportMessage = Field("reportMessage", &_reportMessage);
    std::shared_ptr<INotifyEvent> _notifyEvent;
    Disposer _pressed;
    bool _isReported = false;
};

}  // namespace Vandrel::Trivia
