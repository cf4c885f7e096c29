#pragma once

#include "foundation/accessor.h"

namespace Vandrel::Shell {

// The one place where a failure that the player must see becomes a popup. Texts are translation keys.
class IErrorPopupProvider {
public:
    virtual ~IErrorPopupProvider() = default;
    virtual void OpenErrorPopUp(std::exception_ptr exception, const std::string& title, const std::string& message, const std::string& buttonLabel,
                                std::function<void()> onRetry) = 0;
    virtual void OpenInAppErrorPopUp(std::exception_ptr exception, const std::string& placement, const std::string& title, const std::string& message,
                                     const std::string& buttonLabel, std::function<void()> onRetry,
                                     std::function<void()> onLeave = {}) = 0;  // with it the player needn't try again
    virtual void OpenInitializationErrorPopUp(std::exception_ptr exception, const std::string& placement, const std::string& title,
                                              const std::string& message, const std::string& buttonLabel, std::function<void()> onRetry) = 0;
    virtual void OpenGenericInAppErrorPopUp(std::exception_ptr exception, const std::string& placement) = 0;
    virtual void OpenGenericInitializationErrorPopUp(std::exception_ptr exception, const std::string& placement) = 0;
};

}  // namespace Vandrel::Shell

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Shell::IErrorPopupProvider> ErrorPopupProvider{"ServiceProvider.ErrorPopupProvider"};
}
