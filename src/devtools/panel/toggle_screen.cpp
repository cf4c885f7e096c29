#include "panel/toggle_screen.h"

#include "foundation/text.h"

namespace Vandrel::Devtools {

void DebugToggleComponent::Setup(const std::string& featureName, bool isFeatureEnabled, OnToggleChanged onToggleChanged, bool toggleIsOverwritten) {
    _textMesh->SetValue(featureName);
    _toggle->SetQuietly(isFeatureEnabled);
    _changed->SetActive(toggleIsOverwritten);
    _toggle->Changed().Subscribe(*this, [this, featureName, onToggleChanged = std::move(onToggleChanged)](bool on) {
        _changed->SetActive(true);
        onToggleChanged(featureName, on);
    });
}

void ToggleScreen::Load(std::shared_ptr<OverrideableGameSettings> gameSettings, const std::shared_ptr<IFeature>& features) {
    _gameSettings = std::move(gameSettings);
    std::vector<std::pair<std::string, std::string>> keys;  // by which they stand in order, and as they are
    for (const std::string& key : features->GetBoolFeaturesKeysForCheat()) {
        const std::string lower = IgnoreDiacritics(key);
        keys.emplace_back((lower.starts_with("wip") ? "0" : "1") + lower, key);
    }
    std::sort(keys.begin(), keys.end());
    for (const auto& [order, key] : keys) {
        const Ref<DebugToggleComponent> row = Instantiate(_toggleModel, _togglesContainer)->Get<DebugToggleComponent>();
        row->Setup(
            key, StateOf(key),
            [settings = _gameSettings](const std::string& name, bool on) { settings->OverrideFeature(name, on ? "True" : "False"); }, false);
        _toggles.emplace_back(key, row);
    }
    _search->Changed().Subscribe(*this, [this](const std::string& text) { OnSearch(text); });
    OnSearch(_search->Value());
}

bool ToggleScreen::StateOf(const std::string& featureName) const {
    return _gameSettings->IsFlagFeature(featureName) && _gameSettings->GetBool(featureName, false);
}

void ToggleScreen::RefreshToggles() {
    for (const auto& [key, row] : _toggles) row->Refresh(StateOf(key));
}

void ToggleScreen::OnSearch(const std::string& text) {
    const std::string filter = IgnoreDiacritics(text);
    int shown = 0;
    for (const auto& [key, row] : _toggles) {
        const bool fits = IgnoreDiacritics(key).find(filter) != std::string::npos;
        row->Object()->SetActive(fits);
        if (fits) row->ShowStripe(shown++ % 2 == 0);
    }
    _count->SetValue(std::to_string(shown));
}

}  // namespace Vandrel::Devtools
