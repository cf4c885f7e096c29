#include "roulettes/flow/legacy_roulette_presenter.h"

#include "roulettes/flow/module_config.h"
#include "roulettes/views/legacy_wheel_view.h"

namespace Vandrel::Modes::Roulettes {
namespace {

constexpr double IconsAnimationTime = 0.3;

}  // namespace

LegacyRoulettePresenter::LegacyRoulettePresenter(Ref<LegacyWheelView> view, Ref<IRouletteFeedback> feedback, Subject<RouletteEvent> events,
                                                 std::shared_ptr<IRouletteVibratorHandler> vibratorHandler,
                                                 std::shared_ptr<IRouletteAudioHandler> audioHandler, const RouletteServices& services)
    : _view(view), _vibratorHandler(std::move(vibratorHandler)), _audioHandler(std::move(audioHandler)),
      _result(feedback, std::move(events), services) {}

void LegacyRoulettePresenter::OnSpinButtonPressed() {
    if (!std::exchange(_canSpin, false)) return;
    _view->HideChangeRouletteButton();
    _audioHandler->PlaySfx(RouletteModuleConfig::BUTTON_PRESSED_SOUND_ID, 1, 1);
    const RouletteSlot slot = _result.Draw();
    _view->SpinUntil(slot, true)
        .SelectMany([] { return Timer(TimeSpan::FromSeconds(IconsAnimationTime)); })
        .SelectMany([this, slot] { return _result.Execute(slot); })
        .Subscribe(_life, [this](bool again) {
            _canSpin = true;
            if (again) _view->SubscribeSpinButton();
        });
}

void LegacyRoulettePresenter::OnRouletteTick() {
    _vibratorHandler->VibrateTick();
    _audioHandler->PlaySfx(RouletteModuleConfig::TICK_SOUND, 1, 1);
}

void LegacyRoulettePresenter::PlayCategorySlotSfx() { _audioHandler->PlaySfx(RouletteModuleConfig::FINISH_SPIN_SOUND_ID, 1, 1); }

}  // namespace Vandrel::Modes::Roulettes
