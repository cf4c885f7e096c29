#include "items/collectible_widget.h"

#include "engine/resources.h"
#include "engine/scene.h"

namespace Vandrel::Collectibles {
namespace {

std::string TemplateOf(const std::string& id) { return "Collectibles/" + id; }

}  // namespace

void CollectibleWidget::Load(const std::string&, bool enabled) {
    _isEnabled = enabled;
    if (ActiveAndEnabled()) _animator->SetBool("enabled", enabled);
}

void RankingLeaguesFrameWidget::Load(const std::string& userId, bool enabled) {
    const Maybe<int> league = _leagueOf ? _leagueOf(userId) : Maybe<int>();
    _leagueIndex = league ? std::clamp((*league - 1) / 3, 0, int(_looks.size()) - 1) : NoLeague;  // each has three ranks
    _picture->SetPicture(_looks.at(std::size_t(std::max(0, _leagueIndex))));
    CollectibleWidget::Load(userId, enabled);
}

Observable<Ref<SceneObject>> CollectibleWidgetProvider::InstantiateWidget(const std::string& id, const std::string& fallbackId) {
    return Observable<Ref<SceneObject>>::Start([id, fallbackId] {
        if (Exists(id)) return Instantiate(TemplateOf(id));
        if (!Exists(fallbackId)) throw CollectibleWidgetFetchException(fallbackId.empty() ? id : fallbackId);
        return Instantiate(TemplateOf(fallbackId));
    });
}

}  // namespace Vandrel::Collectibles
