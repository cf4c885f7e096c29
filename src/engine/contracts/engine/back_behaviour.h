#pragma once

#include "engine/component.h"

namespace Vandrel {

// One press of the back key reaches one handler: of those that accept it, the one whose object became active last.
class BackBehaviour : public Component {
public:
    BackBehaviour();
    // Answers whether it takes the press; without a function the object's button is clicked.
    void CloseWhenBackButton(std::function<bool()> onBack);

private:
    friend class Hands;
    static void PressNewest();
    bool Takes();
    std::function<bool()> _onBack;
};

}  // namespace Vandrel
