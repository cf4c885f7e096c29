#pragma once

#include "data/records.h"
#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/object.h"
#include "engine/scroll_view.h"
#include "engine/variants.h"
#include "texts/localized_text.h"
#include "ui/fading_panel.h"

namespace Vandrel {
class IGameSettingsService;
}

namespace Vandrel::Leagues {

// One of the things that a place wins.
class ResourceItem final : public Component {
public:
    void Show(const Sprite& picture, int amount);

private:
    Ref<Image> _picture = Field("picture", &_picture);
    Ref<Text> _txtAmount = Field("amount", &_txtAmount);
};

// What the chosen places win, and which these are.
class RewardsLayout final : public Component {
public:
    void ShowRewards(const std::vector<Platform::Reward>& rewards);
    void PointAt(float x, bool slides);  // from the left of the places

private:
    Ref<SceneObject> _tierRewardMarker = Field("marker", &_tierRewardMarker);
    Ref<SceneObject> _rewardsContainer = Field("container", &_rewardsContainer);
    TemplateRef _resourceItemPrefab = Field("item", &_resourceItemPrefab);
    Disposer _sliding;
};

// The button of a range of places.
class TierItem final : public Component {
public:
    void Load(const std::string& label, const Sprite& medal, const Sprite& chest);
    void SetChosen(bool chosen) { _look->Show(chosen ? "On" : "Off"); }
    Observable<Unit> OnSeeReward() const { return _btnSeeReward->Clicked(); }

private:
    Ref<Button> _btnSeeReward = Field("button", &_btnSeeReward);
    Ref<Variants> _look = Field("look", &_look);  // Off, On
    Ref<Text> _txtPosition = Field("position", &_txtPosition);
    Ref<Image> _medal = Field("medal", &_medal);
    Ref<Image> _chest = Field("chest", &_chest);
};

// A league and what its places win.
class LeaguesDetailItem final : public Component {
public:
    void Provide(std::shared_ptr<IGameSettingsService> settings) { _settings = std::move(settings); }
    void Load(const Platform::League& league, const std::vector<Platform::UserPosition>& table);  // which tells whose places its tiers are
    void SetAsCurrentLeague(const std::string& tierId);                                           // the player's, with the places that he is among
    void Rise(float delay);
    const std::string& LeagueId() const { return _league.Id; }

private:
    void MakePlaces(const std::vector<Platform::UserPosition>& table);
    void SeeRewards(int tier, bool slides = false);

    Ref<CanvasGroup> _body = Field("body", &_body);
    Ref<Variants> _background = Field("background", &_background);  // Other, Yours
    Ref<Image> _emblem = Field("emblem", &_emblem);
    Ref<Image> _plate = Field("plate", &_plate);
    Ref<Text> _txtLeagueName = Field("name", &_txtLeagueName);
    Ref<SceneObject> _places = Field("places", &_places);  // a row of them
    TemplateRef _tierItemPrefab = Field("place", &_tierItemPrefab);
    Ref<RewardsLayout> _rewardsLayout = Field("rewards", &_rewardsLayout);
    Ref<SceneObject> _goCurrentLeagueMarker = Field("here", &_goCurrentLeagueMarker);

    std::shared_ptr<IGameSettingsService> _settings;
    Platform::League _league;
    std::vector<Ref<TierItem>> _tierItems;
    Disposer _rising;
};

// All leagues of the season, the highest first.
class PlatformLeaguesDetailsWidget final : public Ui::FadingPanel {
public:
    void Show(const Platform::Season& season, const Platform::UserLeague& standing, const std::string& userId);
    void OnCreated() override;

private:
    Ref<ScrollView> _scrollRect = Field("scroll", &_scrollRect);
    TemplateRef _leaguesDetailPrefab = Field("card", &_leaguesDetailPrefab);
    Ref<Button> _back = Field("back", &_back);
};

// What wins trophies.
class ScoreEventItem final : public Component {
public:
    void Load(const Platform::ScoreEvent& scoreEvent, float delay);

private:
    Ref<CanvasGroup> _body = Field("body", &_body);
    Ref<Text> _txtScoreActionDescription = Field("text", &_txtScoreActionDescription);
    Ref<Text> _txtPointsToGive = Field("points", &_txtPointsToGive);
    Ref<Image> _icon = Field("icon", &_icon);
};

class PlatformScoreEventsWidget final : public Ui::FadingPanel {
public:
    void Show(const std::vector<Platform::ScoreEvent>& events, const Platform::UserLeague& league);
    void OnCreated() override;

private:
    Ref<Translation::ParameterizedLocalizedText> _rising = Field("rising", &_rising);  // how many do
    Ref<Translation::ParameterizedLocalizedText> _falling = Field("falling", &_falling);
    Ref<SceneObject> _up = Field("up", &_up), _down = Field("down", &_down);  // around these
    Ref<SceneObject> _itemsParent = Field("items", &_itemsParent);
    TemplateRef _scoreEventPrefab = Field("item", &_scoreEventPrefab);
    std::vector<Ref<Button>> _closing = Field("close", &_closing);
};

}  // namespace Vandrel::Leagues
