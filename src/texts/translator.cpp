#include "editions.h"
#include "engine/log.h"
#include "placeholders.h"
#include "streams/subject.h"
#include "tables.h"
#include "texts/names.h"

namespace Vandrel::Translation {

namespace {

class DefaultTranslator final : public Translator {
public:
    explicit DefaultTranslator(Texts translation) : _translation(std::move(translation)) {}

    Observable<std::string> OnKeyNotFound() override { return _onKeyNotFound.AsObservable(); }

    std::string Translate(const std::string& key) override {
        const std::string name = KeyOf(key);
        const auto found = _translation.find(name);
        if (found != _translation.end()) return found->second;
        LogMissing("text", name);
        _onKeyNotFound.OnNext(name);
        return name;
    }
    std::string TranslateByPosition(const std::string& key, const std::vector<std::string>& replacements) override {
        return FillPlaceholders(Translate(key), _translation, {}, replacements);
    }
    std::string TranslateByName(const std::string& key, const MixedParams& parameters) override {
        return FillPlaceholders(Translate(key), _translation, parameters, {});
    }
    std::string TranslateSingularOrPlural(const std::string& key, int value) override {
        return TranslateByPosition(value == 1 ? key : key + "_plural", {std::to_string(value)});
    }
    bool Has(const std::string& key) const { return _translation.contains(KeyOf(key)); }
    void AddKeys(const Texts& addedTranslationMap) override {
        for (const auto& [key, text] : addedTranslationMap) _translation[KeyOf(key)] = text;
    }

private:
    Texts _translation;
    Subject<std::string> _onKeyNotFound;
};

}  // namespace

bool HasText(const std::string& key) {
    const auto* table = dynamic_cast<const DefaultTranslator*>(TranslatorProvider::GetTranslator().get());
    return !table || table->Has(key);
}

std::string TranslateName(const std::string& name) { return HasText(name) || KeyOf(name).starts_with("TID_") ? Translate(name) : name; }

std::shared_ptr<Translator> TranslatorFactory::Create(const std::string& selectedLanguageData, const std::string& fallbackLanguageData,
                                                      const std::string& templatesData) {
    return std::make_shared<DefaultTranslator>(ParseTables({selectedLanguageData, fallbackLanguageData, templatesData}));
}

void TranslatorFactory::AddExtraLanguageData(Translator& translator, const std::string& selectedLanguageData, const std::string& fallbackLanguageData,
                                             const std::string& templatesData) {
    translator.AddKeys(ParseTables({selectedLanguageData, fallbackLanguageData, templatesData}));
    Editions::TextsAdded(translator);
}

MixedParamsBuilder& MixedParamsBuilder::SetNamedValue(const std::string& key, const std::string& value) {
    _parameters[key] = value;
    return *this;
}
MixedParamsBuilder& MixedParamsBuilder::SetPositionalValues(const std::vector<std::string>& values) {
    for (std::size_t i = 0; i < values.size(); ++i) _parameters["@%" + std::to_string(i + 1)] = values[i];
    return *this;
}

}  // namespace Vandrel::Translation
