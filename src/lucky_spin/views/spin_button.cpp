#include "views/spin_button.h"

#include "backend/game_settings.h"
#include "lucky_spin/switches.h"

namespace Vandrel::LuckySpin {

void LuckySpinButtonView::Provide(std::shared_ptr<IGameSettingsService> settings, std::shared_ptr<LuckySpinService> service,
                                  std::function<Observable<Unit>()> open) {
    _settings = std::move(settings);
    _service = std::move(service);
    _bay->Tapped()
        .Where([this] { return _isShown; })
        .SelectMany([open] { return open().OrLog(); })
        .Where([this] { return _isShown; })
        .Subscribe(*this, [this] { Refresh(); });
}

Observable<bool> LuckySpinButtonView::ShouldShow() {
    _isShown = _settings && Switches::LuckySpin(*_settings);
    if (_isShown) Refresh();
    return Observable<bool>::Return(_isShown);
}

void LuckySpinButtonView::Hide() {
    _isShown = false;
    _waiting.Clear();
}

void LuckySpinButtonView::Refresh() {
    _waiting.Clear();
    switch (_service->Next()) {
        case PaymentMethod::Free: return _bay->ShowFree();
        case PaymentMethod::Video: return _bay->ShowFree(true);
        case PaymentMethod::Coins:
            _bay->ShowWaiting(TimeSpan::FromSeconds(_service->SecondsToNextVideo())).Subscribe(_waiting, [this] { Refresh(); });
    }
}

}  // namespace Vandrel::LuckySpin
