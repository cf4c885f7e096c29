#include "demos/feedback_demo.h"

#include <charconv>

#include "engine/template.h"
#include "foundation/easings.h"
#include "foundation/tween.h"

namespace Vandrel::Devtools {

Observable<Unit> DemoQuestFeedbackWidget::UpdateProgress(float initialProgress, float currentValue) {
    return RxTween::Make(initialProgress, currentValue, 1, Easings::CubicIn)
        .Do([this](float value) { UpdateProgress(value); })
        .TakeLast()
        .AsUnit()
        .SelectMany([] { return Timer(TimeSpan::FromSeconds(0.5)); })
        .BoundTo(*this);
}

DemoQuestProgressFeedbackPresenter::DemoQuestProgressFeedbackPresenter(const Ref<DemoQuestFeedbackWidget>& widget, DemoQuest quest, int previousValue)
    : _widget(widget), _quest(quest), _initialProgress(float(previousValue) / float(quest.GoalValue)) {
    _widget->UpdateProgress(_initialProgress);
    _widget->Object()->SetActive(false);
}

Ref<Shell::FeedbackWidget> DemoQuestProgressFeedbackPresenter::Show() {
    _widget->Object()->SetActive(true);
    return _widget;
}

Observable<Unit> DemoQuestProgressFeedbackPresenter::Update() {
    _widget->UpdateText(_quest.CurrentValue, _quest.GoalValue);
    return _widget->UpdateProgress(_initialProgress, float(_quest.CurrentValue) / float(_quest.GoalValue));
}

void DemoLoader::OnStarted() {
    const auto container = Instantiate(Template<"Prefabs/DemoFeedbackContainer">, _canvas)->Get<Shell::FeedbackContainer>();
    _feedbackModule = std::make_shared<Shell::FeedbackModule>([container] { return container; });
    _feedbackModule->ObserveActivity().Subscribe(*this, [this](bool active) {
        _image->SetTint(active ? Colour{0, 255, 0, 255} : Colour{255, 0, 0, 255});
    });
    _addFeedback->Clicked().Subscribe(*this, [this] { AddFeedback(); });
    _toggle->Changed().Subscribe(*this, [this](bool on) { _feedbackModule->SetActive(on); });
}

void DemoLoader::AddFeedback() {
    const int previous = ValueOf(_previous, 5), current = ValueOf(_current, 8), goal = ValueOf(_goal, 10), amount = ValueOf(_amount, 1);
    std::vector<std::shared_ptr<Shell::FeedbackPresenter>> presenters;
    for (int i = 0; i < amount; ++i) {
        const auto widget = InstantiateAs<DemoQuestFeedbackWidget>(Template<"Prefabs/DemoQuestFeedbackWidget">, _canvas);
        presenters.push_back(std::make_shared<DemoQuestProgressFeedbackPresenter>(widget, DemoQuest{current + i, goal + i}, previous + i));
    }
    _feedbackModule->ShowFeedback(presenters);
}

int DemoLoader::ValueOf(const Ref<TextInput>& field, int byDefault) {
    const std::string& text = field->Value();
    if (text.empty()) return byDefault;
    int value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) throw std::invalid_argument("'" + text + "' is no whole number");
    return value;
}

}  // namespace Vandrel::Devtools
