#include "texts/localized_text.h"

#include "editions.h"
#include "engine/object.h"
#include "foundation/numbers.h"

namespace Vandrel::Translation {

std::string LocalizedTextBehaviour::GetLocalizedTextWithKey(const std::string& key) const { return Translate(key); }
std::string LocalizedTextBehaviour::GetLocalizedTextByNameWithKey(const std::string& key, const MixedParams& parameters) const {
    return TranslatorProvider::GetTranslator()->TranslateByName(key, parameters);
}
std::string LocalizedTextBehaviour::GetLocalizedTextByPositionWithKey(const std::string& key, const std::vector<std::string>& parameters) const {
    return TranslatorProvider::GetTranslator()->TranslateByPosition(key, parameters);
}

Ref<Text> LocalizedTextBehaviour::TextComponent() {
    if (!_textComponent) _textComponent = Object()->Get<Text>();
    if (!_textComponent) throw InvalidLocalizedText(Object()->Name() + " does not have a Text Component");
    return _textComponent;
}

void LocalizedTextBehaviour::SetText(std::string text) {
    if (_reparseEscapedCharacters) text = ReplacedAll(std::move(text), "\\n", "\n");
    TextComponent()->SetValue(text);
}

void LocalizedTextBehaviour::OnEnabled() {
    Merge(TranslatorProvider::OnLanguageChanged().AsUnit(), Editions::OnTextsAdded()).Subscribe(_disposable, [this] {
        _lastLanguage = Editions::Now();
        UpdateText();
    });
    const std::string edition = Editions::Now();
    if (std::exchange(_lastLanguage, edition) != edition) UpdateText();
}

void ParameterizedLocalizedTextMeshPro::OnCreated() {
    if (!_fixedParameters.empty() && !_lastAction) _lastAction = [this] { SetText(GetLocalizedTextByPosition(_fixedParameters)); };
}

void ParameterizedLocalizedTextMeshPro::UpdateText() {
    if (const auto action = _lastAction) action();
}

void ParameterizedLocalizedTextMeshPro::ExecuteAndSetAction(std::function<void()> action) {
    _lastAction = action;
    action();
}

void ParameterizedLocalizedTextMeshPro::RefreshByName(const MixedParams& parameters) {
    ExecuteAndSetAction([this, parameters] { SetText(GetLocalizedTextByName(parameters)); });
}
void ParameterizedLocalizedTextMeshPro::RefreshByNameWithKey(const std::string& key, const MixedParams& parameters) {
    ExecuteAndSetAction([this, key, parameters] { SetText(GetLocalizedTextByNameWithKey(key, parameters)); });
}
void ParameterizedLocalizedTextMeshPro::RefreshByPosition(const std::vector<std::string>& parameters) {
    ExecuteAndSetAction([this, parameters] { SetText(GetLocalizedTextByPosition(parameters)); });
}
void ParameterizedLocalizedTextMeshPro::RefreshByPositionWithKey(const std::string& key, const std::vector<std::string>& parameters) {
    ExecuteAndSetAction([this, key, parameters] { SetText(GetLocalizedTextByPositionWithKey(key, parameters)); });
}
void ParameterizedLocalizedTextMeshPro::RefreshByPositionWithKeyAndFixedParameters(const std::string& key) {
    SetText(GetLocalizedTextByPositionWithKey(key, _fixedParameters));
}

}  // namespace Vandrel::Translation
