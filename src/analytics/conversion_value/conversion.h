#pragma once

#include "foundation/json_record.h"

namespace Vandrel::Analytics {

// What counts in a player's first day, and where the conversion value steps up.
struct ConversionSetting {
    struct WeightedEvent {
        std::string eventName;
        double weight = 0;
        void Fields(JsonFields& f) { f("eventName", eventName)("weight", weight); }
    };
    std::string outputEvent, countryCode;
    std::vector<WeightedEvent> weightedEvents;
    std::vector<double> bucketLowBounds;  // increasing
    void Fields(JsonFields& f) {
        f("outputEvent", outputEvent)("countryCode", countryCode)("weightedEvents", weightedEvents).Whole("bucketLowBounds", bucketLowBounds);
    }

    const WeightedEvent* GetWeightedEventFor(const std::string& eventName) const;
    int ValueOf(double totalWeight) const;  // how many bounds it has reached
    double GetCurrentLowerBoundFor(double totalWeight) const;

    // Of the file assets/EventTagger/NAME.json: the country's own, else that for the rest of the world ("ROW").
    static Maybe<ConversionSetting> Load(const std::string& name, const std::string& countryCode);
};

// How far one player has come. Weights are kept by what they come from.
struct Conversion {
    static constexpr const char* Listed = "ListedEventWeightCategory";
    static constexpr const char* Ecpm = "EcpmWeightCategory";
    static constexpr const char* IAP = "IAPWeightCategory";
    static constexpr const char* Legacy = "LegacyWeightCategory";  // stored before they were told apart

    int value = 0;
    std::map<std::string, int> eventOccurrences;
    std::map<std::string, double> weightsByCategory;
    double weightedValue = 0;  // their sum
    void Fields(JsonFields& f) {
        f("value", value)("eventOccurrences", eventOccurrences)("weightsByCategory", weightsByCategory)("weightedValue", weightedValue);
    }
    double WeightOf(const char* category) const;
    void Add(const std::string& eventName, const char* category, double weight, const ConversionSetting& setting);
};

double RoundToFive(double number);  // decimal places, halves to even

}  // namespace Vandrel::Analytics
