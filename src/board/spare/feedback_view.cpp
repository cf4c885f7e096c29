#include "spare/feedback_view.h"

#include "foundation/animator_extensions.h"
#include "texts/translator.h"

namespace Vandrel::Board {
namespace {

const char* GetCharacterTID(Trivia::QuestionCategory category) {
    using enum Trivia::QuestionCategory;
    switch (category) {
        case Entertainment: return "TID_character_name_01";
        case Art: return "TID_character_name_02";
        case Science: return "TID_character_name_03";
        case Geography: return "TID_character_name_04";
        case History: return "TID_character_name_05";
        case Sport: return "TID_character_name_06";
        default: throw std::out_of_range("category");
    }
}

}  // namespace

void FeedbackView::Initialize(const std::shared_ptr<Audio::IAudioContext>& audio, bool useRandomBoards, const std::string& boardId) {
    _diceResultFeedbackView->Initialize(audio);
    _boardNumber->Show(useRandomBoards, boardId);
}

Observable<Unit> FeedbackView::Play(const char* trigger, const char* state, std::function<void(FeedbackView&)> fill) {
    return Observable<Unit>::Defer([self = Ref<FeedbackView>(this), trigger, state, fill = std::move(fill)] {
        if (fill) fill(*self);
        return SetTriggerAndAwaitCompletion(self->_animator, trigger, state);
    });
}

Observable<Unit> FeedbackView::ShowUnlockCharacterFeedback(Trivia::QuestionCategory category) {
    return Play("unlockCharacter", "FeedbackViewUnlockCharacter", [category](FeedbackView& self) { self.UpdateCharacter(category); });
}

Observable<Unit> FeedbackView::ShowUnlockedCharacterFeedback(Trivia::QuestionCategory category) {
    return Play("unlockedCharacter", "FeedbackViewUnlockedCharacter", [category](FeedbackView& self) { self.UpdateCharacter(category); });
}

Observable<Unit> FeedbackView::ShowFirstSpinForestFeedback(int maximumMushrooms) {
    return Play("firstSpinForest", "FeedbackViewFirstSpinForest",
                [maximumMushrooms](FeedbackView& self) { self._firstSpinForestTitleLabel->RefreshByPosition({std::to_string(maximumMushrooms)}); });
}

void FeedbackView::UpdateCharacter(Trivia::QuestionCategory category) {
    const std::string name = Translation::Translate(GetCharacterTID(category));
    const std::size_t at = std::size_t(category) - 1;
    for (const Ref<Label>& title : {_unlockCharacterTitleLabel, _unlockedCharacterTitleLabel}) {
        title->RefreshByPosition({name});
        title->TextComponent()->SetTint(_characterColors.at(at));
    }
    for (const auto* characters : {&_lockedCharacters, &_unlockedCharacters}) {
        for (std::size_t i = 0; i < characters->size(); ++i) (*characters)[i]->SetActive(i == at);
    }
}

}  // namespace Vandrel::Board
