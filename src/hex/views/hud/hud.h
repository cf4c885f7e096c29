#pragma once

#include "board/config.h"
#include "engine/button.h"
#include "logic/features/attempts.h"
#include "logic/features/chained_target.h"
#include "streams/broker.h"
#include "views/hud/tasks.h"

namespace Vandrel::Store {
class INotEnoughCoins;
}

namespace Vandrel::Hex {

// The tries that are left: a clover with their number.
class HexAttemptsWidgetView final : public Component {
public:
    void ShowAttemptsBy(int attempts) { _attemptsLeftText->SetValue(std::to_string(attempts)); }
    void LoseAttempt(int attemptsLeft);

private:
    Ref<Animator> _attemptAnimator = Field("attemptAnimator", &_attemptAnimator);
    AwaitedStates _awaited{this, &_attemptAnimator, {"NextOne"}};
    Ref<Text> _attemptsLeftText = Field("attemptsLeftText", &_attemptsLeftText);
};

// What stands above the map. Chained levels have tasks and tries in place of stars and rules.
class UnityHexHudView final : public Component {
public:
    void Initialize(bool showStars, bool showObjectives, bool showAttempts);
    void ShowCoins(bool shown, bool hasShop) {
        _coins->SetActive(shown);
        _plus->Object()->SetActive(hasShop);
    }
    Observable<Unit> CoinsClicked() const { return Merge(_counter->Clicked(), _plus->Clicked()); }
    const Ref<UnityHexHudTargetView>& Objectives() const { return _objectives; }
    const Ref<HexAttemptsWidgetView>& Attempts() const { return _attempts; }

private:
    Ref<SceneObject> _stars = Field("stars", &_stars);
    Ref<UnityHexHudTargetView> _objectives = Field("objectives", &_objectives);
    Ref<HexAttemptsWidgetView> _attempts = Field("attempts", &_attempts);
    Ref<SceneObject> _rules = Field("rules", &_rules);
    Ref<SceneObject> _coins = Field("coins", &_coins);
    Ref<Button> _counter = Field("counter", &_counter);     // of coins
    Ref<Button> _plus = Field("plus", &_plus);              // on it
    Ref<SceneObject> _helper = Field("helper", &_helper);   // mends tiles, which don't close while there are tries
    float _coinsAlone = Field("coinsAlone", &_coinsAlone);  // where they stand without stars
};

class HexHudViewPresenter {
public:
    HexHudViewPresenter(Ref<UnityHexHudView> view, MessageBroker eventBus, std::shared_ptr<HexChainedTarget> tasks,
                        std::shared_ptr<HexGameConfig> config, std::shared_ptr<HexAttempts> attempts, std::shared_ptr<Board::IGameConfig> shops,
                        std::shared_ptr<Store::INotEnoughCoins> notEnoughCoins);

private:
    Lifetime _life;
};

}  // namespace Vandrel::Hex
