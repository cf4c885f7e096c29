#pragma once

#include "foundation/accessor.h"
#include "streams/observable.h"

namespace Vandrel::Ui {

// A message with up to two buttons. Texts are translation keys; an empty one leaves its element out.
struct Message {
    std::string title, message, positiveLabel, neutralLabel;
    std::function<void(bool accepted)> onClose;  // once, when it has left
    bool goBackWhenOutAnim = false;              // then also leave the screen beneath
    bool useOverlay = true;                      // with the dimmed background
    Maybe<bool> backAnswers = false;             // what the back key tells onClose; Nothing: it leaves the question open
    bool cheers = false;                         // hearts and gold
    std::string about;                           // takes the place of "@%1" in the message
};

// The one message popup of the game.
class IMessagePopup {
public:
    virtual ~IMessagePopup() = default;
    virtual bool IsActive() = 0;
    virtual Observable<Unit> Show(const Message& message) = 0;  // opens at once; one unit when it has closed
};

}  // namespace Vandrel::Ui

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Ui::IMessagePopup> MessagePopup{"ServiceProvider.MessagePopup"};
}
