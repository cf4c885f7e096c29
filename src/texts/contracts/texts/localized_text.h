#pragma once

#include "engine/graphics.h"
#include "texts/translator.h"

namespace Vandrel::Translation {

class InvalidLocalizedText : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Beside a Text: writes the text of a key into it, again after each change of the language, also after one that it
// missed while it was hidden.
class LocalizedTextBehaviour : public Component {
public:
    std::string tid = Field("tid", &tid, "TID_MISSING_ID");

    std::string GetLocalizedText() const { return GetLocalizedTextWithKey(tid); }
    std::string GetLocalizedTextWithKey(const std::string& key) const;
    std::string GetLocalizedTextByName(const MixedParams& parameters) const { return GetLocalizedTextByNameWithKey(tid, parameters); }
    std::string GetLocalizedTextByNameWithKey(const std::string& key, const MixedParams& parameters) const;
    std::string GetLocalizedTextWith(const MixedParams& mixedParams) const { return GetLocalizedTextByName(mixedParams); }
    std::string GetLocalizedTextWithParamsAndKey(const std::string& key, const MixedParams& mixedParams) const {
        return GetLocalizedTextByNameWithKey(key, mixedParams);
    }
    std::string GetLocalizedTextByPosition(const std::vector<std::string>& parameters) const {
        return GetLocalizedTextByPositionWithKey(tid, parameters);
    }
    std::string GetLocalizedTextByPositionWithKey(const std::string& key, const std::vector<std::string>& parameters) const;

    Ref<Text> TextComponent();                      // throws InvalidLocalizedText if there is none
    virtual bool NeedsTid() const { return true; }  // false: something else says what is shown

    void OnEnabled() override;
    void OnDisabled() override { _disposable.Clear(); }

protected:
    virtual void UpdateText() { OnUpdateText(GetLocalizedText()); }
    virtual void OnUpdateText(const std::string& localizedText) { (void)localizedText; }
    void SetText(std::string text);

private:
    // A backslash and an n in the table become a new line.
    bool _reparseEscapedCharacters = Field("reparseEscapedCharacters", &_reparseEscapedCharacters, false);
    Ref<Text> _textComponent;
    std::string _lastLanguage;
    Disposer _disposable;
};

class LocalizedTextMeshPro : public LocalizedTextBehaviour {
protected:
    void OnUpdateText(const std::string& localizedText) override { SetText(localizedText); }
};

// The same for texts with numbers and names in them. The last refresh is done again when the language changes; until
// there was one, and without fixed parameters, the label keeps what its template says.
class ParameterizedLocalizedTextMeshPro : public LocalizedTextBehaviour {
public:
    void RefreshByName(const MixedParams& parameters);
    void RefreshByNameWithKey(const std::string& key, const MixedParams& parameters);
    void RefreshWith(const MixedParams& mixedParams) { RefreshByName(mixedParams); }
    void RefreshWithParamsAndKey(const std::string& key, const MixedParams& mixedParams) { RefreshByNameWithKey(key, mixedParams); }
    void RefreshByPosition(const std::vector<std::string>& parameters);
    void RefreshByPositionWithKey(const std::string& key, const std::vector<std::string>& parameters);
    void RefreshByPositionWithKeyAndFixedParameters(const std::string& key);  // until the next refresh
    void ExecuteAndSetAction(std::function<void()> action);

    bool NeedsTid() const override { return !_fixedParameters.empty(); }
    void OnCreated() override;

protected:
    void UpdateText() override;

private:
    std::vector<std::string> _fixedParameters = Field("fixedParameters", &_fixedParameters, std::vector<std::string>());
    std::function<void()> _lastAction;
};

using LocalizedText = LocalizedTextMeshPro;
using ParameterizedLocalizedText = ParameterizedLocalizedTextMeshPro;

}  // namespace Vandrel::Translation
