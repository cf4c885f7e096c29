#pragma once

#include "engine/button.h"
#include "users/tracking.h"

namespace Vandrel {
class ILocalPlayerPrefs;
}

// Development builds play the part of a system that asks players before apps may track them.
namespace Vandrel::Users {

// What such a system answered, as "1" or "1:advertising identifier".
IDFAStatus ParseAuthorization(const std::string& answer);

IDFAStatus SimulatedStatus(const ILocalPlayerPrefs& device);
Observable<IDFAStatus> AskAsTheSystemWould(std::shared_ptr<ILocalPlayerPrefs> device);  // once; the answer is kept

class IDFAEditorNativePopup final : public Component {
public:
    Observable<Unit> OnAllowed() const { return Choice(_btnAllow); }
    Observable<Unit> OnDenied() const { return Choice(_btnDeny); }

private:
    Observable<Unit> Choice(const Ref<Button>& button) const;  // the popup is gone by then
    Ref<Button> _btnAllow = Field("btnAllow", &_btnAllow);
    Ref<Button> _btnDeny = Field("btnDeny", &_btnDeny);
};

}  // namespace Vandrel::Users
