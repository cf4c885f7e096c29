#pragma once

#include "missions/slots.h"
#include "screen/card.h"
#include "ui/widgets.h"

namespace Vandrel::Missions {

// The place of a mission on the screen; while the next one is on its way, somebody sleeps there.
class MissionSlotWidgetWrapper final : public Component {
public:
    // The same mission goes on from where its card stands; another one takes its place. Begins after that time.
    void Load(const WQOMissionSlot& slot, TimeSpan after);
    Observable<Unit> Leave();  // one unit when the slot is empty
    const std::string& Id() const { return _id; }
    Ref<MissionWidgetWrapper> GetMissionWidget() const { return _missionWidget; }
    Observable<Unit> TimeIsUp() const { return _timeIsUp.AsObservable(); }  // the next mission is there

    void OnDisabled() override;

private:
    Observable<Unit> HideMissionWidget();
    void ShowMissionWidget(const WQOMissionSlot& slot);
    void ShowCooldownTimer(int seconds);

    Ref<MissionWidgetWrapper> _missionWidget = Field("missionWidget", &_missionWidget);
    Ref<SceneObject> _cooldownStatus = Field("cooldownStatus", &_cooldownStatus);
    Ref<Ui::ICountdownWidget> _cooldownTimer = Field("cooldownTimer", &_cooldownTimer);
    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"_MissionSlotClose", "_MissionSlotOpen"}};

    std::string _id;
    Maybe<std::string> _shown;  // the id of the mission that stands there; empty: the countdown
    Disposer _showing;
    Subject<Unit> _timeIsUp;
};

}  // namespace Vandrel::Missions
