#pragma once

#include "engine/animator.h"
#include "screen/details.h"
#include "streams/subject.h"

// What a season has paid, in a row, for a button that collects and for a popup that does so by itself.
namespace Vandrel::Leagues {

class RankingLeaguesService;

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
