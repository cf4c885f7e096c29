#include "screen/button.h"

#include "backend/game_settings.h"
#include "data/missions_service.h"
#include "missions/switches.h"
#include "topics/topic_missions.h"
#include "ui/home.h"

namespace Vandrel::Missions {

void MissionsButtonWrapperView::Initialize(Parts parts) {
    _parts = std::move(parts);
    _parts.ToCollect->Subscribe(*this, [this](int count) { SetBadgeValue(count); });
    _bay->Tapped().ThrottleFirst(TimeSpan::FromSeconds(1)).Subscribe(*this, [this] {
        Ui::HomeTabBarInScene()->NavigateTo("MissionsScreenWrapperView");
    });
}

void MissionsButtonWrapperView::SetBadgeValue(int count) {
    const bool any = count > 0;
    _ground->SetPicture({any ? "ui/side-button-gold" : "ui/side-button"});
    any ? _bay->ShowFree() : _bay->ShowPlain();
    _badge->SetActive(any);
    _number->SetValue(std::to_string(count));
}

// A lost level or a chest may have completed one.
Observable<bool> MissionsButtonWrapperView::ShouldShow() {
    if (!Switches::Missions(*_parts.Settings)) return Observable<bool>::Return(false);
    _parts.Missions->GetSlots().OrLog().Subscribe(*this);
    _parts.Topics->Load().OrLog().Subscribe(*this);
    return Observable<bool>::Return(true);
}

}  // namespace Vandrel::Missions
