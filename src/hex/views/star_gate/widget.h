#pragma once

#include "board/level_tile.h"
#include "engine/animator.h"
#include "engine/button.h"
#include "engine/field.h"
#include "engine/graphics.h"
#include "engine/object.h"
#include "logic/features/star_gates.h"
#include "streams/broker.h"
#include "streams/subject.h"

namespace Vandrel::Hex {

// A gate that asks for stars, and how many there are.
class UnityPaywallWidget final : public Component {
public:
    void Show(int stars, int required);  // new ones are counted, if the player looks on
    Observable<Unit> Clicked() const { return _button->Clicked(); }
    Observable<Unit> Unlock();  // it swings open, and is gone

private:
    void Write(float stars);

    Ref<Text> _starsAmountText = Field("starsAmountText", &_starsAmountText);
    Ref<Image> _starsSlider = Field("starsSlider", &_starsSlider);
    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"PaywallOut"}};
    Ref<Button> _button = Field("button", &_button);
    int _stars = -1, _required = 1;
    Disposer _counting;
};

// The place for it on the tile of each level. Few have one: it is made when it is needed.
class UnityPaywallWidgetWrapper final : public Component, public Board::ILevelTileWidget {
public:
    void Initialize(int levelNumber) override;
    void OnEnabled() override { _onEnabled.OnNext(); }
    int LevelNumber() const { return _levelNumber; }
    Observable<Unit> OnViewEnabled() const { return _onEnabled.AsObservable(); }
    Observable<Unit> OnViewClicked() const { return _onClicked.AsObservable(); }
    void Show(const Paywall& paywall);
    void Hide();
    Observable<Unit> UnlockPaywall();

private:
    TemplateRef _paywallWidget = Field("paywallWidget", &_paywallWidget);
    Ref<UnityPaywallWidget> _widget;
    int _levelNumber = 0;
    Subject<Unit> _onEnabled, _onClicked;
};

// Shows the gate of a level while it is shut, and lets it open when the board says so.
class PaywallWidgetPresenter {
public:
    PaywallWidgetPresenter(Ref<UnityPaywallWidgetWrapper> view, std::shared_ptr<PaywallService> paywalls, MessageBroker eventBus,
                           std::shared_ptr<HexMetrics> metrics);

private:
    void Present();

    Ref<UnityPaywallWidgetWrapper> _view;
    std::shared_ptr<PaywallService> _paywalls;
    Subscription _presented;  // the latest look
    Lifetime _life;
};

}  // namespace Vandrel::Hex
