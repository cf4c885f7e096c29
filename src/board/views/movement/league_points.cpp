/*
 * Shows the trophy count on subscription, setting the text before the object appears, and takes
 * the object away once its animation has played or a press has ended it.
 */
#include "views/movement/league_points.h"

#include "engine/object.h"
#include "foundation/impatience.h"

namespace Vandrel::Board {

Observable<Unit> CollectLeaguePointsView::Play(int pendingTrophies) {
    return Observable<Unit>::Defer([self = Ref<CollectLeaguePointsView>(this), pendingTrophies] {
        self->_trophies->SetValue("x" + std::to_string(pendingTrophies));
        self->Object()->SetActive(true);
        return PlayedOrPressed(self->_animator, "OverheadIndicator").Do([self] { self->Object()->SetActive(false); });
    });
}

}  // namespace Vandrel::Board
