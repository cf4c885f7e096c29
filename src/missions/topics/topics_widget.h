#pragma once

#include "engine/object.h"
#include "topics/topic_card.h"

namespace Vandrel {
namespace Collectibles {
class IOpenCollectibles;
}
namespace Ui {
class ILoadingSpinner;
}
}  // namespace Vandrel

namespace Vandrel::Missions {

class SeenProgress;

// What a first visit explains, under the card that it is about.
class TopicsTutorialPopupView final : public Component {
public:
    void Show(const TopicMission& about);
    Observable<Unit> OnClaim() const { return _card->OnClaim(); }
    void OnCreated() override;

private:
    Ref<UnityCollectibleTopicSlotWidget> _card = Field("card", &_card);
    Ref<Button> _closeButton = Field("closeButton", &_closeButton);
};

// The topics that the player has begun, those that are nearly done first.
class UnityCollectibleTopicsWidget final : public Component {
public:
    struct Parts {
        std::shared_ptr<TopicMissions> Missions;
        std::shared_ptr<SeenProgress> Seen;
        std::shared_ptr<Shell::IErrorPopupProvider> ErrorPopup;
        std::shared_ptr<Ui::ILoadingSpinner> Spinner;
        std::shared_ptr<Collectibles::IOpenCollectibles> OpenCollectibles;
        std::function<bool()> ShouldShowTutorial;  // once a player
    };
    void Use(Parts parts) { _parts = std::move(parts); }
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void HandleTopicMissions(std::vector<TopicMission> missions);
    void ClaimTopicMission(const Ref<UnityCollectibleTopicSlotWidget>& slot);
    void Claimed(const std::string& missionId);
    void ShowWhatWasWon();

    TemplateRef _slotTemplate = Field("slotTemplate", &_slotTemplate);
    Ref<SceneObject> _content = Field("content", &_content);
    Ref<SceneObject> _emptyMessage = Field("emptyMessage", &_emptyMessage);
    Ref<SceneObject> _spinner = Field("spinner", &_spinner);
    Ref<Button> _playButton = Field("playButton", &_playButton);
    Ref<TopicsTutorialPopupView> _tutorial = Field("tutorial", &_tutorial);

    Parts _parts;
    std::vector<Ref<UnityCollectibleTopicSlotWidget>> _slots;
    std::vector<TopicMission> _won;  // pieces whose popup is there, or waits for the one before
    Disposer _shown;
};

}  // namespace Vandrel::Missions
