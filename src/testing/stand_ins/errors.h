#pragma once

#include "shell/error_popup.h"

namespace Vandrel::Shell {

// Counts the messages that the player would see.
struct Errors : IErrorPopupProvider {
    int shown = 0;
    using Text = const std::string&;
    void OpenErrorPopUp(std::exception_ptr, Text, Text, Text, std::function<void()>) override { ++shown; }
    void OpenInAppErrorPopUp(std::exception_ptr, Text, Text, Text, Text, std::function<void()>, std::function<void()>) override { ++shown; }
    void OpenInitializationErrorPopUp(std::exception_ptr, Text, Text, Text, Text, std::function<void()>) override { ++shown; }
    void OpenGenericInAppErrorPopUp(std::exception_ptr, Text) override { ++shown; }
    void OpenGenericInitializationErrorPopUp(std::exception_ptr, Text) override { ++shown; }
};

}  // namespace Vandrel::Shell
