#pragma once

#include "board/home_button.h"
#include "engine/component.h"
#include "engine/graphics.h"
#include "streams/subject.h"
#include "ui/bay.h"

namespace Vandrel {
class IGameSettingsService;
}  // namespace Vandrel

namespace Vandrel::Missions {

class MissionsService;
class TopicMissions;

// Beside the board. It leads to the missions, and turns gold while there is something to collect, with how much.
class MissionsButtonWrapperView final : public Component, public Board::IHomeButton {
public:
    struct Parts {
        std::shared_ptr<MissionsService> Missions;
        std::shared_ptr<TopicMissions> Topics;
        std::shared_ptr<IGameSettingsService> Settings;
        std::shared_ptr<Property<int>> ToCollect;
    };
    void Initialize(Parts parts);
    Observable<bool> ShouldShow() override;

private:
    void SetBadgeValue(int count);

    Ref<Ui::IBay> _bay = Field("bay", &_bay);
    Ref<Image> _ground = Field("ground", &_ground);
    Ref<SceneObject> _badge = Field("badge", &_badge);
    Ref<Text> _number = Field("number", &_number);
    Parts _parts;
};

}  // namespace Vandrel::Missions
