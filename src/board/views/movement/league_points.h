#pragma once

#include "engine/animator.h"
#include "engine/graphics.h"

namespace Vandrel::Board {

// The trophies that a league pays: "x3" beside one, over the pawn's head.
class CollectLeaguePointsView final : public Component {
public:
    Observable<Unit> Play(int pendingTrophies);

private:
    Ref<Animator> _animator = Field("animator", &_animator);
    Ref<Text> _trophies = Field("trophies", &_trophies);
    AwaitedStates _awaited{this, &_animator, {"OverheadIndicator"}};
};

}  // namespace Vandrel::Board
