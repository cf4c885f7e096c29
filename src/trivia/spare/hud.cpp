#include "spare/hud.h"

#include "audio/clip_names.h"
#include "engine/object.h"

namespace Vandrel::Trivia {

void TimerView::UpdateTime(float seconds) {
    _label->SetValue(std::to_string(int(seconds)));
    if (_lowOnTime) _audioContext->PlaySfx(Audio::ClipNames::LOW_ON_TIME_TICK_SFX, 0.5f);
}

void TimerView::SetLowOnTime(bool low) {
    _lowOnTime = low;
    _animator->SetBool("lowOnTime", low);
}

void CharacterHudView::UnlockCategory(QuestionCategory character) { _unlockedContainer->SetActive(character == ToQuestionCategory(_character)); }

void CharactersHudView::UnlockCharacter(QuestionCategory category) {
    for (const Ref<CharacterHudView>& character : _characters) character->UnlockCategory(category);
}
void CharactersHudView::Show() { Object()->SetActive(true); }
void CharactersHudView::Hide() { Object()->SetActive(false); }
void CharactersHudView::SetCountText(int current, int total) { _charactersCount->SetValue(std::to_string(current) + "/" + std::to_string(total)); }

}  // namespace Vandrel::Trivia
