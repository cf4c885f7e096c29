#pragma once

#include "engine/graphics.h"
#include "leagues/current_league.h"

namespace Vandrel::Ui {

enum class RankingCategory { Wood, Silver, Gold, Diamond };

struct Ranking {
    RankingCategory category = RankingCategory::Wood;
    int tier = 1;  // to 3
    static Ranking Of(int prefabId);
    bool operator==(const Ranking&) const = default;
};

// The ring around the player's picture, and up to three tips on it: which league, and how far up in it.
class OldRankingFrameView final : public Component {
public:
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
};

// The name of the player's league.
class RankingTextView final : public Component {
public:
    void OnCreated() override;
    void OnEnabled() override { UpdateView(); }

private:
    void UpdateView();
    Ref<Text> rankingText = Field("text", &rankingText);
};

}  // namespace Vandrel::Ui
