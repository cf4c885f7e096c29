#pragma once

#include "board/stars.h"
#include "engine/animator.h"
#include "engine/object.h"
#include "streams/subject.h"

namespace Vandrel::Board {

class ILevelTileStarsView {
public:
    virtual ~ILevelTileStarsView() = default;
    virtual void ShowStarsWith(int amount) = 0;
    virtual Observable<Unit> OnViewEnabled() = 0;
    virtual void SetEnabled(bool enabled) = 0;
};

// The stars below a level's number. What was won before is simply there; new ones come one by one.
class LevelTileStarsView final : public Component, public ILevelTileStarsView {
public:
    void Initialize(int levelNumber, std::shared_ptr<ILevelStarsService> stars);
    void ShowStarsWith(int amount) override;
    Observable<Unit> OnViewEnabled() override { return _enabled; }
    void SetEnabled(bool enabled) override { _container->SetActive(enabled); }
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
    LevelTileStarsPresenter(Ref<ILevelTileStarsView> view, int levelNumber, std::shared_ptr<ILevelStarsService> stars,
                            const Observable<MapRefreshedEvent>& onMapRefreshed);

private:
    void Refresh();
    Ref<ILevelTileStarsView> _view;
    int _levelNumber;
    std::shared_ptr<ILevelStarsService> _stars;
    Lifetime _life;
};

}  // namespace Vandrel::Board
