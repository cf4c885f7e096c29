#include "spare/dice_result.h"

#include "audio/audio.h"
#include "audio/clip_names.h"
#include "engine/object.h"

namespace Vandrel::Board {

Observable<Unit> DiceResultFeedbackView::ShowRollNumberFeedback(int number, bool hasDoubleDice, DiceValues slotValues) {
    return Observable<Unit>::Defer([self = Ref<DiceResultFeedbackView>(this), number, hasDoubleDice, slotValues] {
        if (self->_audio) self->_audio->PlaySfx(Audio::ClipNames::DICE_RESULT_SFX);
        const Ref<SceneObject> banner = self->_animator->Object();
        banner->SetActive(true);
        self->_resultLabel->RefreshByPositionWithKey(number == 1 ? "TID_square_advance" : "TID_square_advance_plural", {std::to_string(number)});
        self->_diceResult->SetPicture(self->_faces.at(std::size_t(slotValues.x - 1)));
        self->_diceResultSecond->SetPicture(self->_faces.at(std::size_t(slotValues.y - 1)));
        self->_diceResultSecond->Object()->SetActive(hasDoubleDice);
        return self->_animator->WaitPlayed("In").Do([banner] { banner->SetActive(false); });
    });
}

}  // namespace Vandrel::Board
