#pragma once

#include "engine/component.h"

namespace Vandrel {

// One press of the back key reaches one handler: of those that accept it, the one that is drawn in front of the others.
class BackBehaviour : public Component {
public:
    // Answers whether it takes the press; without a function the object's button is clicked.
    void CloseWhenBackButton(std::function<bool()> onBack);

private:
    friend class Hands;
    static void PressFront();
    bool Takes();
    std::function<bool()> _onBack;
};

}  // namespace Vandrel
