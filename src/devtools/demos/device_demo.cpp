#include "demos/device_demo.h"

namespace Vandrel::Devtools {

void DeviceDemo::Load(Question permission, Question pushToken, Question tracking) {
    Ask(_permission, std::move(permission));
    Ask(_pushToken, std::move(pushToken));
    Ask(_tracking, std::move(tracking));
}

void DeviceDemo::Ask(const Ref<Button>& button, Question question) {
    button->Clicked().Subscribe(*this, [this, question] {
        _answer->SetValue("...");
        question.Catch([](const std::exception& error) { return Question::Return(error.what()); })
            .Subscribe(*this, [this](const std::string& answer) { _answer->SetValue(answer); });
    });
}

}  // namespace Vandrel::Devtools
