/*
 * Holds the logic of a growing list, a pull to refresh, page dots and a swipe detector. The four
 * are independent: the list is filled by its caller, the pull is measured every frame, and the
 * dots and swipes follow events of scrolling and dragging.
 */
#include "spare/lists.h"

#include "engine/pointer_events.h"
#include "engine/scene.h"

namespace Vandrel::Ui {

// Appends to what is there, yet the index given to bind starts at 0 on each call.
void UnityItemLayoutsView::FillWithItems(const TemplateRef& item, int count, const Binder& bind) {
    for (int i = 0; i < count; ++i) {
        _items.push_back(Instantiate(item, _itemsParent));
        bind(_items.back(), i);
    }
    _showMoreItemsLayout->SetAsLastSibling();
}

void UnityItemLayoutsView::ClearItems() {
    // The list is emptied before anything is destroyed, so it never holds items that are already
    // going.
    for (const Ref<SceneObject>& item : std::exchange(_items, {}))
        if (item) item->Destroy();
}

void UnityItemLayoutsView::SetAddMatchesLayoutVisibility(int matchesAvailableToAdd) {
    _showMoreItemsLayout->SetActive(matchesAvailableToAdd > 0);
    _moreMatchesCount->SetValue("+" + std::to_string(matchesAvailableToAdd));
}

float UnityVerticalRefrescableScroll::Pulled() const {
    const Ref<ScrollView> scroll = Object()->Get<ScrollView>();
    const std::array<Vec2, 4> content = scroll->Content()->WorldCorners(), view = scroll->Viewport()->WorldCorners();
    // Both corners are brought into the viewport's space, so the pull does not depend on the scale
    // of the world. A content corner 250 below the view's gives 250.
    return scroll->Viewport()->WorldToLocal(view[1]).y - scroll->Viewport()->WorldToLocal(content[1]).y;
}

void UnityVerticalRefrescableScroll::ResetScrollPosition() { Object()->Get<ScrollView>()->SetVerticalPosition(1); }

// Once let go, the content springs back; whoever pushes it back first has thought better of it.
void UnityVerticalRefrescableScroll::OnUpdate() {
    // _beyond and _held still describe the last frame. Pulls of 150, 220 and 230 under a threshold
    // of 200 tell the threshold once, at 220; letting go while still beyond it asks for the
    // refresh.
    const bool before = std::exchange(_beyond, Pulled() >= _scrollThreshold), held = Object()->Get<ScrollView>()->Held();
    if (held && _beyond && !before) _onRefreshThreshold.OnNext();
    if (!held && _beyond && _held) _onRefresh.OnNext();
    _held = held;
}

void PageIndexBehaviour::OnEnabled() {
    UpdateBullets();
    _scrollRect->Moved().Subscribe(_shown, [this] { UpdateBullets(); });
}

void PageIndexBehaviour::UpdateBullets() {
    // Five dots at position 0.5 give 2: the middle dot gets scale 0.8, its neighbours 0.5 and the
    // outer ones 0.25.
    const float current = _scrollRect->Position().x * float(_bullets.size() - 1);
    const int nearest = int(std::floor(current + 0.5f));
    for (int i = 0; i < int(_bullets.size()); ++i) {
        const float scale = std::clamp(1 - 0.5f * std::abs(float(i) - current), 0.25f, 0.8f);
        _bullets[std::size_t(i)]->Object()->SetScale({scale, scale});
        _bullets[std::size_t(i)]->SetTint(i == nearest ? _colorSelected : _colorUnselected);
    }
}

void SwipeDetector::OnCreated() {
    const Ref<PointerEvents> pointer = Object()->GetOrAdd<PointerEvents>();
    constexpr float unitsOfStage = 2048 / 10.0f;  // in a world unit
    pointer->DragStarts().Subscribe(*this, [this] { _dragDelta = {}; });
    pointer->Drags().Subscribe(*this, [this](const Pointer& at) {
        _dragDelta = _dragDelta + at.delta * unitsOfStage;
        _dragging.OnNext(_dragDelta.x);
    });
    pointer->DragEnds().Subscribe(*this, [this] {
        // A tie counts as sideways, but exactly 100 units is still too short. Each drag that ends
        // gives either a swipe or a reset, so listeners can undo what they moved.
        const bool sideways = std::abs(_dragDelta.x) >= std::abs(_dragDelta.y);
        if (!sideways || std::abs(_dragDelta.x) <= MIN_SWIPE_DISTANCE) return ResetDrag();
        SwipeTo(_dragDelta.x > 0 ? SwipeDirection::Right : SwipeDirection::Left);
    });
}

}  // namespace Vandrel::Ui
