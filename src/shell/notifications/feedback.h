/*
 * Declares the two halves of feedback: a module shared by several features, each with its own
 * switch, and the panel that shows the cards. The module wrapper adds the switches and hands the
 * rest on unchanged. The panel reports the end of its slides and the presses on it as streams, and
 * leaves it to its caller to act on them.
 */
#pragma once

#include "engine/graphics.h"
#include "engine/pointer_events.h"
#include "shell/feedback.h"

namespace Vandrel::Shell {

class FeatureFeedbackModule final : public IFeatureFeedbackModule {
public:
    explicit FeatureFeedbackModule(std::shared_ptr<FeedbackModule> module) : _module(std::move(module)) {}
    void Enable(FeatureId feature) override { Switch(feature, true); }
    void Disable(FeatureId feature) override { Switch(feature, false); }
    Observable<bool> ObserveActivity(FeatureId feature) override;
    // Asking about a feature that was never switched enters it as off.
    bool IsFeatureActive(FeatureId feature) override { return (*_status)[feature]; }
    void SetNeeded(const std::string& what, bool isNeeded) override { _module->SetNeeded(what, isNeeded); }
    bool HasNews() override { return _module->HasNews(); }
    void ShowFeedback(const std::vector<std::shared_ptr<FeedbackPresenter>>& presenters) override { _module->ShowFeedback(presenters); }

private:
    void Switch(FeatureId feature, bool on);
    std::shared_ptr<FeedbackModule> _module;
    // Shared with the streams from ObserveActivity, which may outlive this object.
    std::shared_ptr<std::map<FeatureId, bool>> _status = std::make_shared<std::map<FeatureId, bool>>();
};

// A card for each item, one below the other, slides in from above; dusk falls behind them.
class HostFeedbackContainer final : public Component, public FeedbackContainer {
public:
    Observable<Unit> Show(const std::vector<Ref<FeedbackWidget>>& widgets) override;
    // Differs from Dismiss in its duration alone: 1 second against 0.2 by default.
    Observable<Unit> Hide() override { return SlideOut(_hideAnimationTime); }
    Observable<Unit> OnKeyDown() override;  // on the cards, or anywhere once they could be read
    Observable<Unit> Dismiss() override { return SlideOut(_dismissAnimationTime); }

private:
    Observable<Unit> SlideOut(float seconds);
    // Takes the distance above the resting place: 0 is fully in, the panel's height fully out.
    void Place(float above);
    // Until this moment a press beside the cards does not count; Show sets it anew.
    TimeSpan _readable;
    Ref<SceneObject> _feedback = Field("feedback", &_feedback);  // holds the cards
    Ref<CanvasGroup> _dusk = Field("dusk", &_dusk);
    Ref<PointerEvents> _touch = Field("touch", &_touch);
    float _showAnimationTime = Field("showAnimationTime", &_showAnimationTime, 1);
    float _hideAnimationTime = Field("hideAnimationTime", &_hideAnimationTime, 1);
    float _dismissAnimationTime = Field("dismissAnimationTime", &_dismissAnimationTime, 0.2f);
};

}  // namespace Vandrel::Shell
