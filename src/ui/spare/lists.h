#pragma once

#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/scroll_view.h"
#include "streams/subject.h"

namespace Vandrel::Ui {

// A list of copies of a template, with a row for more below them.
class UnityItemLayoutsView final : public Component {
public:
    using Binder = std::function<void(const Ref<SceneObject>& item, int index)>;
    Observable<Unit> ShowMore() const { return _showMoreItemsButton->Clicked(); }
    void FillWithItems(const TemplateRef& item, int count, const Binder& bind);  // further ones
    void ClearItems();
    void SetAddMatchesLayoutVisibility(int matchesAvailableToAdd);

private:
    std::vector<Ref<SceneObject>> _items;
    Ref<SceneObject> _itemsParent = Field("items", &_itemsParent);
    Ref<SceneObject> _showMoreItemsLayout = Field("more", &_showMoreItemsLayout);
    Ref<Button> _showMoreItemsButton = Field("moreButton", &_showMoreItemsButton);
    Ref<Text> _moreMatchesCount = Field("moreCount", &_moreMatchesCount);
};

// Beside a scroll view: pulling its content down beyond the top and letting go asks for news.
class UnityVerticalRefrescableScroll final : public Component {
public:
    Observable<Unit> OnRefreshThreshold() const { return _onRefreshThreshold.AsObservable(); }  // pulled far enough
    Observable<Unit> OnRefresh() const { return _onRefresh.AsObservable(); }
    void ResetScrollPosition();
    void OnUpdate() override;

private:
    float Pulled() const;
    float _scrollThreshold = Field("threshold", &_scrollThreshold, 200);  // stage units
    bool _beyond = false, _held = false;                                  // as of the last frame
    Subject<Unit> _onRefreshThreshold, _onRefresh;
};

// The page that a horizontal scroll view shows, as a row of dots.
class PageIndexBehaviour final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override { _shown.Clear(); }

private:
    void UpdateBullets();
    Ref<ScrollView> _scrollRect = Field("scroll", &_scrollRect);
    std::vector<Ref<Image>> _bullets = Field("bullets", &_bullets);
    Colour _colorSelected = Field("selected", &_colorSelected, Colour());
    Colour _colorUnselected = Field("others", &_colorUnselected, Colour{128, 128, 128, 255});
    Disposer _shown;
};

enum class SwipeDirection { Left, Right };

// A drag sideways is a swipe, if it is long enough and not rather up or down.
class SwipeDetector final : public Component {
public:
    static constexpr float MIN_SWIPE_DISTANCE = 100;                           // stage units
    Observable<float> OnDragging() const { return _dragging.AsObservable(); }  // how far so far
    Observable<SwipeDirection> OnSwipe() const { return _swipe.AsObservable(); }
    Observable<Unit> OnResetDrag() const { return _reset.AsObservable(); }
    void SwipeTo(SwipeDirection direction) { _swipe.OnNext(direction); }  // as if the finger had done it
    void ResetDrag() { _reset.OnNext(); }
    void OnCreated() override;

private:
    Vec2 _dragDelta;
    Subject<float> _dragging;
    Subject<SwipeDirection> _swipe;
    Subject<Unit> _reset;
};

}  // namespace Vandrel::Ui
