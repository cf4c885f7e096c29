#pragma once

#include "engine/animator.h"
#include "engine/graphics.h"

namespace Vandrel::Ui {

// A wrong answer that is still allowed, or was.
class StrikeView final : public Component {
public:
    void SetState(bool isOn) { _animator->Play(isOn ? "ItemStrikeOn" : "ItemStrikeOff"); }
    void PlayOff();  // used up now
    void PlayStrikeStamp() { _animator->Play("ContainerStrikeStamp"); }

private:
    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"ItemStrikeOffOpen", "ContainerStrikeStamp"}};
};

// One or three strikes in a row, the first one lost on the left.
class StrikesContainerView final : public Component {
public:
    void ResetStrikes(int strikesRemaining);
    void PlayLastStrike(int strikes);  // how many are left when it is lost

private:
    std::vector<Ref<StrikeView>> _strikes = Field("strikes", &_strikes);
};

// The game's name as players of each language know it; English for all others.
class LocalizedLogoView final : public Component {
public:
    void OnCreated() override;

private:
    Ref<Image> _logo = Field("logo", &_logo);
    Sprite _enLogo = Field("en", &_enLogo), _esLogo = Field("es", &_esLogo, _enLogo), _ptLogo = Field("pt", &_ptLogo, _enLogo),
           _caLogo = Field("ca", &_caLogo, _enLogo);
};

// Beside a button: for a moment after each tap it takes no further one, and looks the same.
class ButtonClickThreshold final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    float SecondsThreshold = Field("seconds", &SecondsThreshold, 0.25f);
    Disposer _disposable;
};

// A row of tokens, the first of them won.
class ListTrinketHolder final : public Component {
public:
    void ShowCurrent(int trinkets);

private:
    std::vector<Ref<Animator>> trinketAnimators = Field("trinkets", &trinketAnimators);
};

}  // namespace Vandrel::Ui
