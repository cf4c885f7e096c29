#include "widgets/view_toggler.h"

#include "core/events.h"
#include "engine/object.h"

namespace Vandrel::PickAPrize {

void UnityPickAPrizeAnimatedToggler::Toggle(bool isEnabled) {
    if (isEnabled) {
        if (_leaving.Active()) Hide();  // it comes anew
        return Object()->SetActive(true);
    }
    if (!_popup || !Object()->ActiveInScene()) return Hide();
    if (_leaving.Active()) return;
    _popup->SetTrigger("close");
    _leaving = _popup->WaitPlayed("WQOPopupBaseOut").Subscribe(*this, [this] { Hide(); });
}

void UnityPickAPrizeAnimatedToggler::Hide() {
    _leaving.Dispose();
    Object()->SetActive(false);
}

void UnityPickAPrizeViewToggler::OnCreated() {
    const auto follow = [this]<class Requested>(std::type_identity<Requested>, const Ref<UnityPickAPrizeAnimatedToggler>& view) {
        Receive<Requested>().Subscribe(*this, [view](const Requested& requested) { view->Toggle(requested.IsEnabled); });
    };
    follow(std::type_identity<LobbyViewToggleRequested>(), _lobbyView);
    follow(std::type_identity<GameViewToggleRequested>(), _gameView);
    follow(std::type_identity<HelpPopUpViewToggleRequested>(), _helpPopUp);
    follow(std::type_identity<ResignPopUpViewToggleRequested>(), _resignPopUp);
    follow(std::type_identity<BadLuckPopUpViewToggleRequested>(), _badLuckPopUp);
    follow(std::type_identity<RewardsPopUpViewToggleRequested>(), _rewardsPopUp);
}

void UnityPickAPrizeViewToggler::OnDisabled() {
    for (const auto& view : {_lobbyView, _gameView, _helpPopUp, _resignPopUp, _badLuckPopUp, _rewardsPopUp})
        if (view) view->Hide();
}

}  // namespace Vandrel::PickAPrize
