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
    // The last one of a banner tells once all are there, so that the game goes on beneath them; or that it was tapped away before.
    MissionsFeedbackPresenter(WQOMission mission, std::shared_ptr<Subject<Unit>> onCompleted)
        : _mission(std::move(mission)), _onCompleted(std::move(onCompleted)) {}
    Ref<Shell::FeedbackWidget> Show() override;
    Observable<Unit> Update() override;
    void DisplayFinished() override;

private:
    void Tell();
    WQOMission _mission;
    std::shared_ptr<Subject<Unit>> _onCompleted;
    Ref<MissionFeedbackWidget> _widget;
};

}  // namespace Vandrel::Missions
