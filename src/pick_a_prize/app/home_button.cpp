#include "app/home_button.h"

#include "app/cooldown.h"
#include "backend/game_settings.h"
#include "core/gateway.h"
#include "pick_a_prize/events.h"
#include "pick_a_prize/switches.h"

namespace Vandrel::PickAPrize {

void UnityPickAPrizeButtonWrapperWidget::Initialize(HomeButtonParts parts) {
    _parts = std::move(parts);
    _bay->Tapped().Where([this] { return _isShown; }).Subscribe(*this, [this] {
        _parts.NotifyEvent->Execute(std::make_shared<ButtonWidgetClicked>());
    });
}

Observable<bool> UnityPickAPrizeButtonWrapperWidget::ShouldShow() {
    _isShown = Switches::PickAPrize(*_parts.Settings) && _parts.Settings->GetBool("pickaprize_home_button_enabled", false);
    if (_isShown) Tell();
    return Observable<bool>::Return(_isShown);
}

void UnityPickAPrizeButtonWrapperWidget::Hide() {
    _isShown = false;
    _telling.Clear();
}

void UnityPickAPrizeButtonWrapperWidget::Tell() {
    _telling.Clear();
    _parts.Gateway->RetrieveGame().Subscribe(_telling, [this](const Maybe<Game>& game) {
        if (game) return _bay->ShowPlain();
        _parts.Gateway->RetrieveAvailability().CombineLatest(_parts.Time->GetCooldown()).Subscribe(_telling, [this](const auto& both) {
            const auto& [availability, cooldown] = both;
            const TimeSpan left = std::max(availability.CanPlay() ? TimeSpan::Zero() : availability.RemainingTimeToPlay(), cooldown);
            if (left <= TimeSpan::Zero()) return _bay->ShowFree();
            _bay->ShowWaiting(left).Subscribe(_telling, [this] { _bay->ShowFree(); });
        });
    });
}

}  // namespace Vandrel::PickAPrize
