#include "account_ui/begin_anew.h"

#include "ui/default_popup.h"

namespace Vandrel::Users {

Observable<bool> AskWhetherToBeginAnew(std::shared_ptr<Ui::IMessagePopup> messages, const std::string& reasonKey, const std::string& otherChoiceKey) {
    return Observable<bool>::Defer([=] {
        const auto anew = std::make_shared<Maybe<bool>>();
        return messages
            ->Show({.title = "TID_begin_anew",
                    .message = reasonKey,
                    .positiveLabel = otherChoiceKey,
                    .neutralLabel = "TID_new_journey",
                    .onClose = [anew](bool goesOn) { *anew = !goesOn; },
                    .backAnswers = Nothing})
            .Where([anew] { return anew->HasValue(); })
            .Select([anew] { return **anew; });
    });
}

}  // namespace Vandrel::Users
