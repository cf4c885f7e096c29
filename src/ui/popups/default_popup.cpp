#include "popups/default_popup.h"

#include "engine/log.h"
#include "engine/resources.h"
#include "foundation/scene_extensions.h"
#include "shell/navigator.h"
#include "texts/translator.h"

namespace Vandrel::Ui {
namespace {

// An element without a text stays away.
void Write(const Ref<SceneObject>& element, const Ref<Text>& label, const std::string& key, const std::string& about = "") {
    element->SetActive(!key.empty());
    if (!key.empty()) label->SetValue(about.empty() ? Translation::Translate(key) : Translation::Translate(key, {about}));
}

std::string HostOf(const Message& message) {
    if (message.message == "TID_connection_problem") return "Plug";
    if (message.cheers) return "Cheer";
    const bool sad = message.title == "TID_error" || message.message == "logout_popup_guest" || message.message == "TID_journey_not_found";
    return sad ? "Sorry" : "Cat";
}

}  // namespace

void DefaultPopupView::WithParameters(const Message& message, std::function<void()> onClosed) {
    _message = message;
    _onClosed = std::move(onClosed);
}

void DefaultPopupView::DidLoad() {
    _answer = _message.backAnswers;
    _closing = false;
    Write(_title, _titleText, _message.title);
    Write(_messageText->Object(), _messageText, _message.message, _message.about);
    Write(_positiveButton->Object(), _positiveButtonText, _message.positiveLabel);
    Write(_neutralButton->Object(), _neutralButtonText, _message.neutralLabel);
    const std::string host = HostOf(_message);
    const bool cheers = host == "Cheer";  // in gold, and with room for its paws
    const std::string ribbon = cheers ? "gold" : "video";
    _host->Show(host);
    _animator->Object()->SetAnchoredPosition({0, cheers ? -316.0f : -110.0f});
    _title->Get<Image>()->SetPicture({"ui/ribbon-" + ribbon});
    _titleText->SetRing(Resources::PaletteColour(ribbon + ".edge"));
    SubscribeToNativeBack(Object(), [this] {
        if (!std::exchange(_closing, true)) DismissOverlay();
    });
}

void DefaultPopupView::DidAppear() {
    _positiveButton->Clicked().Subscribe(Appearance(), [this] { Close(true); });
    _neutralButton->Clicked().Subscribe(Appearance(), [this] { Close(false); });
}

// The first answer counts.
void DefaultPopupView::Close(bool accept) {
    if (std::exchange(_closing, true)) return;
    _answer = accept;
    _animator->SetTrigger("close");
    _animator->WaitPlayed("WQOPopupBaseOut").Subscribe(*this, [this] {
        const Ref<Shell::Navigator> navigator = Navigator();
        const bool goBack = _message.goBackWhenOutAnim;
        DismissOverlay();
        if (goBack && navigator) navigator->PopView();
    });
}

// Whatever the answer leads to, the next message gets its turn.
void DefaultPopupView::DidUnload() {
    try {
        if (const auto onClose = std::exchange(_message.onClose, {}); onClose && _answer) onClose(*_answer);
    } catch (...) {
        Log(Severity::Error, "the answer to a message: " + TextOf(std::current_exception()));
    }
    if (const auto onClosed = std::exchange(_onClosed, {})) onClosed();
}

}  // namespace Vandrel::Ui
