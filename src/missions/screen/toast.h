#pragma once

#include "screen/card.h"
#include "shell/feedback.h"

namespace Vandrel::Missions {

// The same as a card of the banner.
class MissionFeedbackWidget final : public Component, public Shell::FeedbackWidget {
public:
    void SetParent(const Ref<SceneObject>& parent) override { Object()->SetParent(parent, Keep::LocalPlace); }
    void SetData(const WQOMission& mission) { _missionWidget->Load(mission); }
    Observable<Unit> UpdateView() { return _missionWidget->GetProgress(); }

private:
    Ref<MissionWidgetWrapper> _missionWidget = Field("missionWidget", &_missionWidget);
};

class MissionsFeedbackPresenter final : public Shell::FeedbackPresenter {
public:
    explicit MissionsFeedbackPresenter(WQOMission mission) : _mission(std::move(mission)) {}
    Ref<Shell::FeedbackWidget> Show() override;
    Observable<Unit> Update() override { return _widget->UpdateView(); }
    void DisplayFinished() override;

private:
    WQOMission _mission;
    Ref<MissionFeedbackWidget> _widget;
};

}  // namespace Vandrel::Missions
