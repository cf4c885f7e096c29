#pragma once

#include "analytics/event_tagger.h"

namespace Vandrel::Analytics {

// Who plays, as analytics knows it.
struct UserInfo {
    std::string Id;
    Properties UserProperties;
};

class IRevenueEvent {
public:
    virtual ~IRevenueEvent() = default;
    virtual void RevenueTagEvent(const RevenueProperties& revenueProperties) = 0;
};

// Which events a service gets.
class TagRules {
public:
    using Rule = std::function<bool(const std::string& eventKey)>;
    static Rule AcceptOnly(std::set<std::string> tags) {
        return [tags = std::move(tags)](const std::string& key) { return tags.contains(key); };
    }
    static Rule RejectOnly(std::set<std::string> tags) {
        return [tags = std::move(tags)](const std::string& key) { return !tags.contains(key); };
    }
    void AddRule(const std::string& taggerId, Rule rule) { _rules[taggerId].push_back(std::move(rule)); }
    bool ShouldTag(const std::string& taggerId, const std::string& eventKey) const;  // when all rules of the service agree

private:
    std::map<std::string, std::vector<Rule>> _rules;
};

// Hands every report to the services in the order in which they registered, then to the plugins. One that fails is
// logged, and costs neither the others nor the game the report.
class EventTagger final : public IEventTagger {
public:
    using UserUpdateEvent = std::function<void(const UserInfo&)>;
    void RegisterTagger(std::shared_ptr<ITagEvent> tagger) { _taggers.push_back(std::move(tagger)); }
    void RegisterRevenueTagger(std::shared_ptr<IRevenueEvent> tagger) { _revenueTaggers.push_back(std::move(tagger)); }
    void OnUserInfoUpdate(UserUpdateEvent handler) { _onUserInfoUpdated.push_back(std::move(handler)); }
    TagRules& Rules() { return _rules; }
    bool HasTagger(const std::shared_ptr<ITagEvent>& tagger) const { return std::count(_taggers.begin(), _taggers.end(), tagger) > 0; }
    bool HasRevenueTagger(const std::shared_ptr<IRevenueEvent>& tagger) const {
        return std::count(_revenueTaggers.begin(), _revenueTaggers.end(), tagger) > 0;
    }

    std::string UserId() override { return _user.Id; }
    void SetUserId(const std::string& userId) override;
    void SetUserProperty(const std::string& key, const PropertyValue& value) override;
    void SetUserProperties(const Properties& properties) override;
    void CleanUserProperties() override;
    void CleanUserProperty(const std::string& key) override;
    void CleanUser() override;
    void AddTagEventPlugin(std::shared_ptr<ITagEventPlugin> tagEventPlugin) override { _tagEventPlugins.push_back(std::move(tagEventPlugin)); }
    void TagEvent(const std::string& eventKey, const Properties& properties) override;
    void TagEvent(EventCategory eventCategory, const std::string& eventName, const Properties& properties) override;
    void TagRevenueEvent(const RevenueProperties& revenueProperties) override;

private:
    void NotifyUpdate() const;
    UserInfo _user;
    std::vector<std::shared_ptr<ITagEvent>> _taggers;
    std::vector<std::shared_ptr<IRevenueEvent>> _revenueTaggers;
    std::vector<std::shared_ptr<ITagEventPlugin>> _tagEventPlugins;
    std::vector<UserUpdateEvent> _onUserInfoUpdated;
    TagRules _rules;
};

}  // namespace Vandrel::Analytics
