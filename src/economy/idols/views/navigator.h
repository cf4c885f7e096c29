#pragma once

#include "idols/idols_service.h"
#include "idols/navigator.h"
#include "idols/recharge.h"
#include "streams/broker.h"

namespace Vandrel::Idols {

class IdolsNavigator final : public IIdolsNavigator {
public:
    IdolsNavigator(std::shared_ptr<IdolsService> idols, std::shared_ptr<IdolRecharge> recharge, MessageBroker bus)
        : _idols(std::move(idols)), _recharge(std::move(recharge)), _bus(std::move(bus)) {}
    Observable<Unit> NavigateToIdolUsagePopup(const Idol& before, const std::string& tile) override;
    Observable<Unit> NavigateToIdolRechargePopup() override;
    Observable<Unit> NavigateToIdolAcquirePopup() override;
    Observable<Unit> NavigateToIdolTutorial() override;

private:
    template <class View>
    Observable<Unit> OpenRecharge();

    std::shared_ptr<IdolsService> _idols;
    std::shared_ptr<IdolRecharge> _recharge;
    MessageBroker _bus;
    Lifetime _life;
};

}  // namespace Vandrel::Idols
