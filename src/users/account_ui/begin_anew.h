#pragma once

#include "streams/observable.h"

namespace Vandrel::Ui {
class IMessagePopup;
}

namespace Vandrel::Users {

// Nobody begins another journey by accident: asks, with the reason and the other choice. One item; none where the back key left
// it open.
Observable<bool> AskWhetherToBeginAnew(std::shared_ptr<Ui::IMessagePopup> messages, const std::string& reasonKey, const std::string& otherChoiceKey);

}  // namespace Vandrel::Users
