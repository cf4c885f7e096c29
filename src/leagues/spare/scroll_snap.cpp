#include "spare/scroll_snap.h"

#include "engine/layout.h"
#include "engine/object.h"
#include "foundation/collections.h"
#include "foundation/easings.h"
#include "foundation/tween.h"

namespace Vandrel::Leagues {

void ScrollSnapBehaviour::OnUpdate() {
    const bool held = _scrollRect->Held();
    if (std::exchange(_held, held) == held) return;
    if (held) OnStartDrag();
    else OnEndDrag();
}

void ScrollSnapBehaviour::OnStartDrag() {
    _snapping.Clear();
    _previousNormalizedPosition = GetScrollPosition();
}

void ScrollSnapBehaviour::OnEndDrag() {
    const std::vector<float> positions = CalculatePositions();
    if (!positions.empty()) Snap(positions, GetSnapPoint(positions, _previousNormalizedPosition, GetScrollPosition()), _defaultSnappingTime);
}

void ScrollSnapBehaviour::SnapToPosition(int item) {
    const std::vector<float> positions = CalculatePositions();
    if (item >= 0 && item < int(positions.size())) Snap(positions, positions[std::size_t(item)], 0);
}

void ScrollSnapBehaviour::SetPosition(int item) {
    _snapping.Clear();
    UpdateScrollPosition(CalculatePositions().at(std::size_t(item)));
}

// Where the view stands when it shows each item. A single one has nowhere to go.
std::vector<float> ScrollSnapBehaviour::CalculatePositions() const {
    std::vector<float> positions;
    float sum = 0, last = 0;
    for (const Ref<SceneObject>& item : _scrollRect->Content()->Children()) {
        positions.push_back(sum);
        last = _vertical ? item->Size().y : item->Size().x;
        sum += last;
    }
    if (const Ref<LayoutGroup> group = _scrollRect->Content()->Get<LayoutGroup>(); group && group->padding.size() == 4)
        sum -= _vertical ? group->padding[1] + group->padding[3] : group->padding[0] + group->padding[2];
    for (float& position : positions) position = sum > last ? position / (sum - last) : 0;
    return positions;
}

float ScrollSnapBehaviour::GetSnapPoint(const std::vector<float>& positions, float previous, float current) const {
    const float step = 1 / std::max(1.0f, float(positions.size()) - 1);
    const bool moved = std::abs(current - previous) > _snapAcceptanceMargin * step;
    const float wanted = moved ? current + (current > previous ? step : -step) / 2 : previous;
    return *std::min_element(positions.rbegin(), positions.rend(),
                             [wanted](float a, float b) { return std::abs(a - wanted) < std::abs(b - wanted); });
}

void ScrollSnapBehaviour::Snap(const std::vector<float>& positions, float target, float seconds) {
    const int item = IndexOf(positions, [target](float one) { return one == target; });
    _snapping.Clear();
    RxTween::Make(GetScrollPosition(), std::clamp(target + _offset, 0.0f, 1.0f), seconds, Easings::QuartOut)
        .DoOnCompleted([this, item] { _snapped.OnNext(item); })
        .Subscribe(_snapping, [this](float position) { UpdateScrollPosition(position); });
}

}  // namespace Vandrel::Leagues
