#include "views/tiles/level_stars.h"

#include "streams/broker.h"
#include "streams/time.h"

namespace Vandrel::Board {

void LevelTileStarsView::Initialize(int levelNumber, std::shared_ptr<ILevelStarsService> stars) {
    Keep(std::make_shared<LevelTileStarsPresenter>(Ref<LevelTileStarsView>(this), levelNumber, std::move(stars),
                                                   MessageBroker::Default().Receive<MapRefreshedEvent>()));
}

void LevelTileStarsView::ShowStarsWith(int amount) {
    const bool atOnce = _isFirstDisplay || amount == _shown;
    _isFirstDisplay = false;
    _shown = amount;
    _coming.Clear();
    if (!_container->ActiveInScene()) return;
    for (const Ref<Animator>& star : _starsAnimators) star->SetTrigger("hide");
    for (int i = 0; i < std::min(amount, int(_starsAnimators.size())); ++i) {
        const auto show = [star = _starsAnimators[i], atOnce] {
            star->ResetTrigger("hide");
            star->SetTrigger(atOnce ? "showFixed" : "showAnimation");
        };
        if (atOnce || i == 0) show();
        else Timer(TimeSpan::FromSeconds(_delayBetweenStars * float(i))).Subscribe(_coming, show);
    }
}

LevelTileStarsPresenter::LevelTileStarsPresenter(Ref<LevelTileStarsView> view, int levelNumber, std::shared_ptr<ILevelStarsService> stars,
                                                 const Observable<MapRefreshedEvent>& onMapRefreshed)
    : _view(view), _levelNumber(levelNumber), _stars(std::move(stars)) {
    _view->OnViewEnabled().Subscribe(_life, [this] { Refresh(); });
    onMapRefreshed.Subscribe(_life, [this] { Refresh(); });
    Refresh();
}

void LevelTileStarsPresenter::Refresh() {
    _stars->GetStarsFor(_levelNumber).Subscribe(_life, [this](int amount) {
        _view->SetEnabled(amount > 0);
        _view->ShowStarsWith(amount);
    });
}

}  // namespace Vandrel::Board
