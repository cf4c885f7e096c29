#include "settings/debug_info.h"

#include "backend/settings.h"
#include "engine/application.h"
#include "users/user_account.h"

namespace Vandrel::Ui {

void DebugInfoView::OnCreated() {
    _textFieldButton->Clicked().Subscribe(*this, [this] {
        if (++_taps % 3 == 0) CopyUserIdToClipboard();
    });
}

void DebugInfoView::OnEnabled() {
    _account->GetUserIdAsync().Subscribe(*this, [this](const Users::UserId& user) {
        _textField->SetValue(user.Value + "-v" + Application::Version() + QlvSettings::GetEnvironment().substr(0, 1));
    });
}

void DebugInfoView::CopyUserIdToClipboard() const { Application::CopyToClipboard(_textField->Value()); }

}  // namespace Vandrel::Ui
