#include "spare/tutorial_popup.h"

namespace Vandrel::Ui {

void TutorialPopupView::Show() {
    TutorialViewBase::Show(true).Subscribe(*this, [this] {
        _onClosed.OnNext();
        Hide();
    });
}

void TutorialPopupView::Hide() { Close().Subscribe(*this); }

}  // namespace Vandrel::Ui
