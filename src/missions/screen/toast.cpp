#include "screen/toast.h"

#include "engine/scene.h"

namespace Vandrel::Missions {

Ref<Shell::FeedbackWidget> MissionsFeedbackPresenter::Show() {
    _widget = InstantiateAs<MissionFeedbackWidget>("Missions/MissionFeedbackWidget");
    _widget->SetData(_mission);
    return _widget;
}

Observable<Unit> MissionsFeedbackPresenter::Update() {
    return Observable<Unit>::Defer([this] {
        Tell();
        return _widget->UpdateView();
    });
}

void MissionsFeedbackPresenter::DisplayFinished() {
    if (_widget) _widget->Object()->Destroy();
    Tell();
}

void MissionsFeedbackPresenter::Tell() {
    if (const auto told = std::exchange(_onCompleted, nullptr)) told->OnNext();
}

}  // namespace Vandrel::Missions
