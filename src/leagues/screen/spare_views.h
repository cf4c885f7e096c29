#pragma once

#include "engine/animator.h"
#include "engine/scroll_view.h"
#include "screen/details.h"
#include "streams/subject.h"
#include "ui/tutorial_view.h"

// For templates that want them; the game's own ones don't.
namespace Vandrel {
class IUserPlayerPrefs;
}

namespace Vandrel::Leagues {

class RankingLeaguesService;

// A list that always comes to rest on one of its items: the one where a drag began, or the next one after a longer drag.
// Positions are those of the scroll view, and items stand in the order in which they rise.
class ScrollSnapBehaviour final : public Component {
public:
    void SnapToPosition(int item);  // at once
    void SetPosition(int item);     // the same, and nobody hears of it; throws if there is no such item
    void ResetPosition() { Snap(CalculatePositions(), 0, 0); }
    Observable<int> OnSnappedOnElement() const { return _snapped.AsObservable(); }  // -1: between two
    void OnUpdate() override;

private:
    void OnStartDrag();
    void OnEndDrag();
    std::vector<float> CalculatePositions() const;
    float GetSnapPoint(const std::vector<float>& positions, float previous, float current) const;
    float GetScrollPosition() const { return _vertical ? _scrollRect->Position().y : _scrollRect->Position().x; }
    void UpdateScrollPosition(float position) { _scrollRect->SetPosition(_vertical ? Vec2{0, position} : Vec2{position, 0}); }
    void Snap(const std::vector<float>& positions, float target, float seconds);

    Ref<ScrollView> _scrollRect = Field("scroll", &_scrollRect);
    bool _vertical = Field("vertical", &_vertical, false);
    float _defaultSnappingTime = Field("seconds", &_defaultSnappingTime, 0.5f);
    float _snapAcceptanceMargin = Field("margin", &_snapAcceptanceMargin, 0.2f);  // of the way to the next item: less leads back
    float _offset = Field("offset", &_offset, 0.0f);

    bool _held = false;
    float _previousNormalizedPosition = 0;  // when the finger came
    Subject<int> _snapped;
    Disposer _snapping;
};

// "x3" for trophies that were won.
class LeaderBoardsToastView final : public Component {
public:
    void ToastFor(int trophiesEarned);

private:
    Ref<Animator> _animator = Field("animator", &_animator);
    Ref<Text> _text = Field("text", &_text);
};

// What trophies are good for, on pages to leaf through.
class LeaderBoardsTutorialView final : public Component {
public:
    Observable<Unit> ShowTutorial() const;  // one unit when the player has done with it and it has gone

private:
    Ref<Ui::TutorialViewBase> _concreteTutorialView = Field("tutorial", &_concreteTutorialView);
};

// A panel that goes when it is accepted.
class ErrorPopupView final : public Component {
public:
    void Open() { Object()->SetActive(true); }
    void Close() { Object()->SetActive(false); }
    void OnCreated() override;

private:
    Ref<Button> Accept = Field("accept", &Accept);
};

// How much is new on the leagues' tab, as a number.
class LeaderBoardsBadgeRepository {
public:
    LeaderBoardsBadgeRepository(std::shared_ptr<IUserPlayerPrefs> userPlayerPrefs, std::string userId);
    int Get() const;
    void SetForFirstTime();  // 1, unless there was one
    void Set(int quantity);
    void Clear() { Set(0); }

private:
    std::shared_ptr<IUserPlayerPrefs> _userPlayerPrefs;
    std::string _key;
};

// A season's prizes in a row.
class SimpleShowRewardsComponent final : public Component {
public:
    void ShowRewards(const std::vector<Platform::Reward>& rewards);

private:
    Ref<SceneObject> _rewardsContainer = Field("container", &_rewardsContainer);
    TemplateRef _resourceItemPrefab = Field("item", &_resourceItemPrefab);
};

// A button that collects, each time it is pressed.
class PlatformCollectRewardsWidget final : public Component {
public:
    void Load(std::shared_ptr<RankingLeaguesService> service, const std::string& userId);
    void Unload() { _life.Clear(); }
    Observable<Unit> OnCollecting() const { return _btnCollectRewards->Clicked(); }
    Observable<std::vector<Platform::Reward>> OnRewardsCollected() const { return _onRewardsCollected.AsObservable(); }
    Observable<std::exception_ptr> OnError() const { return _onError.AsObservable(); }

private:
    Ref<Button> _btnCollectRewards = Field("collect", &_btnCollectRewards);
    Subject<std::vector<Platform::Reward>> _onRewardsCollected;
    Subject<std::exception_ptr> _onError;
    Disposer _life;
};

// A popup that collects by itself, and then tells how the season ended and what it paid.
class CollectRewardsPopupWidget final : public Component {
public:
    void Load(std::shared_ptr<RankingLeaguesService> service, std::shared_ptr<IGameSettingsService> settings, const std::string& userId);
    void Present();
    void Unload() { _life.Clear(); }  // what is under way is told to nobody
    Observable<Unit> OnCollecting() const { return _onCollecting.AsObservable(); }
    Observable<std::vector<Platform::Reward>> OnCollected() const { return _onCollected.AsObservable(); }
    Observable<Unit> OnShow() const { return _onShow.AsObservable(); }
    Observable<Unit> OnClose() const;
    Observable<std::exception_ptr> OnError() const { return _onError.AsObservable(); }

private:
    void Show(const Platform::UserLeague& league, const std::vector<Platform::Reward>& rewards);

    Ref<Text> _textLeagueTitle = Field("title", &_textLeagueTitle);
    Ref<Image> _leagueIcon = Field("emblem", &_leagueIcon);
    Ref<Image> _leaguePrize = Field("medal", &_leaguePrize);
    Ref<Variants> _textStatus = Field("status", &_textStatus);  // Ascend, Remains, Descend
    Ref<SceneObject> _goMiddleContainer = Field("prizes", &_goMiddleContainer);
    Ref<SimpleShowRewardsComponent> _showRewardsComponent = Field("rewards", &_showRewardsComponent);
    Ref<Button> _btnClaim = Field("claim", &_btnClaim);     // with prizes
    Ref<Button> _btnAccept = Field("accept", &_btnAccept);  // without

    std::shared_ptr<RankingLeaguesService> _service;
    std::shared_ptr<IGameSettingsService> _settings;
    std::string _userId;
    Subject<Unit> _onCollecting, _onShow;
    Subject<std::vector<Platform::Reward>> _onCollected;
    Subject<std::exception_ptr> _onError;
    Disposer _life;
};

}  // namespace Vandrel::Leagues
