#pragma once

namespace Vandrel::Missions {

// Where a mission can be played.
class MissionsNavigationCoordinator {
public:
    explicit MissionsNavigationCoordinator(std::function<void()> byDefault) : _default(std::move(byDefault)) {}
    void AddRule(const std::string& goActionId, std::function<void()> simulateUserNavigation) {
        _rules[goActionId] = std::move(simulateUserNavigation);
    }
    void GoTo(const std::string& goActionId) const {
        const auto rule = _rules.find(goActionId);
        (rule == _rules.end() ? _default : rule->second)();
    }

private:
    std::function<void()> _default;
    std::map<std::string, std::function<void()>> _rules;
};

}  // namespace Vandrel::Missions
