#pragma once

#include "board/stars.h"
#include "engine/animator.h"
#include "engine/object.h"
#include "streams/subject.h"

namespace Vandrel::Board {

// The stars below a level's number. What was won before is simply there; new ones come one by one.
class LevelTileStarsView final : public Component {
public:
    void Initialize(int levelNumber, std::shared_ptr<ILevelStarsService> stars);
    void ShowStarsWith(int amount);
    Observable<Unit> OnViewEnabled() { return _enabled; }
    void SetEnabled(bool enabled) { _container->SetActive(enabled); }
    void OnEnabled() override { _enabled.OnNext(); }

private:
    std::vector<Ref<Animator>> _starsAnimators = Field("stars", &_starsAnimators);
    Ref<SceneObject> _container = Field("container", &_container);
    float _delayBetweenStars = Field("delayBetweenStars", &_delayBetweenStars, 0.25f);
    int _shown = 0;
    bool _isFirstDisplay = true;
    Subject<Unit> _enabled;
    Disposer _coming;
};

class LevelTileStarsPresenter {
public:
    LevelTileStarsPresenter(Ref<LevelTileStarsView> view, int levelNumber, std::shared_ptr<ILevelStarsService> stars,
                            const Observable<MapRefreshedEvent>& onMapRefreshed);

private:
    void Refresh();
    Ref<LevelTileStarsView> _view;
    int _levelNumber;
    std::shared_ptr<ILevelStarsService> _stars;
    Lifetime _life;
};

}  // namespace Vandrel::Board
