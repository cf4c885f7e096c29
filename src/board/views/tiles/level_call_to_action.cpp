#include "views/tiles/level_call_to_action.h"

#include "localisation_audio_ui/translator.h"

namespace Vandrel::Board {

void LevelCallToActionView::OnEnabled() {
    for (const Ref<Button>& button : _buttons) {
        button->Clicked().Subscribe(_disposables, [this] {
            _onClick.OnNext();
            HideCallToAction();
        });
    }
}

void LevelCallToActionView::ShowCallToAction(int levelNumber) {
    Object()->SetActive(true);
    const std::string text = Translation::TranslatorProvider::GetTranslator()->TranslateByPosition(_textTid, {std::to_string(levelNumber)});
    for (const Ref<Text>& label : _labels) label->SetValue(text);
}

Observable<Unit> RescueCharacterPopupView::Show(Trivia::QuestionCategory category) {
    const std::size_t index = std::size_t(category) - 1;
    for (std::size_t i = 0; i < _characters.size(); ++i) _characters[i]->SetActive(i == index);
    const std::shared_ptr<Translation::Translator> translator = Translation::TranslatorProvider::GetTranslator();
    _rescueMessage->SetValue(translator->TranslateByPosition(_baseMessageTid, {translator->Translate(_charactersTids.at(index))}));
    Object()->SetActive(true);
    return _animator->WaitCurrent().Do([self = Ref<RescueCharacterPopupView>(this)] { self->Object()->SetActive(false); });
}

}  // namespace Vandrel::Board
