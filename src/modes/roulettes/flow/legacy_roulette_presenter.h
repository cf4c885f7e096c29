#pragma once

#include "roulettes/flow/result_flow.h"

namespace Vandrel::Modes::Roulettes {

class LegacyWheelView;

class LegacyRoulettePresenter {
public:
    LegacyRoulettePresenter(Ref<LegacyWheelView> view, Ref<IRouletteFeedback> feedback, Subject<RouletteEvent> events,
                            std::shared_ptr<IRouletteVibratorHandler> vibratorHandler, std::shared_ptr<IRouletteAudioHandler> audioHandler,
                            const RouletteServices& services);

    void OnSpinButtonPressed();
    void OnRouletteTick();
    void PlayCategorySlotSfx();

private:
    Ref<LegacyWheelView> _view;
    std::shared_ptr<IRouletteVibratorHandler> _vibratorHandler;
    std::shared_ptr<IRouletteAudioHandler> _audioHandler;
    ResultFlow _result;
    bool _canSpin = true;
    Lifetime _life;
};

}  // namespace Vandrel::Modes::Roulettes
