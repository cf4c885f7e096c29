#pragma once

#include "engine/animator.h"
#include "engine/controls.h"
#include "engine/graphics.h"
#include "localisation_audio_ui/localized_text.h"
#include "streams/subject.h"
#include "views/tiles/trivia_board_view.h"

namespace Vandrel::Board {

// A board is finished: everybody celebrates, and sails to the one that comes next.
class BoardFinishView final : public Component {
public:
    // For the board that the player stands on now; done when the player goes on.
    Observable<Unit> Show(const BoardDefinition& next, int firstLevel, int lastLevel);

private:
    void Leave();

    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"Show", "Hide"}};
    Ref<Button> _continueButton = Field("continue", &_continueButton);
    Ref<SceneObject> _imageContainer = Field("image", &_imageContainer);
    Ref<Text> _titleText = Field("name", &_titleText);
    Ref<Translation::ParameterizedLocalizedTextMeshPro> _levelsText = Field("levels", &_levelsText);
    std::shared_ptr<BoardViewDecorationCollection> _decorations = Field("decorations", &_decorations);
    Subject<Unit> _closed;
    Disposer _shown;
};

}  // namespace Vandrel::Board
