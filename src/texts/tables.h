#pragma once

#include "texts/translator.h"

namespace Vandrel::Translation {

// "KEY,text" a line, one text a line; plurals may come as {"one": …, "other": …}. Each key answers with and without TID_.
Texts ParseCommaTables(const std::vector<std::string>& languagesData);
// First "TID ID;en", then "TID_KEY;text", where a text may go on in the next lines.
Texts ParseSemicolonTables(const std::vector<std::string>& languagesData);

// Whether a text is a semicolon table, by its first line.
bool IsLocalizationFormat(const std::string& selectedLanguage);

// The texts of earlier tables take precedence over later ones. All have the format of the first.
Texts ParseTables(const std::vector<std::string>& languagesData);

class TranslatorFactory {
public:
    static std::shared_ptr<Translator> Create(const std::string& selectedLanguageData, const std::string& fallbackLanguageData,
                                              const std::string& templatesData);
    static void AddExtraLanguageData(Translator& translator, const std::string& selectedLanguageData, const std::string& fallbackLanguageData,
                                     const std::string& templatesData);
};

}  // namespace Vandrel::Translation
