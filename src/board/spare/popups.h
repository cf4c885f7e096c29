#pragma once

#include "engine/animator.h"
#include "engine/graphics.h"
#include "trivia/question.h"
#include "views/screen/level_transition.h"

namespace Vandrel::Board {

// Names an animal that was rescued; leaves by itself.
class RescueCharacterPopupView final : public Component {
public:
    Observable<Unit> Show(Trivia::QuestionCategory category);

private:
    Ref<Animator> _animator = Field("animator", &_animator);
    std::vector<Ref<SceneObject>> _characters = Field("characters", &_characters);  // one a category, from the first on
    std::vector<std::string> _charactersTids = Field("charactersTids", &_charactersTids);
    std::string _baseMessageTid = Field("baseMessageTid", &_baseMessageTid);
    Ref<Text> _rescueMessage = Field("rescueMessage", &_rescueMessage);
};

// The curtain between levels with another look: its template's.
class LeavesLoaderView final : public LoaderView {};

}  // namespace Vandrel::Board
