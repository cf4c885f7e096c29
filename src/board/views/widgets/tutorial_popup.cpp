#include "views/widgets/tutorial_popup.h"

#include "engine/scene.h"
#include "foundation/easings.h"
#include "foundation/tween.h"

namespace Vandrel::Board {
namespace {

constexpr float MoveSeconds = 0.25f;
constexpr Colour White{255, 255, 255, 255};

}  // namespace

void TutorialPopupView::OnCreated() {
    _dragArea->SetCanDrag([this] { return _swipeEnabled; });
    CreatePageButtons();
    if (Object()->Get<BackKey>()) return;
    Object()->Add<BackKey>()->Handle([this] { return OnContinueClicked(), true; });
}

void TutorialPopupView::CreatePageButtons() {
    const Ref<SceneObject> row = _pageButton->Object()->Parent();
    for (std::size_t i = 0; i < _pages.size(); ++i) {
        const Ref<SceneObject> copy = Instantiate(_pageButton->Object(), row);
        copy->SetActive(true);
        _pageButtons.push_back(copy->Get<Button>());
    }
    row->RebuildLayout();
}

void TutorialPopupView::OnEnabled() {
    _dragArea->OnSwipe().Subscribe(_listeners, [this](bool next) { MoveTo(_page + (next ? 1 : -1)); });
    _leftArrow->Clicked().Subscribe(_listeners, [this] { MoveTo(_page - 1); });
    _rightArrow->Clicked().Subscribe(_listeners, [this] { MoveTo(_page + 1); });
    for (int i = 0; i <= LastPage(); ++i) _pageButtons[std::size_t(i)]->Clicked().Subscribe(_listeners, [this, i] { MoveTo(i); });
    for (const Ref<Button>& button : {_continueButton, _skipButton, _exitButton}) {
        button->Clicked().Subscribe(_listeners, [this] { OnContinueClicked(); });
    }
    SetPageWithoutAnimation(0);
}

void TutorialPopupView::Show() {
    Object()->SetActive(true);
    _exitButton->Object()->SetActive(true);
    _animator->SetTrigger("show");
}

Observable<Unit> TutorialPopupView::Hide() {
    return Observable<Unit>::Defer([self = Ref<TutorialPopupView>(this)] {
        self->_animator->SetTrigger("hide");
        return self->_animator->WaitPlayed("Out").Do([self] { self->Object()->SetActive(false); });
    });
}

void TutorialPopupView::OnContinueClicked() {
    if (!_exitButton->Object()->ActiveSelf()) return;  // on its way out
    _continueButton->Object()->SetActive(false);
    _exitButton->Object()->SetActive(false);
    _closed.OnNext();
    Hide().Subscribe(this);
}

float TutorialPopupView::PositionOf(int page) const { return -_viewport->Size().x * float(page); }

void TutorialPopupView::SetPageWithoutAnimation(int page) {
    _page = page;
    for (int i = 0; i <= LastPage(); ++i) _pages[std::size_t(i)]->SetAlpha(i == page ? 1 : 0);
    _content->SetAnchoredPosition({PositionOf(page), _content->AnchoredPosition().y});
    Arrived();
}

void TutorialPopupView::MoveTo(int page) {
    page = std::clamp(page, 0, LastPage());
    if (page == _page || !_swipeEnabled) return;
    SetSwipe(false);
    const Ref<CanvasGroup> leaving = _pages[std::size_t(_page)], entering = _pages[std::size_t(page)];
    const float from = _content->AnchoredPosition().x, to = PositionOf(page);
    _page = page;
    RxTween::Make(0.0f, 1.0f, MoveSeconds, Easings::CubicInOut)
        .Do([this, leaving, entering, from, to](float progress) {
            entering->SetAlpha(progress);
            leaving->SetAlpha(1 - progress);
            _content->SetAnchoredPosition({from + (to - from) * progress, _content->AnchoredPosition().y});
        })
        .TakeLast()
        .Subscribe(_listeners, [this] { Arrived(); });
}

void TutorialPopupView::Arrived() {
    for (int i = 0; i <= LastPage(); ++i) {
        if (const Ref<Graphic> dot = _pageButtons[std::size_t(i)]->Object()->Get<Graphic>()) dot->SetTint(i == _page ? _currentPageColor : White);
    }
    _continueButton->Object()->SetActive(_page == LastPage());
    _skipButton->Object()->SetActive(_page != LastPage());
    _leftArrow->Object()->SetActive(_page > 0);
    _rightArrow->Object()->SetActive(_page < LastPage());
    SetSwipe(true);
}

void TutorialPopupView::SetSwipe(bool enabled) {
    _swipeEnabled = enabled;
    _leftArrow->SetInteractable(enabled);
    _rightArrow->SetInteractable(enabled);
}

}  // namespace Vandrel::Board
