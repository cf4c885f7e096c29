#pragma once

#include "economy/session_count.h"
#include "foundation/analytic_event.h"

namespace Vandrel::Economy {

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
