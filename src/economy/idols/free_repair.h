#pragma once

#include "hex/gateways.h"
#include "idols/idols_service.h"
#include "idols/metrics.h"
#include "idols/navigator.h"

namespace Vandrel::Idols {

// The idol mends a tile by itself whenever it has the energy for it.
class UseFreeRepairWhenAvailable final : public Hex::ICoreGameplayIdolGateway {
public:
    UseFreeRepairWhenAvailable(std::shared_ptr<IdolsService> idols, std::shared_ptr<IIdolsNavigator> navigator, std::shared_ptr<IdolsMetrics> metrics)
        : _idols(std::move(idols)), _navigator(std::move(navigator)), _metrics(std::move(metrics)) {}
    Observable<bool> ShowFreeTileRepairWhenAvailable(const std::string& tile) override;

private:
    std::shared_ptr<IdolsService> _idols;
    std::shared_ptr<IIdolsNavigator> _navigator;
    std::shared_ptr<IdolsMetrics> _metrics;
    Lifetime _life;
};

}  // namespace Vandrel::Idols
