#pragma once

#include "foundation/accessor.h"
#include "streams/maybe.h"

namespace Vandrel {
class EventParameters;
}

namespace Vandrel::Analytics {

using PropertyValue = std::variant<std::monostate, bool, int, std::int64_t, float, double, std::string, std::vector<double>>;
std::string TextOf(const PropertyValue& value);

// Named values in the order in which their names first came.
class Properties {
public:
    using Pair = std::pair<std::string, PropertyValue>;
    Properties() = default;
    Properties(std::initializer_list<Pair> pairs);
    void Add(const std::string& key, PropertyValue value);
    const PropertyValue& Get(const std::string& key) const;  // throws if it isn't there
    void Remove(const std::string& key);
    bool ContainsKey(const std::string& key) const;
    Properties Merge(const Properties& other) const;  // the other's values win
    const std::vector<Pair>& Data() const { return _pairs; }
    std::string GetLog() const;
    bool operator==(const Properties&) const = default;

private:
    std::vector<Pair> _pairs;
};

// What an event of the game carries. Lists and the like go as their text.
Properties ToProperties(const EventParameters& parameters);

struct RevenueProperties {
    std::string ProductId;
    int Quantity = 1;
    double Price = 0;
    Maybe<std::string> Receipt, ReceiptSignature;
};

enum class EventCategory {
    Connection,
    Content,
    Conversion,
    Economy,
    Error,
    Gameplay,
    Monetization,
    Navigation,
    Notifications,
    Progress,
    Social,
    Technical
};
const char* PrefixOf(EventCategory category);

class ITagEvent {
public:
    virtual ~ITagEvent() = default;
    virtual std::string Id() = 0;
    virtual void TagEvent(const std::string& eventKey, const Properties& properties) = 0;
};
class ITagEventPlugin {
public:
    virtual ~ITagEventPlugin() = default;
    virtual void OnTagEvent(const std::string& userId, const std::string& eventKey, const Properties& properties,
                            const std::vector<std::shared_ptr<ITagEvent>>& taggers) = 0;
    virtual void OnTagRevenue(const std::string& userId, const RevenueProperties& properties,
                              const std::vector<std::shared_ptr<ITagEvent>>& taggers) = 0;
};

// The one object through which the game reports to the analytics services.
class IEventTagger {
public:
    virtual ~IEventTagger() = default;
    virtual std::string UserId() = 0;
    virtual void SetUserId(const std::string& userId) = 0;
    virtual void SetUserProperty(const std::string& key, const PropertyValue& value) = 0;
    virtual void SetUserProperties(const Properties& properties) = 0;
    virtual void CleanUserProperties() = 0;
    virtual void CleanUserProperty(const std::string& key) = 0;
    virtual void CleanUser() = 0;
    virtual void AddTagEventPlugin(std::shared_ptr<ITagEventPlugin> tagEventPlugin) = 0;
    virtual void TagEvent(const std::string& eventKey, const Properties& properties = {}) = 0;
    virtual void TagEvent(EventCategory eventCategory, const std::string& eventName, const Properties& properties = {}) = 0;
    virtual void TagRevenueEvent(const RevenueProperties& revenueProperties) = 0;
};

// The first of those services alone, for reports that are none of the others' business.
class IAmplitudeClient {
public:
    virtual ~IAmplitudeClient() = default;
    virtual void LogEvent(const std::string& name, const Properties& properties) = 0;
    virtual void SetUserProperties(const Properties& properties) = 0;
    virtual void ForgetPlayer() = 0;  // whoever plays next comes from another device, as far as it knows
};

}  // namespace Vandrel::Analytics

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Analytics::IEventTagger> GetEventTagger{"ServiceProvider.GetEventTagger"};
inline constexpr Accessor<Analytics::IAmplitudeClient> AmplitudeClient{"ServiceProvider.AmplitudeClient"};
}  // namespace Vandrel::ServiceProvider
