#pragma once

#include "roulettes/flow/result_flow.h"

namespace Vandrel::Modes::Roulettes {

// The built-in wheel.
class ILegacyWheelView {
public:
    virtual ~ILegacyWheelView() = default;
    virtual void Init(const Subject<RouletteEvent>& events, const std::shared_ptr<IRouletteVibratorHandler>& vibratorHandler,
                      const std::shared_ptr<IRouletteAudioHandler>& audioHandler, const RouletteServices& services) = 0;
    virtual void Hide() = 0;
    virtual Observable<Unit> SpinUntil(RouletteSlot slot, bool clockwise) = 0;  // one item when it stands there
    virtual void HideChangeRouletteButton() = 0;
    virtual void SubscribeSpinButton() = 0;  // for one press
};

class LegacyRoulettePresenter {
public:
    LegacyRoulettePresenter(Ref<ILegacyWheelView> view, Ref<IRouletteFeedback> feedback, Subject<RouletteEvent> events,
                            std::shared_ptr<IRouletteVibratorHandler> vibratorHandler, std::shared_ptr<IRouletteAudioHandler> audioHandler,
                            const RouletteServices& services);

    void OnSpinButtonPressed();
    void OnRouletteTick();
    void PlayCategorySlotSfx();

private:
    Ref<ILegacyWheelView> _view;
    std::shared_ptr<IRouletteVibratorHandler> _vibratorHandler;
    std::shared_ptr<IRouletteAudioHandler> _audioHandler;
    ResultFlow _result;
    bool _canSpin = true;
    Lifetime _life;
};

}  // namespace Vandrel::Modes::Roulettes
