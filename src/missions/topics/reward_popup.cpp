#include "topics/reward_popup.h"

#include "texts/names.h"

namespace Vandrel::Missions {

constexpr TimeSpan AlbumCovers = TimeSpan::FromSeconds(0.4);  // the album, which comes over it

Observable<bool> CollectiblesRewardPopupView::Prepare(const TopicMission& mission) {
    const std::string type = Collectibles::CollectibleTypes::GetTypeFromString(mission.RewardId);
    _title->RefreshByPositionWithKey("TID_collectible_" + type, {});
    _topic->SetValue(Translation::TranslateName(mission.Mission.Title));
    _preview->Load(mission.RewardId, Collectibles::PreviewStatus::Unlocked, type).OrLog().Subscribe(*this, [this](const auto& widget) {
        _topicName->SetValue(Translation::Translate(widget->DisplayName()));
    });
    _response = Subject<bool>();
    return _response.AsObservable();
}

void CollectiblesRewardPopupView::DidAppear() {
    _backButton->Clicked().Subscribe(Appearance(), [this] { DismissOverlay(); });
    _goToCollectiblesButton->Clicked().Subscribe(Appearance(), [this] {
        Answer(true);
        Timer(AlbumCovers).Subscribe(*this, [this] { DismissOverlay(); });
    });
}

void CollectiblesRewardPopupView::DidUnload() { Answer(false); }

void CollectiblesRewardPopupView::Answer(bool toAlbum) {
    if (std::exchange(_hasAnswered, true)) return;
    _response.OnNext(toAlbum);
    _response.OnCompleted();
}

}  // namespace Vandrel::Missions
