/*
 * Collects a season's prizes, at the press of a button or by a popup's own doing, and lays them
 * out in a row. Both widgets need Load first, with the service that does the collecting. The
 * popup's Present reads the league, collects, tells the rewards and then fills itself; failures go
 * to the error subject instead.
 */
#include "spare/collecting.h"

#include "backend/game_settings.h"
#include "data/leagues_service.h"
#include "data/looks.h"
#include "engine/scene.h"
#include "leagues/switches.h"
#include "texts/translator.h"

namespace Vandrel::Leagues {

using namespace Platform;

void SimpleShowRewardsComponent::ShowRewards(const std::vector<Reward>& rewards) {
    // Items of an earlier call go first, or the row would hold both.
    _rewardsContainer->DestroyChildren();
    for (const Reward& reward : rewards)
        if (const Sprite picture = PictureOfResource(reward.Id))
            Instantiate(_resourceItemPrefab, _rewardsContainer)->Get<ResourceItem>()->Show(picture, reward.Amount);
}

void PlatformCollectRewardsWidget::Load(std::shared_ptr<RankingLeaguesService> service, const std::string& userId) {
    // Drops the former subscription, so that one press stays one collection after a repeated Load.
    Unload();
    _btnCollectRewards->Clicked()
        .SelectMany([service, userId, errors = _onError] {
            // Each press has its own error handling: a failure is passed to the listeners and
            // replaced by an empty stream, which keeps the button's stream alive for the next
            // press.
            return service->CollectRewards(userId)
                .DoOnError([errors](const std::exception_ptr& error) { errors.OnNext(error); })
                .Catch(Observable<std::vector<Reward>>::Empty());
        })
        .Subscribe(_life, [this](const std::vector<Reward>& rewards) { _onRewardsCollected.OnNext(rewards); });
}

void CollectRewardsPopupWidget::Load(std::shared_ptr<RankingLeaguesService> service, std::shared_ptr<IGameSettingsService> settings,
                                     const std::string& userId) {
    _service = std::move(service);
    _settings = std::move(settings);
    _userId = userId;
}

Observable<Unit> CollectRewardsPopupWidget::OnClose() const { return Merge(_btnClaim->Clicked(), _btnAccept->Clicked()); }

void CollectRewardsPopupWidget::Present() {
    // Read before collecting; the callback carries it to Show, so title, medal and status belong
    // to the league found here.
    const Maybe<UserLeague> league = _service->GetCurrentUserLeague(_userId);
    if (!league || !league->League) return _onError.OnNext(std::make_exception_ptr(UserNotInARankingException("nothing is known of the season")));
    _onCollecting.OnNext();
    _service->CollectRewards(_userId).Subscribe(
        _life,
        [this, league = *league](const std::vector<Reward>& rewards) {
            // Listeners get the rewards first, because Show can still end in an error.
            _onCollected.OnNext(rewards);
            Show(league, rewards);
        },
        [this](const std::exception_ptr& error) { _onError.OnNext(error); });
}

void CollectRewardsPopupWidget::Show(const UserLeague& league, const std::vector<Reward>& rewards) {
    const LeagueData* look = InMemoryScriptableLeagueDataRepository::Load()->GetLeagueDataBy(league.League->PrefabId);
    // By now the rewards are collected and told, so a listener can get OnCollected and then
    // OnError, but no OnShow.
    if (!look) return _onError.OnNext(std::make_exception_ptr(RankingLeaguesException("the game has no pictures of " + league.League->Name)));
    _textLeagueTitle->SetValue(Translation::Translate(look->TranslationId));
    _leagueIcon->SetPicture(look->Emblem);
    if (const UserPosition* position = league.GetUserPosition(_userId))
        _leaguePrize->SetPicture(MedalOf(position->Position, Switches::PrizePlaces(*_settings)));
    const PromotionStatus status = league.GetPromotionStatus(_userId);
    _textStatus->Show(status == PromotionStatus::ASCENDS ? "Ascend" : status == PromotionStatus::DESCENDS ? "Descend" : "Remains");
    _showRewardsComponent->ShowRewards(rewards);
    // An empty list swaps claim for accept, and OnClose listens to both, so the caller needn't
    // know which was shown.
    _goMiddleContainer->SetActive(!rewards.empty());
    _btnClaim->Object()->SetActive(!rewards.empty());
    _btnAccept->Object()->SetActive(rewards.empty());
    _onShow.OnNext();
}

}  // namespace Vandrel::Leagues
