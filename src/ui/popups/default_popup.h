#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/variants.h"
#include "shell/view.h"
#include "ui/default_popup.h"

namespace Vandrel::Ui {

// The one message popup. Its template holds no text: title, message and up to two buttons come with each message.
class DefaultPopupView final : public Shell::UnityView {
public:
    void WithParameters(const Message& message, std::function<void()> onClosed);
    void Close(bool accept);

protected:
    void DidLoad() override;
    void DidAppear() override;
    void DidUnload() override;

private:
    Ref<Button> _positiveButton = Field("positiveButton", &_positiveButton);
    Ref<Button> _neutralButton = Field("neutralButton", &_neutralButton);
    Ref<Text> _positiveButtonText = Field("positiveButtonText", &_positiveButtonText);
    Ref<Text> _neutralButtonText = Field("neutralButtonText", &_neutralButtonText);
    Ref<SceneObject> _title = Field("title", &_title);
    Ref<Text> _titleText = Field("titleText", &_titleText);
    Ref<Text> _messageText = Field("messageText", &_messageText);
    Ref<Variants> _host = Field("host", &_host);  // who brings the news
    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"WQOPopupBaseOut"}};

    Message _message;
    std::function<void()> _onClosed;
    Maybe<bool> _answer;
    bool _closing = false;
};

}  // namespace Vandrel::Ui
