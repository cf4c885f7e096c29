#include "spare/hud.h"

#include "audio/clip_names.h"
#include "economy/amount_text.h"
#include "engine/object.h"
#include "foundation/numbers.h"

namespace Vandrel::Trivia {

void TimerView::UpdateTime(float seconds) {
    _label->SetValue(std::to_string(int(seconds)));
    if (_lowOnTime) _audioContext->PlaySfx(Audio::ClipNames::LOW_ON_TIME_TICK_SFX, 0.5f);
}

void TimerView::SetLowOnTime(bool low) {
    _lowOnTime = low;
    _animator->SetBool("lowOnTime", low);
}

void QuestionHeaderViewChallenge::Show(const QuestionQuery& query) { _headerAnimator->SetTrigger(Lowered(NameOf(query.Category))); }
void QuestionHeaderViewChallenge::SetCoinsLabel(std::int64_t coins) { _coinsLabel->SetValue(Economy::AmountText(coins)); }

void QuestionHeaders::ShowHeader(const QuestionQuery& query, bool isChallenge) {
    _isChallenge = isChallenge;
    _header->Object()->SetActive(!isChallenge);
    _headerChallenge->Object()->SetActive(isChallenge);
    if (isChallenge) _headerChallenge->Show(query);
    else _header->Show(query);
}
void QuestionHeaders::SetLowTimerAnimation(bool isActive) {
    if (_isChallenge) _headerChallenge->SetLowTimerAnimation(isActive);
    else _header->SetLowTimerAnimation(isActive);
}
void QuestionHeaders::SetCoinsLabel(std::int64_t coins) {
    _header->SetCoinsLabel(coins);
    _headerChallenge->SetCoinsLabel(coins);
}
void QuestionHeaders::SetTimer(int seconds, int of) {
    _header->SetTimer(seconds, of);
    _headerChallenge->SetTimer(seconds);
}

void CharacterHudView::UnlockCategory(QuestionCategory character) { _unlockedContainer->SetActive(character == ToQuestionCategory(_character)); }

void CharactersHudView::UnlockCharacter(QuestionCategory category) {
    for (const Ref<CharacterHudView>& character : _characters) character->UnlockCategory(category);
}
void CharactersHudView::Show() { Object()->SetActive(true); }
void CharactersHudView::Hide() { Object()->SetActive(false); }
void CharactersHudView::SetCountText(int current, int total) { _charactersCount->SetValue(std::to_string(current) + "/" + std::to_string(total)); }

}  // namespace Vandrel::Trivia
