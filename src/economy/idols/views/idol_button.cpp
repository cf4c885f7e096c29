#include "idols/views/idol_button.h"


namespace Vandrel::Idols {
namespace {
const TimeSpan BetweenReports = TimeSpan::FromSeconds(10);  // of taps on the locked button
}

void UnityIdolAvatarButtonWidget::OnEnabled() {
    _whileEnabled.Dispose();
    NextFrame().BoundTo(*this).Subscribe(_whileEnabled, [this] {
        if (ActiveAndEnabled()) _viewEnabled.OnNext();
    });
}

void UnityIdolAvatarButtonWidget::Show(bool unlocked, bool locked) {
    _idolUnlockedContainer->SetActive(unlocked);
    _idolLockedContainer->SetActive(locked);
}

void UnityIdolAvatarButtonWidget::ShowIdol(const Idol& idol) {
    Show(true, false);
    _figure->Show(idol);
}

void UnityIdolAvatarButtonWidget::ShowAsLocked(int unlockLevel) {
    Show(false, true);
    _idolUnlockText->RefreshByPosition({std::to_string(unlockLevel)});
}

void UnityIdolAvatarButtonWidget::Hide() { Show(false, false); }

IdolAvatarButtonWidgetPresenter::IdolAvatarButtonWidgetPresenter(Ref<UnityIdolAvatarButtonWidget> widget, Parts parts)
    : _widget(std::move(widget)), _parts(std::move(parts)) {
    _widget->OnViewEnabled().Subscribe(_life, [this] {
        _parts.Idols->TryToAcquireIdol();
        ShowActiveIdol();
    });
    _parts.Bus.Receive<IdolUpdatedEvent>().Subscribe(_life, [this] { ShowActiveIdol(); });
    _widget->OnButtonClick()
        .Where([map = _parts.Map] { return map->Value(); })
        .SelectMany([navigator = _parts.Navigator] { return navigator->NavigateToIdolRechargePopup().OrLog(); })
        .Subscribe(_life);
    _widget->OnLockedButtonClick().Subscribe(_life, [this] { _widget->ShowClickLockedFeedback(); });
    _widget->OnLockedButtonClick().ThrottleFirst(BetweenReports).Subscribe(_life, [this] { _parts.Metrics->TrackIdolStillLocked(); });
}

void IdolAvatarButtonWidgetPresenter::ShowActiveIdol() {
    const Maybe<Idol> idol = _parts.Idols->GetActiveIdol();
    const Maybe<int> unlockLevel = _parts.Idols->GetIdolUnlockLevel();
    if (idol && !_parts.Found->IsWaiting()) {
        _widget->ShowIdol(*idol);
        _widget->ShowFreeRechargeBadge(_parts.Recharge->ByFood().IsOpen());
    } else if (unlockLevel) {
        _widget->ShowAsLocked(*unlockLevel);
    } else {
        _widget->Hide();
    }
}

}  // namespace Vandrel::Idols
