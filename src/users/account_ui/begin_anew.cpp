#include "account_ui/begin_anew.h"

#include "ui/default_popup.h"

namespace Vandrel::Users {

Observable<bool> AskWhetherToBeginAnew(std::shared_ptr<Ui::IMessagePopup> messages, const std::string& reasonKey, const std::string& otherChoiceKey) {
    return Observable<bool>::Defer([=] {
        const auto goesOn = std::make_shared<bool>(true);
        return messages
            ->Show({.title = "TID_begin_anew",
                    .message = reasonKey,
                    .positiveLabel = otherChoiceKey,
                    .neutralLabel = "TID_new_journey",
                    .onClose = [goesOn](bool accepted) { *goesOn = accepted; },
                    .backAccepts = true})
            .Select([goesOn] { return !*goesOn; });
    });
}

}  // namespace Vandrel::Users
