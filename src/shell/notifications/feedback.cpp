/*
 * Keeps the feedback module active while at least one feature wants it, and slides the panel of
 * feedback cards in and out. Show, Hide and Dismiss all end in Place, which ties the dusk to the
 * panel's height.
 */
#include "notifications/feedback.h"

#include "engine/input.h"
#include "foundation/easings.h"
#include "foundation/tween.h"
#include "streams/scheduler.h"

namespace Vandrel::Shell {

void FeatureFeedbackModule::Switch(FeatureId feature, bool on) {
    (*_status)[feature] = on;
    const bool wanted = std::any_of(_status->begin(), _status->end(), [](const auto& one) { return one.second; });
    // Switching off one of two active features changes nothing in the module; switching off the
    // second stops it. Switching on always passes through.
    if (on || !wanted) _module->SetActive(on);
}
Observable<bool> FeatureFeedbackModule::ObserveActivity(FeatureId feature) {
    // The status is looked up as each change arrives, not when the stream is made. The lambda
    // shares the map, so the stream does not need this object to stay alive.
    return _module->ObserveActivity().Where([status = _status, feature] { return (*status)[feature]; });
}

Observable<Unit> HostFeedbackContainer::Show(const std::vector<Ref<FeedbackWidget>>& widgets) {
    // Half a second after the slide ends: 1.5 seconds from now with the default time of 1.
    _readable = Clock::Now() + TimeSpan::FromSeconds(_showAnimationTime + 0.5);
    _feedback->DestroyChildren();
    for (const Ref<FeedbackWidget>& widget : widgets) widget->SetParent(_feedback);
    Object()->SetActive(true);
    _feedback->RebuildLayout();
    // Read only after the layout is rebuilt, since the new cards decide the height that the slide
    // and the dusk start from.
    const float height = _feedback->Size().y;
    _dusk->Object()->SetSizeDelta({0, height});
    Place(height);
    return RxTween::Make(height, 0, _showAnimationTime, Easings::QuintIn)
        .Do([self = Ref<HostFeedbackContainer>(this)](float above) { self->Place(above); })
        .TakeLast()
        .AsUnit();
}

Observable<Unit> HostFeedbackContainer::OnKeyDown() {
    const auto elsewhere = Input::Presses().Where([self = Ref<HostFeedbackContainer>(this)](Vec2 at) {
        if (!self) return false;
        const auto corners = self->_feedback->WorldCorners();
        // Corner 0 holds the lowest x and y, corner 2 the highest. Presses on the cards are left
        // to _touch, which reports them without waiting for _readable.
        const bool isOnCards = at.x >= corners[0].x && at.x <= corners[2].x && at.y >= corners[0].y && at.y <= corners[2].y;
        return !isOnCards && Clock::Now() >= self->_readable;
    });
    return Merge(_touch->Downs().AsUnit(), elsewhere.AsUnit());
}

Observable<Unit> HostFeedbackContainer::SlideOut(float seconds) {
    // Starts from where the panel is now, so leaving early does not begin with a jump.
    return RxTween::Make(_feedback->AnchoredPosition().y, _feedback->Size().y, seconds, Easings::QuintOut)
        .Do([self = Ref<HostFeedbackContainer>(this)](float above) { self->Place(above); })
        .TakeLast()
        .Do([panel = Object()] { panel->SetActive(false); })
        .AsUnit();
}

void HostFeedbackContainer::Place(float above) {
    _feedback->SetAnchoredPosition({0, above});
    // For a panel 400 high, 400 above gives an alpha of 0, 100 above gives 0.75, and at rest it is
    // 1.
    _dusk->SetAlpha(1 - above / _feedback->Size().y);
}

}  // namespace Vandrel::Shell
