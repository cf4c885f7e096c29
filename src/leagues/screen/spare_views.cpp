/*
 * Makes a scroll view rest on its items, shows small messages, stores a badge number for each user
 * and collects a season's prizes. When a drag ends, the items' places are worked out anew, one is
 * chosen, and a tween leads there and then tells its index. The collecting widgets work only after
 * Load; their results and errors go out through subjects, and Unload drops what is under way.
 */
#include "screen/spare_views.h"

#include "backend/game_settings.h"
#include "backend/player_prefs.h"
#include "data/leagues_service.h"
#include "data/looks.h"
#include "engine/layout.h"
#include "engine/scene.h"
#include "foundation/collections.h"
#include "foundation/easings.h"
#include "foundation/tween.h"
#include "leagues/switches.h"
#include "texts/translator.h"

namespace Vandrel::Leagues {

using namespace Platform;

void ScrollSnapBehaviour::OnUpdate() {
    const bool held = _scrollRect->Held();
    // Stores the new state and compares it with the old one in one step, so that only the frame
    // where a finger comes or goes does anything.
    if (std::exchange(_held, held) == held) return;
    if (held) OnStartDrag();
    else OnEndDrag();
}

void ScrollSnapBehaviour::OnStartDrag() {
    // A snap that went on would pull the list out from under the finger.
    _snapping.Clear();
    _previousNormalizedPosition = GetScrollPosition();
}
void ScrollSnapBehaviour::OnEndDrag() {
    const std::vector<float> positions = CalculatePositions();
    if (!positions.empty()) Snap(positions, GetSnapPoint(positions, _previousNormalizedPosition, GetScrollPosition()), _defaultSnappingTime);
}

void ScrollSnapBehaviour::SnapToPosition(int item) {
    // An index out of range is ignored here, while SetPosition throws for it. With 0 seconds the
    // move still goes through Snap, so listeners hear of it.
    const std::vector<float> positions = CalculatePositions();
    if (item >= 0 && item < int(positions.size())) Snap(positions, positions[std::size_t(item)], 0);
}

void ScrollSnapBehaviour::SetPosition(int item) {
    // Otherwise a running snap would move the view away again and announce its own item.
    _snapping.Clear();
    UpdateScrollPosition(CalculatePositions().at(std::size_t(item)));
}

// Where the view stands when it shows each item. A single one has nowhere to go.
std::vector<float> ScrollSnapBehaviour::CalculatePositions() const {
    // Each item's place is the length of those before it, divided by the way the view can travel.
    // Three items of 100 without padding give 0, 100 and 200, a sum of 300 and a last of 100,
    // hence 0, 0.5 and 1.
    std::vector<float> positions;
    float sum = 0, last = 0;
    for (const Ref<SceneObject>& item : _scrollRect->Content()->Children()) {
        positions.push_back(sum);
        last = _vertical ? item->Size().y : item->Size().x;
        sum += last;
    }
    if (const Ref<LayoutGroup> group = _scrollRect->Content()->Get<LayoutGroup>(); group && group->padding.size() == 4)
        sum -= _vertical ? group->padding[1] + group->padding[3] : group->padding[0] + group->padding[2];
    // With a single item and no padding, sum equals last, and the test avoids a division by zero.
    for (float& position : positions) position = sum > last ? position / (sum - last) : 0;
    return positions;
}

float ScrollSnapBehaviour::GetSnapPoint(const std::vector<float>& positions, float previous, float current) const {
    // The way between neighbours if items are of equal size: 0.5 for three. The lower bound of 1
    // keeps a single item from dividing by zero.
    const float step = 1 / std::max(1.0f, float(positions.size()) - 1);
    const bool moved = std::abs(current - previous) > _snapAcceptanceMargin * step;
    // Half a step is added in the direction of the drag, so that the nearest item is the next one.
    // With three items and a margin of 0.2, a drag from 0 to 0.12 passes 0.1, wants 0.37 and ends
    // at 0.5; one to 0.08 goes back to 0.
    const float wanted = moved ? current + (current > previous ? step : -step) / 2 : previous;
    // Searched from the end, so of two equally near items the later one wins. The list must not be
    // empty, which OnEndDrag checks.
    return *std::min_element(positions.rbegin(), positions.rend(),
                             [wanted](float a, float b) { return std::abs(a - wanted) < std::abs(b - wanted); });
}

void ScrollSnapBehaviour::Snap(const std::vector<float>& positions, float target, float seconds) {
    // Exact comparison works because the target is one of these positions, or the 0 of
    // ResetPosition, where the first item stands. It has to be looked up before the offset is
    // added.
    const int item = IndexOf(positions, [target](float one) { return one == target; });
    _snapping.Clear();
    RxTween::Make(GetScrollPosition(), std::clamp(target + _offset, 0.0f, 1.0f), seconds, Easings::QuartOut)
        .DoOnCompleted([this, item] { _snapped.OnNext(item); })
        .Subscribe(_snapping, [this](float position) { UpdateScrollPosition(position); });
}

void LeaderBoardsToastView::ToastFor(int trophiesEarned) {
    _text->SetValue("x" + std::to_string(trophiesEarned));
    _animator->SetTrigger("show");
}

Observable<Unit> LeaderBoardsTutorialView::ShowTutorial() const {
    // The first unit alone leads to Close, and the caller's unit comes from that Close.
    return _concreteTutorialView->Show(true).TakeOne().SelectMany([tutorial = _concreteTutorialView] { return tutorial->Close(); });
}

void ErrorPopupView::OnCreated() {
    Accept->Clicked().Subscribe(*this, [this] { Close(); });
}

// The user id is part of the key, so each user has a separate number.
LeaderBoardsBadgeRepository::LeaderBoardsBadgeRepository(std::shared_ptr<IUserPlayerPrefs> userPlayerPrefs, std::string userId)
    : _userPlayerPrefs(std::move(userPlayerPrefs)), _key(std::move(userId) + "_leaderBoardsBadgeQuantity") {}
int LeaderBoardsBadgeRepository::Get() const { return _userPlayerPrefs->GetInt(_key, 0); }
void LeaderBoardsBadgeRepository::SetForFirstTime() {
    // Asks for the key and not for the number: a 0 left by Clear counts as set, and 1 doesn't come
    // back.
    if (!_userPlayerPrefs->HasKey(_key)) Set(1);
}
void LeaderBoardsBadgeRepository::Set(int quantity) { _userPlayerPrefs->Set(_key, quantity); }

void SimpleShowRewardsComponent::ShowRewards(const std::vector<Reward>& rewards) {
    // The row is built afresh, so a second call doesn't add to the first. Rewards without a
    // picture get no item.
    _rewardsContainer->DestroyChildren();
    for (const Reward& reward : rewards)
        if (const Sprite picture = PictureOfResource(reward.Id))
            Instantiate(_resourceItemPrefab, _rewardsContainer)->Get<ResourceItem>()->Show(picture, reward.Amount);
}

void PlatformCollectRewardsWidget::Load(std::shared_ptr<RankingLeaguesService> service, const std::string& userId) {
    // Without this a second Load would leave two subscriptions, and one press would collect twice.
    Unload();
    _btnCollectRewards->Clicked()
        .SelectMany([service, userId, errors = _onError] {
            // The error is caught inside the single collection. If it reached the outer stream,
            // that would end, and later presses would do nothing.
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
    const Maybe<UserLeague> league = _service->GetCurrentUserLeague(_userId);
    // Fails before OnCollecting, so listeners don't see a start without a collection.
    if (!league || !league->League) return _onError.OnNext(std::make_exception_ptr(UserNotInARankingException("nothing is known of the season")));
    _onCollecting.OnNext();
    _service->CollectRewards(_userId).Subscribe(
        _life,
        [this, league = *league](const std::vector<Reward>& rewards) {
            // Told before Show, so the rewards are known to listeners even if Show then fails for
            // want of pictures.
            _onCollected.OnNext(rewards);
            Show(league, rewards);
        },
        [this](const std::exception_ptr& error) { _onError.OnNext(error); });
}

void CollectRewardsPopupWidget::Show(const UserLeague& league, const std::vector<Reward>& rewards) {
    const LeagueData* look = InMemoryScriptableLeagueDataRepository::Load()->GetLeagueDataBy(league.League->PrefabId);
    if (!look) return _onError.OnNext(std::make_exception_ptr(RankingLeaguesException("the game has no pictures of " + league.League->Name)));
    _textLeagueTitle->SetValue(Translation::Translate(look->TranslationId));
    _leagueIcon->SetPicture(look->Emblem);
    if (const UserPosition* position = league.GetUserPosition(_userId))
        _leaguePrize->SetPicture(MedalOf(position->Position, Switches::PrizePlaces(*_settings)));
    const PromotionStatus status = league.GetPromotionStatus(_userId);
    _textStatus->Show(status == PromotionStatus::ASCENDS ? "Ascend" : status == PromotionStatus::DESCENDS ? "Descend" : "Remains");
    _showRewardsComponent->ShowRewards(rewards);
    // Prizes and the claim button go together; with no rewards, the accept button stands alone.
    _goMiddleContainer->SetActive(!rewards.empty());
    _btnClaim->Object()->SetActive(!rewards.empty());
    _btnAccept->Object()->SetActive(rewards.empty());
    // Comes last, when listeners find the popup filled.
    _onShow.OnNext();
}

}  // namespace Vandrel::Leagues
