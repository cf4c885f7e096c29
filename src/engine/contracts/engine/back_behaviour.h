#pragma once

#include "engine/component.h"

namespace Vandrel {

// One press of the back key reaches one handler: of those that accept it, the one that is drawn in front of the others.
class BackBehaviour : public Component {
public:
    // Answers whether it takes the press; without a function the object's button is clicked.
    void CloseWhenBackButton(std::function<bool()> onBack);
    // While an object fades away, presses go to what lies beneath; taps don't, a second one would hit what nobody aimed at.
    static void LetThrough(const Ref<SceneObject>& leaving, bool on = true);

private:
    friend class Hands;
    static void PressFront();
    bool Takes();
    std::function<bool()> _onBack;
};

}  // namespace Vandrel
