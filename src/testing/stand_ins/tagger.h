#pragma once

#include "analytics/event_tagger.h"

namespace Vandrel::Analytics {

// Tells nobody anything. A test overrides what it wants to hear of.
struct DeafTagger : IEventTagger {
    std::string UserId() override { return ""; }
    void SetUserId(const std::string&) override {}
    void SetUserProperty(const std::string&, const PropertyValue&) override {}
    void SetUserProperties(const Properties&) override {}
    void CleanUserProperties() override {}
    void CleanUserProperty(const std::string&) override {}
    void CleanUser() override {}
    void AddTagEventPlugin(std::shared_ptr<ITagEventPlugin>) override {}
    void TagEvent(const std::string&, const Properties&) override {}
    void TagEvent(EventCategory, const std::string&, const Properties&) override {}
    void TagRevenueEvent(const RevenueProperties&) override {}
};

// Remembers what is said of the player, as far as it's a text.
struct Tagger : DeafTagger {
    std::map<std::string, std::string> properties;
    void SetUserProperty(const std::string& key, const PropertyValue& value) override {
        if (const auto* text = std::get_if<std::string>(&value)) properties[key] = *text;
    }
};

}  // namespace Vandrel::Analytics
