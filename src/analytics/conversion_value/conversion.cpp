#include "conversion_value/conversion.h"

#include "engine/resources.h"

namespace Vandrel::Analytics {
namespace {

struct CountriesSettings {
    std::string outputEvent;
    std::vector<ConversionSetting> countriesSettings;
    void Fields(JsonFields& f) { f("outputEvent", outputEvent)("countriesSettings", countriesSettings); }
};

std::string Upper(std::string text) {
    for (char& c : text)
        if (c >= 'a' && c <= 'z') c = static_cast<char>(c - 'a' + 'A');
    return text;
}

}  // namespace

double RoundToFive(double number) { return std::nearbyint(number * 1e5) / 1e5; }

Maybe<ConversionSetting> ConversionSetting::Load(const std::string& name, const std::string& countryCode) {
    const Maybe<std::string> text = Resources::Text("EventTagger/" + name + ".json");
    if (!text) return Nothing;
    const auto all = FromJson<CountriesSettings>(*text);
    for (const std::string& country : {Upper(countryCode), std::string("ROW")}) {
        for (ConversionSetting one : all.countriesSettings) {
            if (country.empty() || Upper(one.countryCode) != country) continue;
            one.outputEvent = all.outputEvent;
            one.countryCode = country;
            return one;
        }
    }
    throw std::runtime_error("ROW configuration is not present to fallback");
}

const ConversionSetting::WeightedEvent* ConversionSetting::GetWeightedEventFor(const std::string& eventName) const {
    const auto found =
        std::find_if(weightedEvents.begin(), weightedEvents.end(), [&](const WeightedEvent& one) { return one.eventName == eventName; });
    return found == weightedEvents.end() ? nullptr : &*found;
}

int ConversionSetting::ValueOf(double totalWeight) const {
    const auto beyond = std::find_if(bucketLowBounds.begin(), bucketLowBounds.end(), [=](double bound) { return bound > totalWeight; });
    return static_cast<int>(beyond - bucketLowBounds.begin());
}
double ConversionSetting::GetCurrentLowerBoundFor(double totalWeight) const {
    const int value = ValueOf(totalWeight);
    return value == 0 ? 0 : bucketLowBounds[value - 1];
}

double Conversion::WeightOf(const char* category) const {
    const auto found = weightsByCategory.find(category);
    return found == weightsByCategory.end() ? 0 : found->second;
}

void Conversion::Add(const std::string& eventName, const char* category, double weight, const ConversionSetting& setting) {
    if (weightsByCategory.empty() && weightedValue != 0) weightsByCategory[Legacy] = weightedValue;
    ++eventOccurrences[eventName];
    weightsByCategory[category] += weight;
    weightedValue = 0;
    for (const auto& [from, part] : weightsByCategory) weightedValue += part;
    value = setting.ValueOf(weightedValue);
}

}  // namespace Vandrel::Analytics
