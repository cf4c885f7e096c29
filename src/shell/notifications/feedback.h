#pragma once

#include "engine/pointer_events.h"
#include "shell/feedback.h"
#include "streams/subject.h"

namespace Vandrel::Shell {

class FeedbackContainer {
public:
    virtual ~FeedbackContainer() = default;
    virtual Observable<Unit> Show(const std::vector<Ref<FeedbackWidget>>& widgets) = 0;
    virtual Observable<Unit> Hide() = 0;
    virtual Observable<Unit> OnKeyDown() = 0;
    virtual Observable<Unit> Dismiss() = 0;  // at a tap, quicker
};

// One banner after the other.
class FeedbackModule {
public:
    explicit FeedbackModule(std::function<Ref<FeedbackContainer>()> container) : _container(std::move(container)) {}
    void ShowFeedback(const std::vector<std::shared_ptr<FeedbackPresenter>>& presenters);
    void SetActive(bool active);  // off: what comes waits; a banner that is there plays to its end
    Observable<bool> ObserveActivity() const { return _activity.AsObservable(); }

private:
    void Present();
    Observable<Unit> Play(const Ref<FeedbackContainer>& view, const std::vector<std::shared_ptr<FeedbackPresenter>>& items) const;

    std::function<Ref<FeedbackContainer>()> _container;
    std::vector<std::shared_ptr<FeedbackPresenter>> _pending;
    bool _allowed = true, _showing = false;
    Subject<bool> _activity;
    Lifetime _life;
};

class FeatureFeedbackModule final : public IFeatureFeedbackModule {
public:
    explicit FeatureFeedbackModule(std::shared_ptr<FeedbackModule> module) : _module(std::move(module)) {}
    void Enable(FeatureId feature) override { Switch(feature, true); }
    void Disable(FeatureId feature) override { Switch(feature, false); }
    Observable<bool> ObserveActivity(FeatureId feature) override;
    bool IsFeatureActive(FeatureId feature) override { return (*_status)[feature]; }
    void ShowFeedback(const std::vector<std::shared_ptr<FeedbackPresenter>>& presenters) override { _module->ShowFeedback(presenters); }

private:
    void Switch(FeatureId feature, bool on);
    std::shared_ptr<FeedbackModule> _module;
    std::shared_ptr<std::map<FeatureId, bool>> _status = std::make_shared<std::map<FeatureId, bool>>();
};

// The panel that slides in from above.
class HostFeedbackContainer final : public Component, public FeedbackContainer {
public:
    Observable<Unit> Show(const std::vector<Ref<FeedbackWidget>>& widgets) override;
    Observable<Unit> Hide() override { return SlideOut(_hideAnimationTime); }
    Observable<Unit> OnKeyDown() override { return _touch->Downs().AsUnit(); }
    Observable<Unit> Dismiss() override { return SlideOut(_dismissAnimationTime); }

private:
    Observable<Unit> SlideOut(float seconds);
    Ref<SceneObject> _content = Field("content", &_content);
    Ref<SceneObject> _feedback = Field("feedback", &_feedback);
    Ref<PointerEvents> _touch = Field("touch", &_touch);
    float _showAnimationTime = Field("showAnimationTime", &_showAnimationTime, 1);
    float _hideAnimationTime = Field("hideAnimationTime", &_hideAnimationTime, 1);
    float _dismissAnimationTime = Field("dismissAnimationTime", &_dismissAnimationTime, 0.2f);
};

}  // namespace Vandrel::Shell
