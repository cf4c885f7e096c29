#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "shell/view.h"
#include "streams/subject.h"

// News about missions, for flows that want to tell some.
namespace Vandrel::Missions {

class MissionsPopupView : public Shell::UnityView {
public:
    Observable<Unit> OnContinueButtonTapped() const { return _continued.AsObservable(); }  // when it has left

protected:
    void DidAppear() override {
        _closeButton->Clicked().Subscribe(Appearance(), [this] { DismissOverlay(); });
        _continueButton->Clicked().Subscribe(Appearance(), [this] {
            DismissOverlay();
            _continued.OnNext();
        });
    }

private:
    Ref<Button> _continueButton = Field("continueButton", &_continueButton);
    Ref<Button> _closeButton = Field("closeButton", &_closeButton);
    Subject<Unit> _continued;
};

class MissionsReadyPopupView final : public MissionsPopupView {};
class ThemedMissionsPopupView final : public MissionsPopupView {};

}  // namespace Vandrel::Missions
