#pragma once

#include "engine/animator.h"
#include "streams/lifetime.h"

namespace Vandrel::PickAPrize {

// Shows its object, and hides it again; a popup leaves first, by the `close` of its animator.
class UnityPickAPrizeAnimatedToggler final : public Component {
public:
    void Toggle(bool isEnabled);
    void Hide();  // at once
    void OnDisabled() override { _leaving.Dispose(); }

private:
    Ref<Animator> _popup = Field("popup", &_popup, Ref<Animator>());
    Subscription _leaving;
};

// Lobby, game and popups come and go when they are asked to: none shows or hides another one itself.
class UnityPickAPrizeViewToggler final : public Component {
public:
    void OnCreated() override;
    void OnDisabled() override;  // the next visit begins with none of them

private:
    Ref<UnityPickAPrizeAnimatedToggler> _lobbyView = Field("lobbyView", &_lobbyView);
    Ref<UnityPickAPrizeAnimatedToggler> _gameView = Field("gameView", &_gameView);
    Ref<UnityPickAPrizeAnimatedToggler> _helpPopUp = Field("helpPopUp", &_helpPopUp);
    Ref<UnityPickAPrizeAnimatedToggler> _resignPopUp = Field("resignPopUp", &_resignPopUp);
    Ref<UnityPickAPrizeAnimatedToggler> _badLuckPopUp = Field("badLuckPopUp", &_badLuckPopUp);
    Ref<UnityPickAPrizeAnimatedToggler> _rewardsPopUp = Field("rewardsPopUp", &_rewardsPopUp);
};

}  // namespace Vandrel::PickAPrize
