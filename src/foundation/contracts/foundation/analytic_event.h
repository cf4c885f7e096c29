#pragma once

#include "foundation/event.h"

namespace Vandrel {

enum class AnalyticType {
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
    Technical,
    UA
};

class AnalyticTypeNotFoundException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

class AnalyticPrefix {
public:
    static std::string For(AnalyticType type);  // "ecn", "nav"...
};

// An event that analytics records under its EventKey: AnalyticEvent::With(AnalyticType::Economy, "lives_spent") has the
// key "ecn_lives_spent".
class AnalyticEvent final : public Event {
public:
    static std::shared_ptr<const AnalyticEvent> With(AnalyticType type, std::string eventKey, bool tagOnlyOnce = false);
    static std::shared_ptr<const AnalyticEvent> With(AnalyticType type, std::string eventKey, bool tagOnlyOnce, EventParameters parameters);

    EventType ViewEventType() const { return EventType::ANALYTIC; }
    std::string EventKey() const;
    Vandrel::AnalyticType AnalyticType() const { return _analyticType; }
    bool TagOnlyOnce() const { return _tagOnlyOnce; }

private:
    AnalyticEvent(Vandrel::AnalyticType type, std::string eventKey, bool tagOnlyOnce, EventParameters parameters);

    Vandrel::AnalyticType _analyticType;
    bool _tagOnlyOnce;
};

// The keys of analytic events that are recorded once in the life of an installation.
class IEventKeyRepository {
public:
    virtual ~IEventKeyRepository() = default;
    virtual void Put(const std::string& eventKey) = 0;
    virtual bool ContainsEventKey(const std::string& eventKey) const = 0;
};

class AnalyticKeysRepository final : public IEventKeyRepository {
public:
    AnalyticKeysRepository();
    void Put(const std::string& eventKey) override;
    bool ContainsEventKey(const std::string& eventKey) const override;

private:
    std::vector<std::string> _eventKeys;
};

class IOnlyOnceRepository {
public:
    virtual ~IOnlyOnceRepository() = default;
    virtual bool ShouldApply() = 0;
};

// True once in a run of the program.
class OnlyOnceMemoryRepository final : public IOnlyOnceRepository {
public:
    bool ShouldApply() override { return std::exchange(_applies, false); }

private:
    bool _applies = true;
};

}  // namespace Vandrel
