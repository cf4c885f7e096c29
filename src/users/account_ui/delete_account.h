#pragma once

#include "engine/button.h"
#include "users/delete_account.h"

namespace Vandrel::Users {

// Opens the help centre's page that asks for the account to be deleted.
class UnityDeleteAccountWidget final : public Component {
public:
    void Provide(std::shared_ptr<SupportInfoProvider> info) { _info = std::move(info); }
    static std::string Page(SupportInfoProvider& info);

private:
    void OnCreated() override;
    Ref<Button> _button = Field("button", &_button);
    std::shared_ptr<SupportInfoProvider> _info;
};

}  // namespace Vandrel::Users
