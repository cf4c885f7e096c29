#include "hub/event_tagger.h"

#include "hub/each.h"

namespace Vandrel::Analytics {

bool TagRules::ShouldTag(const std::string& taggerId, const std::string& eventKey) const {
    const auto rules = _rules.find(taggerId);
    return rules == _rules.end() || std::all_of(rules->second.begin(), rules->second.end(), [&](const Rule& rule) { return rule(eventKey); });
}

void EventTagger::NotifyUpdate() const {
    TellEach(_onUserInfoUpdated, [this](const UserUpdateEvent& handler) { handler(_user); });
}
void EventTagger::SetUserId(const std::string& userId) {
    _user.Id = userId;
    NotifyUpdate();
}
void EventTagger::SetUserProperty(const std::string& key, const PropertyValue& value) {
    _user.UserProperties.Add(key, value);
    NotifyUpdate();
}
void EventTagger::SetUserProperties(const Properties& properties) {
    _user.UserProperties = _user.UserProperties.Merge(properties);
    NotifyUpdate();
}
void EventTagger::CleanUserProperties() {
    _user.UserProperties = {};
    NotifyUpdate();
}
void EventTagger::CleanUserProperty(const std::string& key) {
    _user.UserProperties.Remove(key);
    NotifyUpdate();
}
void EventTagger::CleanUser() {
    _user = {};
    NotifyUpdate();
}

void EventTagger::TagEvent(const std::string& eventKey, const Properties& properties) {
    TellEach(_taggers, [&](const std::shared_ptr<ITagEvent>& tagger) {
        if (_rules.ShouldTag(tagger->Id(), eventKey)) tagger->TagEvent(eventKey, properties);
    });
    TellEach(_tagEventPlugins, [&](const std::shared_ptr<ITagEventPlugin>& plugin) { plugin->OnTagEvent(_user.Id, eventKey, properties, _taggers); });
}
void EventTagger::TagEvent(EventCategory eventCategory, const std::string& eventName, const Properties& properties) {
    TagEvent(std::string(PrefixOf(eventCategory)) + "_" + eventName, properties);
}
void EventTagger::TagRevenueEvent(const RevenueProperties& revenueProperties) {
    TellEach(_revenueTaggers, [&](const std::shared_ptr<IRevenueEvent>& tagger) { tagger->RevenueTagEvent(revenueProperties); });
    TellEach(_tagEventPlugins, [&](const std::shared_ptr<ITagEventPlugin>& plugin) { plugin->OnTagRevenue(_user.Id, revenueProperties, _taggers); });
}

}  // namespace Vandrel::Analytics
