#pragma once

#include "engine/scroll_view.h"
#include "streams/subject.h"

namespace Vandrel::Leagues {

// A list that always comes to rest on one of its items: the one where a drag began, or the next one after a longer drag.
// Positions are those of the scroll view, and items stand in the order in which they rise.
class ScrollSnapBehaviour final : public Component {
public:
    void SnapToPosition(int item);  // at once
    void SetPosition(int item);     // the same, and nobody hears of it; throws if there is no such item
    void ResetPosition() { Snap(CalculatePositions(), 0, 0); }
    Observable<int> OnSnappedOnElement() const { return _snapped.AsObservable(); }  // -1: between two
    void OnUpdate() override;

private:
    void OnStartDrag();
    void OnEndDrag();
    std::vector<float> CalculatePositions() const;
    float GetSnapPoint(const std::vector<float>& positions, float previous, float current) const;
    float GetScrollPosition() const { return _vertical ? _scrollRect->Position().y : _scrollRect->Position().x; }
    void UpdateScrollPosition(float position) { _scrollRect->SetPosition(_vertical ? Vec2{0, position} : Vec2{position, 0}); }
    void Snap(const std::vector<float>& positions, float target, float seconds);

    Ref<ScrollView> _scrollRect = Field("scroll", &_scrollRect);
    bool _vertical = Field("vertical", &_vertical, false);
    float _defaultSnappingTime = Field("seconds", &_defaultSnappingTime, 0.5f);
    float _snapAcceptanceMargin = Field("margin", &_snapAcceptanceMargin, 0.2f);  // of the way to the next item: less leads back
    float _offset = Field("offset", &_offset, 0.0f);

    bool _held = false;
    float _previousNormalizedPosition = 0;  // when the finger came
    Subject<int> _snapped;
    Disposer _snapping;
};

}  // namespace Vandrel::Leagues
