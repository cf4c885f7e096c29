#include "views/star_gate/widget.h"

#include "engine/scene.h"
#include "foundation/easings.h"
#include "foundation/tween.h"

namespace Vandrel::Hex {
namespace {
constexpr float CountingTime = 0.5f;
}

void UnityPaywallWidget::Show(int stars, int required) {
    const int before = std::exchange(_stars, stars);
    _required = required;
    _counting.Clear();
    if (before < 0 || before >= stars || !Object()->ActiveInScene()) return Write(float(stars));
    _animator->SetTrigger("count");
    RxTween::Make(float(before), float(stars), CountingTime, Easings::QuadInOut).Subscribe(_counting, [this](float shown) { Write(shown); });
}

void UnityPaywallWidget::Write(float stars) {
    _starsAmountText->SetValue(std::to_string(int(stars)) + "/" + std::to_string(_required));
    _starsSlider->SetFill(stars / float(_required));
}

Observable<Unit> UnityPaywallWidget::Unlock() {
    _button->SetEnabled(false);
    _animator->SetTrigger("PaywallOut");
    return _animator->WaitPlayed("PaywallOut");
}

void UnityPaywallWidgetWrapper::Initialize(int levelNumber) {
    _levelNumber = levelNumber;
    _onEnabled.OnNext();
}

void UnityPaywallWidgetWrapper::Show(const Paywall& paywall) {
    if (!_widget) {
        _widget = InstantiateAs<UnityPaywallWidget>(_paywallWidget.path, Object());
        _widget->Clicked().Subscribe(*this, [this] { _onClicked.OnNext(); });
    }
    _widget->Show(paywall.CurrentStars, paywall.RequiredStars);
}

void UnityPaywallWidgetWrapper::Hide() {
    if (_widget) _widget->Object()->Destroy();
    _widget = {};
}

Observable<Unit> UnityPaywallWidgetWrapper::UnlockPaywall() { return _widget ? _widget->Unlock() : Observable<Unit>::Return(Unit()); }

PaywallWidgetPresenter::PaywallWidgetPresenter(Ref<UnityPaywallWidgetWrapper> view, std::shared_ptr<PaywallService> paywalls, MessageBroker eventBus,
                                               std::shared_ptr<HexMetrics> metrics)
    : _view(std::move(view)), _paywalls(std::move(paywalls)) {
    _view->OnViewEnabled().Subscribe(_life, [this] { Present(); });
    eventBus.Receive<Board::MapRefreshedEvent>().Subscribe(_life, [this] { Present(); });
    _view->OnViewClicked().Subscribe(_life, [this, eventBus] { eventBus.Publish(PaywallClickedEvent{_view->LevelNumber()}); });
    eventBus.Receive<UnlockPaywallEvent>()
        .Where([this](const UnlockPaywallEvent& unlock) { return unlock.LevelNumber == _view->LevelNumber(); })
        .SelectMany([this] { return _view->UnlockPaywall().Take(1); })
        .Subscribe(_life, [this, eventBus, metrics] {
            _paywalls->UpdatePaywallLastState(_view->LevelNumber());
            eventBus.Publish(UnlockPaywallFinishedEvent());
            metrics->TrackEventWith("gpy_unlock_paywall");
        });
}

void PaywallWidgetPresenter::Present() {
    if (_view->LevelNumber() == 0) return;  // its tile is still being made
    _presented.Dispose();
    _presented = _paywalls->GetPaywallAt(_view->LevelNumber())
                     .Where([](const Paywall& paywall) { return !paywall.IsCompleted() || paywall.ShouldBeUnlocked; })
                     .Select([](const Paywall& paywall) { return Maybe<Paywall>(paywall); })
                     .DefaultIfEmpty(Nothing)
                     .OrLog()
                     .Subscribe(_life, [this](const Maybe<Paywall>& shut) {
                         if (shut) _view->Show(*shut);
                         else _view->Hide();
                     });
}

}  // namespace Vandrel::Hex
