#include "spare/strikes.h"

#include "audio/audio.h"
#include "audio/clip_names.h"
#include "engine/button.h"
#include "engine/object.h"
#include "texts/translator.h"

namespace Vandrel::Ui {

void StrikeView::PlayOff() {
    _animator->Play("ItemStrikeOffOpen");
    Timer(TimeSpan::FromSeconds(0.5)).Subscribe(*this, [] { Audio::PlaySfx(Audio::ClipNames::STRIKE_OFF); });
}

void StrikesContainerView::ResetStrikes(int strikesRemaining) {
    const int all = int(_strikes.size());
    if (all == 1) return _strikes[0]->SetState(strikesRemaining > 1);
    for (int i = 0; i < all; ++i) _strikes[std::size_t(i)]->SetState(strikesRemaining >= all - i);
}

void StrikesContainerView::PlayLastStrike(int strikes) {
    const int last = int(_strikes.size()) - 1 - strikes;
    if (strikes < 0 || last < 0) return;
    for (int i = 0; i < last; ++i) _strikes[std::size_t(i)]->SetState(false);
    _strikes[std::size_t(last)]->PlayStrikeStamp();
}

void LocalizedLogoView::OnCreated() {
    const std::string language = Translation::TranslatorProvider::GetCurrentLanguage();
    const Sprite& logo = language == "es" ? _esLogo : language == "pt" ? _ptLogo : language == "ca" ? _caLogo : _enLogo;
    _logo->SetPicture(logo ? logo : _enLogo);
}

void ButtonClickThreshold::OnEnabled() {
    const Ref<Button> button = Object()->Get<Button>();
    button->Clicked().Subscribe(_disposable, [this, button] {
        button->SetEnabled(false);
        Timer(TimeSpan::FromSeconds(SecondsThreshold)).Subscribe(_disposable, [button] { button->SetEnabled(true); });
    });
}
void ButtonClickThreshold::OnDisabled() {
    _disposable.Clear();
    if (const Ref<Button> button = Object()->Get<Button>()) button->SetEnabled(true);
}

void ListTrinketHolder::ShowCurrent(int trinkets) {
    for (int i = 0; i < int(trinketAnimators.size()); ++i) trinketAnimators[std::size_t(i)]->Play(i < trinkets ? "On" : "Off");
}

}  // namespace Vandrel::Ui
