#include "views/hud/stars_bar.h"

#include "engine/object.h"
#include "logic/domain/grid_events.h"

namespace Vandrel::Hex {

void StarsProgressBarView::Show(int stars) {
    for (int i = 0; i < int(_stars.size()); ++i) {
        _stars[std::size_t(i)]->Show(i < stars ? "On" : "Off");
        if (i >= _shown && i < stars && Object()->ActiveInScene()) _animators.at(std::size_t(i))->SetTrigger("collect");
    }
    _shown = stars;
}

StarProgressBarPresenter::StarProgressBarPresenter(Ref<StarsProgressBarView> view, std::shared_ptr<LevelInPlay> level, MessageBroker eventBus) {
    eventBus.Receive<GridCreatedEvent>().Subscribe(_life, [=] { view->Show(level->Stars.Get()); });
    // Once it has flown there.
    eventBus.Receive<StarWonEvent>().SelectMany([] { return Timer(TimeSpan::FromSeconds(0.6)); }).Subscribe(_life, [=] {
        view->Show(level->Stars.Get());
    });
}

}  // namespace Vandrel::Hex
