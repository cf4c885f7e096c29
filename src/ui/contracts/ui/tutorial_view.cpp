#include "ui/tutorial_view.h"

#include "engine/scene.h"
#include "foundation/animator_extensions.h"
#include "foundation/easings.h"
#include "foundation/scene_extensions.h"
#include "foundation/tween.h"
#include "streams/scheduler.h"

namespace Vandrel::Ui {

constexpr float unitsOfStage = 2048 / 10.0f;  // in a world unit

void DragHorizontal::DragStarted(const Pointer& at) {
    _previousPosX = at.position.x;
    _lastDragDelta = 0;
    _startDragTime = Clock::Now();
}

void DragHorizontal::Dragged(const Pointer& at) {
    _lastDragDelta = (at.position.x - _previousPosX) * unitsOfStage;
    _onDragHorizontal.OnNext(_lastDragDelta);
}

void DragHorizontal::DragEnded(const Pointer&) {
    const bool quick = (Clock::Now() - _startDragTime).TotalMilliseconds() <= SWIPE_TIME_THRESHOLD_IN_MILLISECONDS;
    if (quick && std::abs(_lastDragDelta) >= SWIPE_DISTANCE_THRESHOLD_IN_PIXELS) _onSwipe.OnNext(_lastDragDelta < 0);
}

void TutorialPages::OnCreated() {
    const float width = _strip->Parent()->Size().x;
    for (const TemplateRef& from : _pageTemplates) {
        const int index = int(_pages.size());
        const Ref<SceneObject> page = Instantiate(from, _strip);
        page->SetAnchors({0, 0}, {1, 1});
        page->SetOffsets({width * float(index), 0}, {width * float(index), 0});
        _pages.push_back(page->GetOrAdd<CanvasGroup>());
        const Ref<SceneObject> button = Instantiate(_pageButtonTemplate->Object(), _pageButtonTemplate->Object()->Parent());
        button->SetActive(true);
        _buttons.push_back(button->Get<Button>());
        _buttons.back()->Clicked().Subscribe(*this, [this, index] { GoTo(index); });
    }
    _buttonArrowLeft->Clicked().Subscribe(*this, [this] { GoTo(_currentIndex - 1); });
    _buttonArrowRight->Clicked().Subscribe(*this, [this] { GoTo(_currentIndex + 1); });
    if (_nextButton) _nextButton->Clicked().Subscribe(*this, [this] { GoTo(_currentIndex + 1); });
    _dragArea->OnSwipe().Subscribe(*this, [this](bool next) { GoTo(_currentIndex + (next ? 1 : -1)); });
    for (const Ref<Button>& done : {_continueButton, _skipButton, _exitButton}) done->Clicked().Subscribe(*this, [this] { Finish(); });
    SubscribeToNativeBack(Object(), [this] { Finish(); });
}

void TutorialPages::OnEnabled() {
    _moving.Clear();
    _currentIndex = 0;
    _strip->SetAnchoredPosition({0, _strip->AnchoredPosition().y});
    for (const Ref<CanvasGroup>& page : _pages) {
        page->SetAlpha(page == _pages.front() ? 1 : 0);
        page->Object()->SetActive(page == _pages.front());
    }
    EnableSwipe(true);
    Refresh();
}

void TutorialPages::ShowButtons(bool firstTime) {
    _bottomButtonsContainer->SetActive(firstTime);
    _exitButton->Object()->SetActive(!firstTime || _exitStays);
}

void TutorialPages::GoTo(int page) {
    page = std::clamp(page, 0, int(_pages.size()) - 1);
    if (page == _currentIndex || !_dragArea->Enabled()) return;
    const Ref<CanvasGroup> leaving = _pages[std::size_t(std::exchange(_currentIndex, page))], entering = _pages[std::size_t(page)];
    entering->Object()->SetActive(true);
    EnableSwipe(false);
    Refresh();
    const float from = _strip->AnchoredPosition().x, to = -_strip->Parent()->Size().x * float(page);
    RxTween::Make(0, 1, 0.25f, Easings::CubicInOut)
        .Subscribe(
            _moving,
            [this, leaving, entering, from, to](float part) {
                leaving->SetAlpha(1 - part);
                entering->SetAlpha(part);
                _strip->SetAnchoredPosition({from + (to - from) * part, _strip->AnchoredPosition().y});
            },
            [] {},
            [this, leaving] {
                leaving->Object()->SetActive(false);
                EnableSwipe(true);
            });
}

void TutorialPages::EnableSwipe(bool on) {
    _dragArea->SetEnabled(on);
    _buttonArrowLeft->SetEnabled(on);
    _buttonArrowRight->SetEnabled(on);
    if (_nextButton) _nextButton->SetEnabled(on);
}

void TutorialPages::Refresh() {
    const int last = int(_pages.size()) - 1;
    for (int i = 0; i <= last; ++i)
        _buttons[std::size_t(i)]->Object()->Child(0)->Get<Image>()->SetTint(i == _currentIndex ? _pageButtonColor : _otherButtonColor);
    _continueButton->Object()->SetActive(_currentIndex == last);
    _skipButton->Object()->SetActive(_currentIndex < last);
    if (_nextButton) _nextButton->Object()->SetActive(_currentIndex < last);
    _buttonArrowLeft->Object()->SetActive(_currentIndex > 0);
    _buttonArrowRight->Object()->SetActive(_currentIndex < last);
}

// Whatever is tapped after that, nobody hears it.
void TutorialPages::Finish() {
    _bottomButtonsContainer->SetActive(false);
    _exitButton->Object()->SetActive(false);
    _onContinue.OnNext();
}

Observable<Unit> TutorialViewBase::Show(bool firstTime) {
    return _pages->OnContinueClicked()
        .DoOnSubscribe([this, firstTime] {
            Object()->SetAsLastSibling();
            Object()->SetActive(true);
            _pages->ShowButtons(firstTime);
            _finished = false;
            Tell(GetShowTutorialEvent());
        })
        .Take(1)
        .Do([this] {
            _finished = true;
            Tell(GetCloseTutorialEvent());
        })
        .BoundTo(*this)
        .Finally([view = Ref<TutorialViewBase>(this)] {
            if (view && !view->_finished) view->Object()->SetActive(false);  // whoever would close it has gone
        });
}

Observable<Unit> TutorialViewBase::Close() {
    return SetTriggerAndAwaitCompletion(_animator, "hide", "Out").Do([self = Object()] { self->SetActive(false); });
}

void TutorialViewBase::Tell(const EventPtr& event) {
    if (event && _notifyEvent) _notifyEvent->Execute(event);
}

}  // namespace Vandrel::Ui
