#pragma once

#include "data/records.h"
#include "engine/graphics.h"
#include "screen/row.h"
#include "ui/widgets.h"

namespace Vandrel::Leagues {

class RankingLeaguesService;

// The league over the board, for as long as the trophies of a level are shown: the player among his neighbours. It stays away
// once the season is over, as the trophies are the next one's, and where nothing is known.
class UnityUserLeaguePreviewWidget final : public Component {
public:
    void Provide(std::shared_ptr<RankingLeaguesService> leagues, std::function<std::string()> getUserId);
    void OnEnabled() override;
    void OnDisabled() override { _shown.Clear(); }

private:
    void Present();
    void Show(const Platform::UserLeague& league);

    Ref<CanvasGroup> _card = Field("card", &_card);
    std::vector<Ref<CurrentLeagueUserItem>> userItems = Field("items", &userItems);
    Ref<SceneObject> spinner = Field("spinner", &spinner);
    Ref<Ui::ICountdownWidget> countdown = Field("countdown", &countdown);
    Ref<Image> _emblem = Field("emblem", &_emblem);

    std::shared_ptr<RankingLeaguesService> _leagues;
    std::function<std::string()> _getUserId;
    Disposer _shown;
};

}  // namespace Vandrel::Leagues
