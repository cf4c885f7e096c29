#pragma once

#include "engine/button.h"

namespace Vandrel::Users {

// Opens the help centre's page that asks for the account to be deleted.
class UnityDeleteAccountWidget final : public Component {
public:
    static std::string Page();

private:
    void OnCreated() override;
    Ref<Button> _button = Field("button", &_button);
};

}  // namespace Vandrel::Users
