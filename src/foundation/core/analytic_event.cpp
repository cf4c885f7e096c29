#include "foundation/analytic_event.h"

#include "engine/log.h"
#include "engine/preferences.h"
#include "foundation/event_parameters.h"
#include "json/value.h"

namespace Vandrel {
namespace {

constexpr const char* RepositoryDataKey = "eventKeyRepository";
constexpr std::array Prefixes = {"con", "cnt", "cnv", "ecn", "err", "gpy", "mon", "nav", "nti", "prg", "soc", "tec", "ua"};

}  // namespace

std::string AnalyticPrefix::For(AnalyticType type) {
    const auto number = static_cast<std::size_t>(type);
    if (number >= Prefixes.size())
        throw AnalyticTypeNotFoundException("The AnalyticType: [" + std::to_string(static_cast<int>(type)) + "] was not found.");
    return Prefixes[number];
}

AnalyticEvent::AnalyticEvent(Vandrel::AnalyticType type, std::string eventKey, bool tagOnlyOnce, EventParameters parameters)
    : Event(std::move(eventKey), std::move(parameters)), _analyticType(type), _tagOnlyOnce(tagOnlyOnce) {}

std::shared_ptr<const AnalyticEvent> AnalyticEvent::With(Vandrel::AnalyticType type, std::string eventKey, bool tagOnlyOnce,
                                                         EventParameters parameters) {
    return std::shared_ptr<const AnalyticEvent>(new AnalyticEvent(type, std::move(eventKey), tagOnlyOnce, std::move(parameters)));
}

std::shared_ptr<const AnalyticEvent> AnalyticEvent::With(Vandrel::AnalyticType type, std::string eventKey, bool tagOnlyOnce) {
    return With(type, std::move(eventKey), tagOnlyOnce, {});
}

std::string AnalyticEvent::EventKey() const { return AnalyticPrefix::For(_analyticType) + "_" + EventId; }

// A damaged list counts as empty: the next Put overwrites it.
AnalyticKeysRepository::AnalyticKeysRepository() {
    const std::string stored = Preferences::GetString(RepositoryDataKey);
    if (stored.empty()) return;
    try {
        const JsonValue keys = JsonValue::Parse(stored);
        if (keys.IsNull()) return;
        for (const JsonValue& key : keys.Items()) _eventKeys.push_back(key.AsString());
    } catch (const JsonError& error) {
        _eventKeys.clear();
        Log(Severity::Warning, std::string("the stored keys of analytic events are damaged: ") + error.what());
    }
}

void AnalyticKeysRepository::Put(const std::string& eventKey) {
    if (ContainsEventKey(eventKey)) return;
    _eventKeys.push_back(eventKey);
    JsonValue keys = JsonValue::Array();
    for (const std::string& key : _eventKeys) keys.Append(key);
    Preferences::SetString(RepositoryDataKey, keys.ToIndented());
}

bool AnalyticKeysRepository::ContainsEventKey(const std::string& eventKey) const {
    return std::find(_eventKeys.begin(), _eventKeys.end(), eventKey) != _eventKeys.end();
}

}  // namespace Vandrel
