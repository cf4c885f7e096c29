/*
 * Declares the provider that shows errors in one message popup at a time and remembers what to run
 * when it closes. The public methods differ in how they wrap the exception and in the ways out
 * they offer. They end in Open, and the player's answer ends in Go.
 */
#pragma once

#include "foundation/event.h"
#include "shell/error_popup.h"

namespace Vandrel::Ui {
class IMessagePopup;
}

namespace Vandrel::Shell {

class ErrorPopupProvider final : public IErrorPopupProvider {
public:
    ErrorPopupProvider(std::shared_ptr<INotifyEvent> notifyEvent, std::shared_ptr<Ui::IMessagePopup> messages, std::function<void()> startAgain)
        : _notifyEvent(std::move(notifyEvent)), _messages(std::move(messages)), _startAgain(std::move(startAgain)) {}

    void OpenErrorPopUp(std::exception_ptr exception, const std::string& title, const std::string& message, const std::string& buttonLabel,
                        std::function<void()> onRetry) override;
    void OpenInAppErrorPopUp(std::exception_ptr exception, const std::string& placement, const std::string& title, const std::string& message,
                             const std::string& buttonLabel, std::function<void()> onRetry, std::function<void()> onLeave = {}) override;
    void OpenInitializationErrorPopUp(std::exception_ptr exception, const std::string& placement, const std::string& title,
                                      const std::string& message, const std::string& buttonLabel, std::function<void()> onRetry) override;
    void OpenGenericInAppErrorPopUp(std::exception_ptr exception, const std::string& placement) override;
    void OpenGenericInitializationErrorPopUp(std::exception_ptr exception, const std::string& placement) override;

private:
    // What one error offers the player. Go runs Leave if there is one and the player wants no
    // other try, and Retry in the other cases.
    struct Ways {
        std::function<void()> Retry, Leave;  // without the second the first is the only one
    };
    void Open(std::exception_ptr exception, const std::string& title, const std::string& message, const std::string& buttonLabel, Ways ways);
    void Go(bool again);

    std::shared_ptr<INotifyEvent> _notifyEvent;
    std::shared_ptr<Ui::IMessagePopup> _messages;
    // Run in place of the waiting ways when the session is over. It is called without a check, so
    // it must not be empty.
    std::function<void()> _startAgain;
    std::vector<Ways> _ways;  // of all errors that the open popup stands for
    // Cleared before the ways run, so that one of them can open the next popup.
    bool _open = false;
};

}  // namespace Vandrel::Shell
