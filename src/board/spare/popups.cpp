#include "spare/popups.h"

#include "engine/object.h"
#include "texts/translator.h"

namespace Vandrel::Board {

Observable<Unit> RescueCharacterPopupView::Show(Trivia::QuestionCategory category) {
    const std::size_t index = std::size_t(category) - 1;
    for (std::size_t i = 0; i < _characters.size(); ++i) _characters[i]->SetActive(i == index);
    _rescueMessage->SetValue(Translation::Translate(_baseMessageTid, {Translation::Translate(_charactersTids.at(index))}));
    Object()->SetActive(true);
    return _animator->WaitCurrent().Do([self = Ref<RescueCharacterPopupView>(this)] { self->Object()->SetActive(false); });
}

}  // namespace Vandrel::Board
