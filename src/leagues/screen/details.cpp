#include "screen/details.h"

#include "backend/game_settings.h"
#include "data/looks.h"
#include "economy/amount_text.h"
#include "engine/resources.h"
#include "engine/scene.h"
#include "foundation/easings.h"
#include "foundation/numbers.h"
#include "foundation/tween.h"
#include "leagues/switches.h"
#include "screen/rise.h"

namespace Vandrel::Leagues {
namespace {

using namespace Platform;

constexpr float BetweenCards = 0.05f, BetweenDeeds = 0.06f, MarkerSlides = 0.14f;  // seconds

// "1", "2–5", "21+"
std::string PlacesText(int first, int last, bool isLast) {
    if (isLast) return std::to_string(first) + "+";
    return first == last ? std::to_string(first) : std::to_string(first) + "–" + std::to_string(last);
}

}  // namespace

void ResourceItem::Show(const Sprite& picture, int amount) {
    _picture->SetPicture(picture);
    _txtAmount->SetValue(Economy::AmountText(amount));
}

void RewardsLayout::ShowRewards(const std::vector<Reward>& rewards, int place) {
    _rewardsContainer->DestroyChildren();
    for (const Reward& reward : rewards)
        if (const Sprite picture = PictureOfResource(reward.Id))
            Instantiate(_resourceItemPrefab, _rewardsContainer)->Get<ResourceItem>()->Show(picture, reward.Amount);
    for (std::size_t i = 0; i < _tierRewardMarker.size(); ++i) _tierRewardMarker[i]->SetActive(int(i) == place);
}

void RewardsLayout::SlideMarker(int from, int to) {
    const auto marker = [this](int place) {
        return std::size_t(place) < _tierRewardMarker.size() ? _tierRewardMarker[std::size_t(place)] : Ref<SceneObject>();
    };
    if (from == to || !marker(from) || !marker(to)) return;
    _sliding.Clear();  // which puts one that is still under way into its place
    const Vec2 start = marker(from)->AnchoredPosition(), end = marker(to)->AnchoredPosition();
    _sliding.Add([moved = marker(to), end] {
        if (moved) moved->SetAnchoredPosition(end);
    });
    RxTween::Make(start, end, MarkerSlides, Easings::QuadOut).Subscribe(_sliding, [moved = marker(to)](Vec2 position) {
        moved->SetAnchoredPosition(position);
    });
}

void TierItem::Load(const std::string& label, const Sprite& medal, const Sprite& chest) {
    _txtPosition->SetValue(label);
    _medal->SetPicture(medal);
    _chest->SetPicture(chest);
}

void LeaguesDetailItem::Load(const League& league, const std::vector<UserPosition>& table) {
    _league = league;
    std::erase_if(_league.Tiers, [](const Tier& tier) { return Lowered(tier.Id) == "default"; });
    if (const LeagueData* look = InMemoryScriptableLeagueDataRepository::Load()->GetLeagueDataBy(league.PrefabId)) {
        _emblem->SetPicture(look->Emblem);
        _plate->SetPicture({"ui/plate-" + look->Colour});
        _txtLeagueName->SetRing(Resources::PaletteColour(look->Colour + ".edge"));
        _txtLeagueName->SetValue(Translation::Translate(look->TranslationId));
    }
    _choosing.Clear();
    const std::vector<int> bounds = Switches::PrizePlaces(*_settings);
    for (std::size_t i = 0; i < _tierItems.size(); ++i) {
        const bool isThere = i < _league.Tiers.size();
        _tierItems[i]->Object()->SetActive(isThere);
        if (!isThere) continue;
        int first = 0, last = 0;  // the same places win in all leagues
        for (const UserPosition& one : table) {
            if (one.TierId != _league.Tiers[i].Id) continue;
            first = first == 0 ? one.Position : std::min(first, one.Position);
            last = std::max(last, one.Position);
        }
        _tierItems[i]->Load(first == 0 ? "" : PlacesText(first, last, last == int(table.size())), MedalOf(first, bounds),
                            PictureOfChest(ChestOf(first, bounds)));
        _tierItems[i]->OnSeeReward().Subscribe(_choosing, [this, i] {
            _rewardsLayout->SlideMarker(_seen, int(i));
            SeeRewards(int(i));
        });
    }
    _background->Show("Other");
    _goCurrentLeagueMarker->SetActive(false);
    SeeRewards(0);
}

void LeaguesDetailItem::SeeRewards(int tier) {
    _seen = tier;
    for (std::size_t i = 0; i < _tierItems.size(); ++i) _tierItems[i]->SetChosen(int(i) == tier);
    if (std::size_t(tier) < _league.Tiers.size()) _rewardsLayout->ShowRewards(_league.Tiers[std::size_t(tier)].Rewards, tier);
}

void LeaguesDetailItem::SetAsCurrentLeague(const std::string& tierId) {
    _background->Show("Yours");
    _goCurrentLeagueMarker->SetActive(true);
    for (std::size_t i = 0; i < _league.Tiers.size(); ++i)
        if (_league.Tiers[i].Id == tierId) SeeRewards(int(i));
}

void LeaguesDetailItem::Rise(float delay) { Leagues::Rise(_body, delay).Subscribe(_rising); }

void PlatformLeaguesDetailsWidget::OnCreated() {
    _back->Clicked().Subscribe(*this, [this] { FadeAway(); });
}

void PlatformLeaguesDetailsWidget::Show(const Season& season, const UserLeague& standing, const std::string& userId) {
    Hide();  // it may be on its way out
    Object()->SetActive(true);
    const Ref<SceneObject> content = _scrollRect->Content();
    content->DestroyChildren();
    std::vector<Ref<LeaguesDetailItem>> cards;
    Ref<SceneObject> own;
    for (auto league = season.Leagues.rbegin(); league != season.Leagues.rend(); ++league) {
        const Ref<LeaguesDetailItem> card = Instantiate(_leaguesDetailPrefab, content)->Get<LeaguesDetailItem>();
        card->Load(*league, standing.UserPositions);
        cards.push_back(card);
        if (!standing.League || own || card->LeagueId() != standing.League->Id) continue;
        const UserPosition* position = standing.GetUserPosition(userId);
        card->SetAsCurrentLeague(position ? position->TierId : "");
        own = card->Object();
    }
    _scrollRect->Object()->RebuildLayout();
    const float room = _scrollRect->Viewport()->Size().y, beyond = content->Size().y - room;
    const auto offset = [&content](const Ref<SceneObject>& card) {
        return content->Size().y * (1 - content->Pivot().y) - content->WorldToLocal(card->WorldPosition()).y;
    };
    const float scrolled = own && beyond > 0 ? std::clamp(offset(own) - room / 2, 0.0f, beyond) : 0;
    if (beyond > 0) _scrollRect->SetVerticalPosition(1 - scrolled / beyond);
    float delay = 0;
    for (const Ref<LeaguesDetailItem>& card : cards)
        if (offset(card->Object()) > scrolled - card->Object()->Size().y / 2) card->Rise(std::exchange(delay, delay + BetweenCards));
}

void ScoreEventItem::Load(const ScoreEvent& scoreEvent, float delay) {
    Rise(_body, delay).Subscribe(*this);
    _txtPointsToGive->SetValue(std::to_string(scoreEvent.Score));
    const ScoreEventLook* look = InMemoryScriptableScoreEventsRepository::Load()->GetScoreEventBy(scoreEvent.Id);
    _icon->Object()->SetActive(look);
    _txtScoreActionDescription->SetValue(look ? Translation::Translate(look->TranslationId) : "");
    if (!look) return;
    _icon->SetPicture(look->Icon);
    _icon->Object()->SetSize({look->Width, look->Width});
}

void PlatformScoreEventsWidget::OnCreated() {
    for (const Ref<Button>& button : _closing) button->Clicked().Subscribe(*this, [this] { FadeAway(); });
}

void PlatformScoreEventsWidget::Show(const std::vector<ScoreEvent>& events, const UserLeague& league) {
    Hide();
    Object()->SetActive(true);
    if (league.AscendPromotion) _rising->RefreshByPosition({std::to_string(league.AscendPromotion->Threshold)});
    if (league.DescendPromotion)
        _falling->RefreshByPosition({std::to_string(int(league.UserPositions.size()) + 1 - league.DescendPromotion->Threshold)});
    _itemsParent->DestroyChildren();
    float delay = BetweenDeeds;
    for (const ScoreEvent& event : events)
        Instantiate(_scoreEventPrefab, _itemsParent)->Get<ScoreEventItem>()->Load(event, std::exchange(delay, delay + BetweenDeeds));
}

}  // namespace Vandrel::Leagues
