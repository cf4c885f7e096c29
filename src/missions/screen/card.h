#pragma once

#include "engine/animator.h"
#include "engine/asset.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "missions/feedback.h"
#include "streams/subject.h"

namespace Vandrel {
class IGameSettingsService;
namespace Collectibles {
class IGetCollectiblePreview;
}
}  // namespace Vandrel

namespace Vandrel::Missions {

// What a mission asks for, in the player's language.
std::string GetTranslatedTitle(const WQOMission& mission);

// The pictures of what missions pay, by name.
class MissionRewardSpriteConfiguration final : public Asset {
public:
    Sprite GetSprite(const std::string& name) const;

private:
    std::vector<std::string> _names = Field("names", &_names);
    std::vector<Sprite> _sprites = Field("sprites", &_sprites);
    Sprite _defaultRewardSprite = Field("defaultSprite", &_defaultRewardSprite);
};

// One thing that a mission pays. Of a wheel it shows the wheel itself, large where it's all there is.
class UnityMissionRewardItemWithRoulettePreview final : public Component {
public:
    void Use(std::shared_ptr<IGameSettingsService> settings, std::shared_ptr<Collectibles::IGetCollectiblePreview> previews) {
        _settings = std::move(settings), _previews = std::move(previews);
        if (!_rewardName.empty()) Set(_rewardName, _amount, _isAlone);
    }
    void Set(const std::string& rewardName, int quantity, bool isAlone = true);
    void ShowCollectedFeedback() { _animator->SetTrigger("collected"); }

private:
    std::shared_ptr<MissionRewardSpriteConfiguration> _rewardConfiguration = Field("rewardConfiguration", &_rewardConfiguration);
    Ref<Image> _icon = Field("icon", &_icon);
    Ref<Text> _quantity = Field("quantity", &_quantity);
    Ref<Image> _wheel = Field("wheel", &_wheel);
    Ref<Animator> _animator = Field("animator", &_animator);
    std::string _rewardName;  // told while the list wasn't in sight yet
    int _amount = 0;
    bool _isAlone = true;
    std::shared_ptr<IGameSettingsService> _settings;
    std::shared_ptr<Collectibles::IGetCollectiblePreview> _previews;
};

// A mission: what to do, how far the player is, what it pays. On the screen it has buttons, in a banner none.
class MissionWidgetWrapper final : public Component {
public:
    void Use(std::shared_ptr<IGameSettingsService> settings) {
        _settings = std::move(settings);
        if (!_mission.Id.empty()) Load(WQOMission(_mission));  // told while the list wasn't in sight yet
    }

    void Load(const WQOMission& mission);  // as the player saw it last
    Observable<Unit> GetProgress();        // its bar runs on to where it is now; a full one turns the card gold
    Observable<Unit> MissionClaimed();     // the rewards hop out; one unit when they are gone
    Observable<WQOMission> ClaimButtonTapped() const;
    Observable<WQOMission> GoButtonTapped() const;
    void SetInteractable(bool on);

private:
    void SetMissionRewards(const MissionRewards& rewards);
    void Fill(float progress);

    Ref<Text> _title = Field("title", &_title);
    Ref<Text> _progressText = Field("progressText", &_progressText);
    std::vector<Ref<Image>> _bars = Field("bars", &_bars);
    Ref<SceneObject> _rewardRow = Field("rewardRow", &_rewardRow);
    TemplateRef _rewardPrefab = Field("missionRewardPrefab", &_rewardPrefab);
    Ref<Image> _emblem = Field("emblem", &_emblem);
    Ref<Image> _ground = Field("ground", &_ground);                        // of the emblem
    std::string _groundPicture = Field("groundPicture", &_groundPicture);  // without its colour: "ui/quest-stub-"
    Ref<Button> _goButton = Field("goButton", &_goButton, Ref<Button>());
    Ref<Button> _claimButton = Field("claimButton", &_claimButton, Ref<Button>());
    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"_MissionWidgetClaimedFeedback"}};
    float _timeToWaitBeforeExitToast = Field("timeToWaitBeforeExitToast", &_timeToWaitBeforeExitToast, 1);  // seconds
    float _animationTransitionDuration = Field("animationTransitionDuration", &_animationTransitionDuration, 1);

    std::shared_ptr<IGameSettingsService> _settings;
    WQOMission _mission;
    std::vector<Ref<UnityMissionRewardItemWithRoulettePreview>> _rewardItems;
};

}  // namespace Vandrel::Missions
