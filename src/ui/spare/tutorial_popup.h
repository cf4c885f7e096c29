#pragma once

#include "ui/tutorial_view.h"

namespace Vandrel::Ui {

// Rules that the player asks for, as often as wanted.
class TutorialPopupView final : public TutorialViewBase {
public:
    void Show();
    void Hide();
    Observable<Unit> OnClosed() const { return _onClosed.AsObservable(); }  // on its way out

private:
    Subject<Unit> _onClosed;
    Disposer _shown;
};

}  // namespace Vandrel::Ui
