#include "screen/toast.h"

#include "engine/template.h"

namespace Vandrel::Missions {

Ref<Shell::FeedbackWidget> MissionsFeedbackPresenter::Show() {
    _widget = InstantiateAs<MissionFeedbackWidget>(Template<"Missions/MissionFeedbackWidget">);
    _widget->SetData(_mission);
    return _widget;
}

void MissionsFeedbackPresenter::DisplayFinished() {
    if (_widget) _widget->Object()->Destroy();
}

}  // namespace Vandrel::Missions
