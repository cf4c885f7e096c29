#include "roulettes/views/legacy_wheel_view.h"

namespace Vandrel::Modes::Roulettes {

using Ui::Roulette::SpinDirection;
using Ui::Roulette::WheelAngles;

namespace {

constexpr double SpinningDuration = 2, FinalDelay = 0.1;

}  // namespace

void LegacyWheelView::Init(const Subject<RouletteEvent>& events, const std::shared_ptr<IRouletteVibratorHandler>& vibratorHandler,
                           const std::shared_ptr<IRouletteAudioHandler>& audioHandler, const RouletteServices& services) {
    Hide();
    _presenter = std::make_shared<LegacyRoulettePresenter>(Ref<LegacyWheelView>(this), _feedback, events, vibratorHandler, audioHandler, services);
    _wheel->Ticks().Subscribe(_showing, [this](bool left) {
        _rouletteTicker->Tick(left);
        _presenter->OnRouletteTick();
    });
    Object()->SetActive(true);
    SubscribeSpinButton();
}

void LegacyWheelView::Hide() {
    _showing.Clear();
    _armed.Clear();
    _presenter = nullptr;
    Object()->SetActive(false);
}

void LegacyWheelView::SubscribeSpinButton() {
    _armed.Clear();
    _animator->SetSpeed(1);
    _spinButton->Object()->SetActive(true);
    _wheel->SetRotable([button = _spinButton] { return button && button->Object()->ActiveSelf(); });
    Merge(_spinButton->Clicked(), _wheel->OnSwipe().AsUnit()).TakeOne().Subscribe(_armed, [this] {
        _spinButton->Object()->SetActive(false);
        _exitButton->SetActive(false);
        _presenter->OnSpinButtonPressed();
    });
}

Observable<Unit> LegacyWheelView::SpinUntil(RouletteSlot slot, bool clockwise) {
    const int slots = _wheel->Slots();
    const float landing = WheelAngles::Landing(int(slot), slots, clockwise ? SpinDirection::Clockwise : SpinDirection::Anticlockwise);
    _animator->SetTrigger("spinAnimation");
    return _wheel->TurnTo(landing, TimeSpan::FromSeconds(SpinningDuration))
        .Do([animator = _animator](float done) { animator->SetSpeed(1 - done); })
        .TakeLast()
        .SelectMany([this, slot] {
            PlaySlotAnimation(slot);
            return slot == RouletteSlot::Crown ? Observable<Unit>::Return({}) : Timer(TimeSpan::FromSeconds(FinalDelay));
        })
        .BoundTo(*this);
}

void LegacyWheelView::PlaySlotAnimation(RouletteSlot slot) {
    if (_presenter) _presenter->PlayCategorySlotSfx();
    _slotIcons.at(std::size_t(slot))->PlayWithSubscription();
}

}  // namespace Vandrel::Modes::Roulettes
