#include "level_popups/level_end.h"

#include "engine/object.h"
#include "foundation/impatience.h"
#include "localisation_audio_ui/audio_context.h"
#include "localisation_audio_ui/translator.h"

namespace Vandrel::Ui {

Observable<bool> ShowLevelEndPopUp::Execute(int levelNumber, bool questionResult) {
    return Observable<bool>::Defer([=, view = _view, track = _trackNavigation, lives = _hasInfiniteLives] {
        const Ref<ILevelEndPopUpView> popup = view(questionResult);
        if (!questionResult) track(levelNumber);
        return popup->Show(levelNumber, lives->Execute()).Select([] { return true; }).Finally([popup] {
            if (popup) popup->Hide();  // also when the board goes before it
        });
    });
}

Observable<Unit> LevelCompletedPopUpView::Show(int levelNumber, bool) {
    Object()->SetAsLastSibling();
    Object()->SetActive(true);
    _levelNumber->SetValue(Translation::TranslatorProvider::GetTranslator()->TranslateByPosition("TID_level_won", {std::to_string(levelNumber)}));
    return PlayedOrPressed(_animator, "Show");
}
void LevelCompletedPopUpView::Hide() {
    _animator->SetTrigger("hide");
    _animator->WaitPlayed("Hide").Subscribe(
        *this, [] {}, [] {}, [this] { Object()->SetActive(false); });
}

// The music steps back while the banner is there, whatever the way it goes.
Observable<Unit> LevelNotCompletedPopUpView::Show(int, bool) {
    Object()->SetAsLastSibling();
    Object()->SetActive(true);
    const std::shared_ptr<Audio::IAudioContext> audio = ServiceProvider::AudioContext();
    const float volume = audio->MusicVolume();
    audio->SetMusicVolume(std::min(volume, 0.4f));
    _animator->SetTrigger("start");
    return PlayedOrPressed(_animator, "LoseShown").Finally([audio, volume] { audio->SetMusicVolume(volume); });
}

Observable<bool> LastLevelPopUpView::ShowAndWaitForUserToAcknowledge() {
    Object()->SetAsLastSibling();
    Object()->SetActive(true);
    return _acknowledgeButton->Clicked()
        .Select([] { return true; })
        .Merge(_closeButton->Clicked().Select([] { return false; }))
        .TakeOne()
        .Do([self = Ref<LastLevelPopUpView>(this)] {
            if (self) self->Object()->SetActive(false);
        });
}

}  // namespace Vandrel::Ui
