#pragma once

#include "engine/button.h"
#include "engine/graphics.h"

namespace Vandrel::Users {
class IUserAccountService;
}

namespace Vandrel::Ui {

// Who plays which version, in small letters, for the help centre. The third tap copies it.
class DebugInfoView final : public Component {
public:
    void Provide(std::shared_ptr<Users::IUserAccountService> account) { _account = std::move(account); }
    void OnCreated() override;
    void OnEnabled() override;
    void CopyUserIdToClipboard() const;

private:
    Ref<Text> _textField = Field("text", &_textField);
    Ref<Button> _textFieldButton = Field("button", &_textFieldButton);
    std::shared_ptr<Users::IUserAccountService> _account;
    int _taps = 0;
};

}  // namespace Vandrel::Ui
