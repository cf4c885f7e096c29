#pragma once

#include "engine/asset.h"
#include "texts/translator.h"

namespace Vandrel::Translation {

class LanguageNotFoundException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

class TranslatorConfig : public Asset {
public:
    std::string FilesPath = Field("FilesPath", &FilesPath, "Translator/Languages");
    std::string FallbackLanguage = Field("FallbackLanguage", &FallbackLanguage, "en");
    std::string TextTemplatesPath = Field("TextTemplatesPath", &TextTemplatesPath, "");
    std::string RemoteExtraFilesPath = Field("RemoteExtraFilesPath", &RemoteExtraFilesPath, "");  // ends in "/"; empty: none
};

class TranslatorLoader {
public:
    explicit TranslatorLoader(const TranslatorConfig& config);  // throws if the fallback language isn't there
    static TranslatorLoader FromAsset(const std::string& path) { return TranslatorLoader(*ConfigOf(path)); }
    static std::shared_ptr<TranslatorConfig> ConfigOf(const std::string& path);

    std::shared_ptr<Translator> GetTranslatorFor(const std::string& selectedLanguage) const;

    // All tables of a language: PATH.csv, and those in the folder PATH/, one a feature.
    static std::vector<std::string> FilesOf(const std::string& path);
    static Maybe<std::string> ReadTables(const std::string& path);  // joined

private:
    std::string ReadFile(const std::string& filename) const;  // throws LanguageNotFoundException
    void AddRemoteTexts(const std::shared_ptr<Translator>& to, const std::string& language, const std::string& templates) const;

    std::string _filesPath, _fallbackLanguage, _textTemplatesPath, _remoteExtraFilesPath;
    std::string _fallbackLanguageData;
};

}  // namespace Vandrel::Translation
