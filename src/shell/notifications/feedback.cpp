#include "notifications/feedback.h"

#include "foundation/easings.h"
#include "foundation/tween.h"

namespace Vandrel::Shell {

void FeedbackModule::ShowFeedback(const std::vector<std::shared_ptr<FeedbackPresenter>>& presenters) {
    _pending.insert(_pending.end(), presenters.begin(), presenters.end());
    Present();
}

void FeedbackModule::SetActive(bool active) {
    _allowed = active;
    Present();
    _activity.OnNext(active);
}

void FeedbackModule::Present() {
    if (!_allowed || _showing || _pending.empty()) return;
    _showing = true;
    const auto items = std::exchange(_pending, {});
    Observable<Unit>::Defer([this, items] { return Play(_container(), items); }).OrLog().Subscribe(_life, {}, {}, [this, items] {
        for (const auto& item : items) item->DisplayFinished();
        _showing = false;
        Present();
    });
}

Observable<Unit> FeedbackModule::Play(const Ref<FeedbackContainer>& view, const std::vector<std::shared_ptr<FeedbackPresenter>>& items) const {
    std::vector<Ref<FeedbackWidget>> widgets;
    for (const auto& item : items) widgets.push_back(item->Show());
    const auto updates = [items] {
        std::vector<Observable<Unit>> all;
        for (const auto& item : items) all.push_back(item->Update());
        return WhenAllEnded(all);
    };
    const auto played = view->Show(widgets).TakeLast().SelectMany(updates).Select([] { return false; });
    return played.Race(view->OnKeyDown().Select([] { return true; })).Take(1).SelectMany([view](bool dismissed) {
        return dismissed ? view->Dismiss() : view->Hide();
    });
}

void FeatureFeedbackModule::Switch(FeatureId feature, bool on) {
    (*_status)[feature] = on;
    _module->SetActive(on);
}
Observable<bool> FeatureFeedbackModule::ObserveActivity(FeatureId feature) {
    return _module->ObserveActivity().Where([status = _status, feature] { return (*status)[feature]; });
}

Observable<Unit> HostFeedbackContainer::Show(const std::vector<Ref<FeedbackWidget>>& widgets) {
    _content->DestroyChildren();
    for (const Ref<FeedbackWidget>& widget : widgets) widget->SetParent(_content);
    Object()->SetActive(true);
    _feedback->RebuildLayout();
    const float height = _feedback->Size().y;
    const auto panel = _feedback;
    panel->SetAnchoredPosition({0, height});
    return RxTween::Make(height, 0, _showAnimationTime, Easings::QuintIn)
        .Do([panel](float y) {
            panel->SetAnchoredPosition({0, y});
        })
        .TakeLast()
        .AsUnit();
}

Observable<Unit> HostFeedbackContainer::SlideOut(float seconds) {
    const auto panel = _feedback;
    return RxTween::Make(panel->AnchoredPosition().y, panel->Size().y, seconds, Easings::QuintOut)
        .Do([panel](float y) {
            panel->SetAnchoredPosition({0, y});
        })
        .TakeLast()
        .Do([panel = Object()] { panel->SetActive(false); })
        .AsUnit();
}

}  // namespace Vandrel::Shell
