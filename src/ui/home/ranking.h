#pragma once

#include "engine/graphics.h"
#include "leagues/current_league.h"

namespace Vandrel {
class IGameSettingsService;
class IUserPlayerPrefs;
namespace Analytics {
class IEventTagger;
}
}  // namespace Vandrel

namespace Vandrel::Ui {

enum class RankingCategory { Wood, Silver, Gold, Diamond };

struct Ranking {
    RankingCategory category = RankingCategory::Wood;
    int tier = 1;  // to 3
    static Ranking Of(int prefabId);
    bool operator==(const Ranking&) const = default;
};

using CurrentLeague = std::function<Maybe<Leagues::League>()>;  // the player's, as far as it is known

struct RankingFrameParts {
    CurrentLeague League;
    std::shared_ptr<IGameSettingsService> Settings;
    std::shared_ptr<IUserPlayerPrefs> Prefs;
    std::shared_ptr<Analytics::IEventTagger> Tagger;
};

// The ring around the player's picture, and up to three tips on it: which league, and how far up in it.
class OldRankingFrameView final : public Component {
public:
    void Provide(RankingFrameParts parts) { _parts = std::move(parts); }
    void OnCreated() override;
    void OnEnabled() override;

private:
    void UpdateViewWithLeagueValue();
    void Show(const Ranking& ranking);

    Ref<SceneObject> generalRankingIconContainer = Field("general", &generalRankingIconContainer);
    Ref<SceneObject> expertRankingIconContainer = Field("expert", &expertRankingIconContainer);  // only for diamond
    Ref<Image> ringRankingIcon = Field("ring", &ringRankingIcon);
    Ref<Image> tipTopRankingIcon = Field("tipTop", &tipTopRankingIcon);
    std::vector<Ref<Image>> _sideTips = Field("tipsAside", &_sideTips);
    std::vector<Sprite> rings = Field("rings", &rings), tips = Field("tips", &tips);  // wood, silver, gold, diamond
    RankingFrameParts _parts;
};

// The name of the player's league.
class RankingTextView final : public Component {
public:
    void Provide(CurrentLeague currentLeague) { _currentLeague = std::move(currentLeague); }
    void OnCreated() override;
    void OnEnabled() override { UpdateView(); }

private:
    void UpdateView();
    Ref<Text> rankingText = Field("text", &rankingText);
    CurrentLeague _currentLeague;
};

}  // namespace Vandrel::Ui
