#pragma once

#include "economy/session_count.h"
#include "foundation/analytic_event.h"

namespace Vandrel::Economy {

// Runs an action on the first call in a run of the program, if there were enough sessions by then; later calls do nothing.
class ISessionCountForAction {
public:
    virtual ~ISessionCountForAction() = default;
    virtual void Execute(const std::function<void()>& actionToCall) = 0;
};
class SessionCountForActionAction final : public ISessionCountForAction {
public:
    SessionCountForActionAction(std::shared_ptr<ISessionCountService> count, int minCallsForAction, std::shared_ptr<IOnlyOnceRepository> onlyOnce)
        : _count(std::move(count)), _minCallsForAction(minCallsForAction), _onlyOnce(std::move(onlyOnce)) {}
    void Execute(const std::function<void()>& actionToCall) override {
        if (_onlyOnce->ShouldApply() && _count->Get() >= _minCallsForAction) actionToCall();
    }

private:
    std::shared_ptr<ISessionCountService> _count;
    int _minCallsForAction;
    std::shared_ptr<IOnlyOnceRepository> _onlyOnce;
};

}  // namespace Vandrel::Economy

namespace Vandrel::ActionsProvider {
inline constexpr Accessor<Economy::ISessionCountForAction> GetSessionCountForActionShowPiap{"ActionsProvider.GetSessionCountForActionShowPiap"};
}
