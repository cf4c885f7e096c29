#include "spare/append_translation_keys.h"

#include "engine/log.h"
#include "loader.h"
#include "tables.h"

namespace Vandrel::Translation {

void AppendTranslationKeys::Execute() const {
    const std::string language = _language();
    Log(Severity::Debug, "Adding Translation Cart Keys for Selected Language: " + language);
    const std::string selected = ReadFile(language), fallback = ReadFile("en");
    TranslatorFactory::AddExtraLanguageData(*TranslatorProvider::GetTranslator(), selected, fallback, "");
}

std::string AppendTranslationKeys::ReadFile(const std::string& name) const {
    if (const Maybe<std::string> tables = TranslatorLoader::ReadTables(PathOf(name))) return *tables;
    throw LanguageNotFoundException("Cart Language assets was not found at: " + PathOf(name));
}

}  // namespace Vandrel::Translation
