#pragma once

#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/slider.h"
#include "engine/text_input.h"
#include "engine/toggle.h"
#include "shell/feedback.h"

// Banners from above, about a quest that doesn't exist.
namespace Vandrel::Devtools {

struct DemoQuest {
    int CurrentValue, GoalValue;
};

class DemoQuestFeedbackWidget final : public Component, public Shell::FeedbackWidget {
public:
    void SetParent(const Ref<SceneObject>& parent) override { Object()->SetParent(parent); }
    void UpdateProgress(float value) { _progress->SetFill(value); }
    void UpdateText(int current, int total) { _progressText->SetValue(std::to_string(current) + "/" + std::to_string(total)); }
    Observable<Unit> UpdateProgress(float initialProgress, float currentValue);

private:
    Ref<Image> _progress = Field("progress", &_progress);
    Ref<Text> _progressText = Field("progressText", &_progressText);
};

class DemoQuestProgressFeedbackPresenter final : public Shell::FeedbackPresenter {
public:
    DemoQuestProgressFeedbackPresenter(const Ref<DemoQuestFeedbackWidget>& widget, DemoQuest quest, int previousValue);
    Ref<Shell::FeedbackWidget> Show() override;
    Observable<Unit> Update() override;
    void DisplayFinished() override {
        if (_widget) _widget->Object()->Destroy();
    }

private:
    Ref<DemoQuestFeedbackWidget> _widget;
    DemoQuest _quest;
    float _initialProgress;
};

// Makes them of the numbers that are typed in.
class DemoLoader final : public Component {
private:
    void OnStarted() override;
    void AddFeedback();
    static int ValueOf(const Ref<TextInput>& field, int byDefault);

    Ref<SceneObject> _canvas = Field("canvas", &_canvas);
    Ref<Button> _addFeedback = Field("addFeedback", &_addFeedback);
    Ref<TextInput> _previous = Field("previous", &_previous);
    Ref<TextInput> _current = Field("current", &_current);
    Ref<TextInput> _goal = Field("goal", &_goal);
    Ref<TextInput> _amount = Field("amount", &_amount);
    Ref<Toggle> _toggle = Field("toggle", &_toggle);
    Ref<Image> _image = Field("image", &_image);  // a lamp: whether banners may come
    std::shared_ptr<Shell::FeedbackModule> _feedbackModule;
};

}  // namespace Vandrel::Devtools
