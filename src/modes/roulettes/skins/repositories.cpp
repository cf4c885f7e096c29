#include "roulettes/skins/repositories.h"

#include "backend/player_prefs.h"

namespace Vandrel::Modes::Roulettes {

Maybe<Sprite> InMemoryRoulettePreviewRepository::GetById(const std::string& rouletteId) {
    const auto found = _previews.find(rouletteId);
    return found == _previews.end() ? Maybe<Sprite>() : found->second;
}

Maybe<TemplateRef> LastCustomRoulettePrefabRepository::Get(const std::string& rouletteId) {
    return rouletteId == _lastId && _lastRoulette ? Maybe<TemplateRef>(_lastRoulette) : Nothing;
}
void LastCustomRoulettePrefabRepository::Set(const TemplateRef& prefab, const std::string& rouletteId) {
    _lastId = rouletteId;
    _lastRoulette = prefab;
}

bool LastRouletteUnlockedRepository::HasToShow() { return _preferences->HasKey(NewRouletteUnlockedKey); }
void LastRouletteUnlockedRepository::ClearHasToShow() { _preferences->Delete(NewRouletteUnlockedKey); }
void LastRouletteUnlockedRepository::Set(const TemplateRef& prefab, const std::string& rouletteId) {
    _preferences->Set(NewRouletteUnlockedKey, rouletteId);
    _lastUnlockedRoulette = {rouletteId, prefab};
}

Maybe<std::string> SelectedRouletteRepository::Get() {
    const std::string selected = _preferences->GetString(SelectedRouletteKey, "");
    return selected.empty() ? Maybe<std::string>() : selected;
}
void SelectedRouletteRepository::Save(const std::string& rouletteId) {
    _preferences->Set(SelectedRouletteKey, rouletteId == ClassicRouletteId ? std::string() : rouletteId);
}

}  // namespace Vandrel::Modes::Roulettes
