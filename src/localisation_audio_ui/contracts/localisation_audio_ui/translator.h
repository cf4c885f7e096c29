#pragma once

#include "shell/accessor.h"
#include "streams/observable.h"

namespace Vandrel::Translation {

using Texts = std::map<std::string, std::string>;

// Turns keys into the texts of the player's language. Keys are case-insensitive; a missing one answers itself in
// upper case.
class Translator {
public:
    virtual ~Translator() = default;
    virtual Observable<std::string> OnKeyNotFound() = 0;
    virtual std::string Translate(const std::string& key) = 0;
    virtual std::string TranslateByPosition(const std::string& key, const std::vector<std::string>& replacements) = 0;  // @%1, @%2 …
    virtual std::string TranslateByName(const std::string& key, const Texts& parameters) = 0;                           // {name}
    virtual std::string TranslateSingularOrPlural(const std::string& key, int value) = 0;
    virtual void AddKeys(const Texts& addedTranslationMap) = 0;
};

// The current translator and language of the application.
class TranslatorProvider {
public:
    static void InitTranslator(const std::string& selectedLanguage);
    static std::shared_ptr<Translator> GetTranslator();  // none before the first language is set
    static std::string GetCurrentLanguage();
    static Observable<std::string> OnLanguageChanged();  // later changes
};

class ITranslatorService {
public:
    virtual ~ITranslatorService() = default;
    virtual void Initialize() = 0;
    virtual std::string GetLanguage() = 0;
    virtual void SetLanguage(const std::string& language) = 0;
    virtual std::vector<std::string> GetAllLanguages() = 0;
    virtual std::string GetLanguageLocalizationKey(const std::string& language) = 0;
};

}  // namespace Vandrel::Translation

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Translation::ITranslatorService> TranslatorService{"ServiceProvider.TranslatorService"};
}
