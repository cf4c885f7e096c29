#include "home/ranking.h"

#include "analytics/event_tagger.h"
#include "backend/game_settings.h"
#include "backend/player_prefs.h"
#include "collectibles/switches.h"
#include "engine/object.h"
#include "texts/language_changed.h"
#include "texts/translator.h"

namespace Vandrel::Ui {

Ranking Ranking::Of(int prefabId) {
    const int category = std::clamp((prefabId - 1) / 3, 0, 3), tier = prefabId % 3;
    return {RankingCategory(category), tier > 0 ? tier : 3};
}

void OldRankingFrameView::OnCreated() {
    EventsProvider::On<Leagues::UserLeagueUpdatedEvent>().Subscribe(*this, [this] { UpdateViewWithLeagueValue(); });
}

// Players who wear frames of their own choice have no ring.
void OldRankingFrameView::OnEnabled() {
    if (Switches::Collectibles(*_parts.Settings)) generalRankingIconContainer->SetActive(false);
    else UpdateViewWithLeagueValue();
}

void OldRankingFrameView::UpdateViewWithLeagueValue() {
    const Maybe<Leagues::League> league = _parts.League();
    const bool shown = league && !league->TranslationId.empty();
    generalRankingIconContainer->SetActive(shown);
    if (!league) return;
    _parts.Prefs->Set("CURRENT_RANKING", league->Name);
    _parts.Tagger->SetUserProperty("current_league", league->Name);
    if (shown) Show(Ranking::Of(league->PrefabId));
}

void OldRankingFrameView::Show(const Ranking& ranking) {
    const std::size_t look = std::size_t(ranking.category);
    expertRankingIconContainer->SetActive(ranking.category == RankingCategory::Diamond);
    ringRankingIcon->SetPicture(rings.at(look));
    tipTopRankingIcon->SetPicture(tips.at(look));
    tipTopRankingIcon->Object()->SetActive(ranking.tier != 2);
    for (const Ref<Image>& tip : _sideTips) {
        tip->SetPicture(tips.at(look));
        tip->Object()->SetActive(ranking.tier != 1);
    }
}

void RankingTextView::OnCreated() {
    EventsProvider::On<Leagues::UserLeagueUpdatedEvent>().Subscribe(*this, [this] { UpdateView(); });
    EventsProvider::On<Translation::LanguageChangedEvent>().Subscribe(*this, [this] { UpdateView(); });
}

void RankingTextView::UpdateView() {
    const Maybe<Leagues::League> league = _currentLeague();
    if (league) rankingText->SetValue(league->TranslationId.empty() ? league->Name : Translation::Translate(league->TranslationId));
}

}  // namespace Vandrel::Ui
