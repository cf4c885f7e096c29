#pragma once

#include "foundation/accessor.h"
#include "streams/observable.h"

namespace Vandrel::Translation {

using Texts = std::map<std::string, std::string>;

// Values by name; those of @%1, @%2 … stand under the placeholder itself.
using MixedParams = Texts;

class MixedParamsBuilder {
public:
    static MixedParamsBuilder NewInstance() { return {}; }
    MixedParamsBuilder& SetNamedValue(const std::string& key, const std::string& value);
    MixedParamsBuilder& SetPositionalValues(const std::vector<std::string>& values);
    MixedParams Build() const { return _parameters; }

private:
    MixedParams _parameters;
};

// Turns keys into the texts of the player's language. Keys are case-insensitive; a missing one answers itself in
// upper case. Texts may hold @%1, {name} and {#TID_OTHER}; what isn't given stays as written.
class Translator {
public:
    virtual ~Translator() = default;
    virtual Observable<std::string> OnKeyNotFound() = 0;
    virtual std::string Translate(const std::string& key) = 0;
    virtual std::string TranslateByPosition(const std::string& key, const std::vector<std::string>& replacements) = 0;
    virtual std::string TranslateByName(const std::string& key, const MixedParams& parameters) = 0;
    // For any other number than 1 the text of KEY_PLURAL; @%1 is the number.
    virtual std::string TranslateSingularOrPlural(const std::string& key, int value) = 0;
    virtual void AddKeys(const Texts& addedTranslationMap) = 0;
};

class TranslatorConfig;

// The current translator and language of the application.
class TranslatorProvider {
public:
    static void InitTranslator(const std::string& selectedLanguage);
    static void InitTranslator(const std::string& selectedLanguage, const std::string& configPath);
    static void InitTranslator(const std::string& selectedLanguage, const TranslatorConfig& config);
    static std::shared_ptr<Translator> GetTranslator();  // before the first language is set: one without texts
    static std::string GetCurrentLanguage();
    static Observable<std::string> OnLanguageChanged();  // later changes
    static bool HasTexts(const std::string& language);   // otherwise it is shown in English

    // Without another translator: for whoever has one of its own.
    static void OnLanguageUpdated(const std::string& selectedLanguage);
    static void ChangeLanguage(const std::string& selectedLanguage);
    static void SendLanguageChangedEvent(const std::string& selectedLanguage);
};

inline std::string Translate(const std::string& key) { return TranslatorProvider::GetTranslator()->Translate(key); }
inline std::string Translate(const std::string& key, const std::vector<std::string>& replacements) {  // of "@%1", "@%2"
    return TranslatorProvider::GetTranslator()->TranslateByPosition(key, replacements);
}
inline std::string TranslateSingularOrPlural(const std::string& key, int value) {
    return TranslatorProvider::GetTranslator()->TranslateSingularOrPlural(key, value);
}

class ITranslatorService {
public:
    virtual ~ITranslatorService() = default;
    virtual void Initialize() = 0;
    virtual std::string GetLanguage() = 0;
    virtual void SetLanguage(const std::string& language) = 0;
    virtual std::vector<std::string> GetAllLanguages() = 0;
    virtual std::string GetLanguageLocalizationKey(const std::string& language) = 0;  // its own name: "Español"
};

}  // namespace Vandrel::Translation

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Translation::ITranslatorService> TranslatorService{"ServiceProvider.TranslatorService"};
}
