#pragma once

#include "engine/animator.h"
#include "engine/graphics.h"
#include "texts/localized_text.h"

namespace Vandrel::Audio {
class IAudioContext;
}

namespace Vandrel::Board {

struct DiceValues {
    int x = 1, y = 1;
};

// Tells how many squares the pawn advances.
class DiceResultFeedbackView final : public Component {
public:
    void Initialize(std::shared_ptr<Audio::IAudioContext> audio) { _audio = std::move(audio); }
    Observable<Unit> ShowRollNumberFeedback(int number, bool hasDoubleDice, DiceValues slotValues);

private:
    Ref<Animator> _animator = Field("animator", &_animator);
    Ref<Translation::ParameterizedLocalizedTextMeshPro> _resultLabel = Field("resultLabel", &_resultLabel);
    Ref<Image> _diceResult = Field("diceResult", &_diceResult);
    Ref<Image> _diceResultSecond = Field("diceResultSecond", &_diceResultSecond);
    std::vector<Sprite> _faces = Field("faces", &_faces);
    AwaitedStates _awaited{this, &_animator, {"In"}};
    std::shared_ptr<Audio::IAudioContext> _audio;
};

}  // namespace Vandrel::Board
