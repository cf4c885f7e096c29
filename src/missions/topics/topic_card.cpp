#include "topics/topic_card.h"

#include "engine/template.h"
#include "foundation/easings.h"
#include "foundation/tween.h"
#include "texts/names.h"
#include "texts/translator.h"

namespace Vandrel::Missions {
namespace {

// What goes with the piece.
std::string ColourOf(const std::string& item) {
    static const std::map<std::string, std::string> colours{
        {"pawn_fox", "geography"}, {"pawn_frog", "science"}, {"pawn_raccoon", "history"},     {"pawn_knight", "history"},
        {"pawn_robot", "art"},     {"frame_pencils", "art"}, {"frame_film", "entertainment"}, {"frame_bamboo", "geography"}};
    const auto found = colours.find(item);
    return found == colours.end() ? "sport" : found->second;
}

}  // namespace

void UnityCollectibleTopicSlotWidget::Display(const TopicMission& mission) {
    _mission = mission;
    _title->SetValue(Translation::TranslateName(mission.Mission.Title));
    _description->SetValue(Translation::Translate(_descriptionKey, {std::to_string(mission.Mission.RequiredEvents)}));
    _ground->SetPicture({_groundPicture + ColourOf(mission.RewardId)});
    _loading.Clear();
    _gift->SetActive(!mission.PaysPiece());
    if (mission.PaysPiece())
        _preview->Load(mission.RewardId, Collectibles::PreviewStatus::Unlocked, Collectibles::CollectibleTypes::GetTypeFromString(mission.RewardId))
            .OrLog()
            .Subscribe(_loading);
    SetProgress(float(mission.Mission.PreviousProgress));
    _animator->SetBool("completed", false);
    if (_claimButton) SetInteractable(true);
}

void UnityCollectibleTopicSlotWidget::SetProgress(float count) {
    for (const Ref<Image>& bar : _bars) bar->SetFill(count / float(_mission->Mission.RequiredEvents));
    _progressText->SetValue(std::to_string(int(count)) + "/" + std::to_string(_mission->Mission.RequiredEvents));
}

Observable<Unit> UnityCollectibleTopicSlotWidget::AnimateProgress() {
    const float from = float(_mission->Mission.PreviousProgress), to = float(_mission->Mission.CurrentProgress);
    const auto rest = [this, to] {
        SetProgress(to);
        _animator->SetBool("completed", _mission->IsUnlocked());
    };
    if (from == to) return Observable<Unit>::Start(rest).BoundTo(*this);
    return RxTween::Make(from, to, 1, Easings::CubicIn)
        .Do([this](float count) { SetProgress(count); })
        .TakeLast()
        .Do(rest)
        .SelectMany([pause = _pauseAfterProgress] { return Timer(TimeSpan::FromSeconds(pause)); })
        .BoundTo(*this);
}

bool CollectibleTopicMissionFeedbackPresenter::GoesOnTo(const TopicMission& mission) {
    if (_isShown) return false;
    _mission.Mission.CurrentProgress = mission.Mission.CurrentProgress;
    return true;
}

Ref<Shell::FeedbackWidget> CollectibleTopicMissionFeedbackPresenter::Show() {
    _isShown = true;
    _widget = InstantiateAs<UnityCollectibleTopicMissionFeedbackWidget>(Template<"CollectibleTopics/CollectibleTopicMissionFeedbackWidget">);
    _widget->SetData(_mission);
    return _widget;
}

void CollectibleTopicMissionFeedbackPresenter::DisplayFinished() {
    _isShown = true;
    if (_widget) _widget->Object()->Destroy();
}

}  // namespace Vandrel::Missions
