#include "editions.h"
#include "loader.h"
#include "streams/subject.h"
#include "tables.h"

namespace Vandrel::Translation {

namespace {

constexpr const char* Config = "Translator/config";

struct Current {
    std::shared_ptr<Translator> translator = TranslatorFactory::Create("", "", "");
    std::string language;
    int edition = 0;
    Subject<std::string> changes;
    Subject<Unit> additions;

    static Current& The() {
        static Current& current = *new Current;
        return current;
    }
};

void Use(const TranslatorLoader& loader, const std::string& language) {
    Current::The().translator = loader.GetTranslatorFor(language);
    TranslatorProvider::OnLanguageUpdated(language);
}

}  // namespace

void TranslatorProvider::InitTranslator(const std::string& selectedLanguage) { InitTranslator(selectedLanguage, Config); }
void TranslatorProvider::InitTranslator(const std::string& selectedLanguage, const std::string& configPath) {
    Use(TranslatorLoader::FromAsset(configPath), selectedLanguage);
}
void TranslatorProvider::InitTranslator(const std::string& selectedLanguage, const TranslatorConfig& config) {
    Use(TranslatorLoader(config), selectedLanguage);
}

std::shared_ptr<Translator> TranslatorProvider::GetTranslator() { return Current::The().translator; }
std::string TranslatorProvider::GetCurrentLanguage() { return Current::The().language; }
Observable<std::string> TranslatorProvider::OnLanguageChanged() { return Current::The().changes.AsObservable(); }

bool TranslatorProvider::HasTexts(const std::string& language) {
    return !TranslatorLoader::FilesOf(TranslatorLoader::ConfigOf(Config)->FilesPath + "/" + language).empty();
}

void Editions::TextsAdded(const Translator& to) {
    if (&to != Current::The().translator.get()) return;
    ++Current::The().edition;
    Current::The().additions.OnNext();
}
Observable<Unit> Editions::OnTextsAdded() { return Current::The().additions.AsObservable(); }
std::string Editions::Now() {
    const Current& current = Current::The();
    return current.edition == 0 ? "" : current.language + " " + std::to_string(current.edition);
}

void TranslatorProvider::OnLanguageUpdated(const std::string& selectedLanguage) {
    ChangeLanguage(selectedLanguage);
    SendLanguageChangedEvent(selectedLanguage);
}
void TranslatorProvider::ChangeLanguage(const std::string& selectedLanguage) {
    Current::The().language = selectedLanguage;
    ++Current::The().edition;
}
void TranslatorProvider::SendLanguageChangedEvent(const std::string& selectedLanguage) { Current::The().changes.OnNext(selectedLanguage); }

}  // namespace Vandrel::Translation
