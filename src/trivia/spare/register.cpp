#include "spare/register.h"

#include "engine/scene.h"
#include "spare/hud.h"

namespace Vandrel::Trivia {

void RegisterSpare() {
    Classes::Component<CharacterHudView>("CharacterHudView");
    Classes::Component<CharactersHudView>("CharactersHudView");
    Classes::Component<QuestionHeaders>("QuestionHeaders");
    Classes::Component<QuestionHeaderViewChallenge>("QuestionHeaderViewChallenge");
    Classes::Component<TimerView>("TimerView");
}

}  // namespace Vandrel::Trivia
