#pragma once

#include "screen/slot.h"
#include "screen/tabs.h"
#include "shell/view.h"

namespace Vandrel {
class INotifyEvent;
namespace Ads {
class IAdsProvider;
}
namespace Audio {
class IAudioContext;
}
namespace Shell {
class IErrorPopupProvider;
}
namespace Ui {
class IMessagePopup;
}
}  // namespace Vandrel

namespace Vandrel::Missions {

class ClaimMission;
class MissionsNavigationCoordinator;
class MissionsService;
class SeenProgress;
class TopicMissions;

// The list of the player's missions.
class MissionsScreenWidgetWrapper final : public Component {
public:
    struct Parts {
        std::shared_ptr<MissionsService> Missions;
        std::shared_ptr<ClaimMission> Claim;
        std::shared_ptr<SeenProgress> Seen;
        std::shared_ptr<MissionsNavigationCoordinator> Navigation;
        std::shared_ptr<INotifyEvent> NotifyEvent;
        std::shared_ptr<Shell::IErrorPopupProvider> ErrorPopup;
    };
    void Use(Parts parts) { _parts = std::move(parts); }

    void Present();  // as they are now; until the server answers, as they were
    void OnDisabled() override;

private:
    void Show(const std::vector<WQOMissionSlot>& slots);
    void Failed(const std::exception_ptr& error);
    Ref<MissionSlotWidgetWrapper> CreateSlotWidget();
    void Claim(const Ref<MissionWidgetWrapper>& card, const WQOMission& mission);

    TemplateRef _missionSlotPrefab = Field("missionSlotPrefab", &_missionSlotPrefab);
    Ref<SceneObject> _missionSlotsContainer = Field("missionSlotsContainer", &_missionSlotsContainer);
    Ref<SceneObject> _emptyMessage = Field("emptyMessage", &_emptyMessage);
    Ref<SceneObject> _spinner = Field("spinner", &_spinner);

    Parts _parts;
    std::vector<Ref<MissionSlotWidgetWrapper>> _slots;
    std::set<std::string> _claiming;  // whose card says so itself
    bool _isShown = false;  // anything, in this visit
    Disposer _loading;
};

// The home screen's tab.
class MissionsScreenWrapperView final : public Shell::UnityView {
public:
    struct Parts {
        std::shared_ptr<IGameSettingsService> Settings;
        std::shared_ptr<Ads::IAdsProvider> Ads;
        std::shared_ptr<Ui::IMessagePopup> Message;
        std::shared_ptr<Property<int>> ToCollect;
        std::shared_ptr<MissionsService> Missions;
        std::shared_ptr<TopicMissions> Topics;
        std::shared_ptr<INotifyEvent> NotifyEvent;
    };
    void Use(Parts parts) { _parts = std::move(parts); }

protected:
    void DidLoad() override;
    void DidAppear() override;
    void WillDisappear() override;

private:
    void ShowTabs();
    void Clicked(MissionTabType tab);

    Ref<MissionsScreenWidgetWrapper> _missions = Field("missions", &_missions);
    Ref<UnityMissionTabsView> _tabs = Field("tabs", &_tabs);
    std::vector<Ref<SceneObject>> _lists = Field("lists", &_lists);  // below the tabs, where there are any
    Ref<Button> _backButton = Field("backButton", &_backButton);
    Ref<Button> _helpButton = Field("helpButton", &_helpButton);
    Parts _parts;
};

}  // namespace Vandrel::Missions
