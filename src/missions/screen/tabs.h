#pragma once

#include "analytics/event_catalogue.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/variants.h"

namespace Vandrel::Missions {

using Analytics::MissionTabType;

// One of two parts of the missions' screen, with a number on its corner.
class UnityMissionTab final : public Component {
public:
    Observable<Unit> OnClick() const { return _button->Clicked(); }
    void SetSelected(bool on) {
        _look->Show(on ? "On" : "Off");
        _content->SetActive(on);
    }
    void SetBadgeValue(int count) {
        _badge->SetActive(count > 0);
        if (count > 0) _number->SetValue(std::to_string(count));
    }

private:
    Ref<Button> _button = Field("button", &_button);
    Ref<Variants> _look = Field("look", &_look);
    Ref<SceneObject> _content = Field("content", &_content);
    Ref<SceneObject> _badge = Field("badge", &_badge);
    Ref<Text> _number = Field("number", &_number);
};

class UnityMissionTabsView final : public Component {
public:
    Observable<MissionTabType> OnClicked() const {
        return _classicTab->OnClick().Select([] { return MissionTabType::ClassicMissions; }).Merge(_topicTab->OnClick().Select([] {
            return MissionTabType::TopicMissions;
        }));
    }
    void Show(MissionTabType tab) {
        _classicTab->SetSelected(tab == MissionTabType::ClassicMissions);
        _topicTab->SetSelected(tab == MissionTabType::TopicMissions);
    }
    void SetBadges(int classic, int topics) {
        _classicTab->SetBadgeValue(classic);
        _topicTab->SetBadgeValue(topics);
    }

private:
    Ref<UnityMissionTab> _classicTab = Field("classicTab", &_classicTab);
    Ref<UnityMissionTab> _topicTab = Field("topicTab", &_topicTab);
};

}  // namespace Vandrel::Missions
