#pragma once

#include "board/config.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "foundation/event.h"
#include "streams/subject.h"
#include "trivia/question.h"

namespace Vandrel::Trivia {

// Asks how a question was. Closes by itself, unless the player was short of coins: then the mini shop opens over it.
class QuestionRateView final : public Component {
public:
    void Initialize(std::shared_ptr<INotifyEvent> notifyEvent, std::shared_ptr<Board::IGameConfig> gameConfig, IQuestionPtr question,
                    bool hasAskedForMiniShop);
    Observable<Unit> Show();  // once, when it is over

private:
    void StartReportQuestionButton(bool enabled);
    void InitializeTimer();
    void TrackRateResult(const char* type);
    void OnReportQuestion();
    void FinishRate();

    Ref<Text> _timerLabel = Field("timerLabel", &_timerLabel);
    Ref<Button> _funButton = Field("funButton", &_funButton);
    Ref<Button> _boringButton = Field("boringButton", &_boringButton);
    Ref<Button> _continueButton = Field("continueButton", &_continueButton);
    Ref<Button> _reportQuestionButton = Field("reportQuestionButton", &_reportQuestionButton);
    Ref<SceneObject> _reportMessage = Field("reportMessage", &_reportMessage);
    std::shared_ptr<INotifyEvent> _notifyEvent;
    std::shared_ptr<Board::IGameConfig> _gameConfig;
    IQuestionPtr _question;
    bool _hasAskedForMiniShop = false;
    Subject<Unit> _onRateFinish;
    Disposer _buttons, _timer;
};

}  // namespace Vandrel::Trivia
