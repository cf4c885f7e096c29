#include "views/spin_button.h"

#include "backend/feature.h"

namespace Vandrel::LuckySpin {

void LuckySpinButtonView::Provide(std::shared_ptr<IFeature> feature, std::shared_ptr<LuckySpinService> service,
                                  std::function<Observable<Unit>()> open) {
    _feature = std::move(feature);
    _service = std::move(service);
    _bay->Tapped()
        .Where([this] { return _isShown; })
        .SelectMany([open] { return open().OrLog(); })
        .Where([this] { return _isShown; })
        .Subscribe(*this, [this] { Refresh(); });
}

Observable<bool> LuckySpinButtonView::ShouldShow() {
    _isShown = _feature && _feature->IsLuckySpinEnabled();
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
