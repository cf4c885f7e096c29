#pragma once

#include "hex/gateways.h"
#include "idols/idol_found.h"

namespace Vandrel::Idols {

// The idol mends a tile by itself whenever it has the energy for it. One that was found this very moment says first who it is.
class UseFreeRepairWhenAvailable final : public Hex::ICoreGameplayIdolGateway {
public:
    UseFreeRepairWhenAvailable(std::shared_ptr<IdolsService> idols, std::shared_ptr<IdolFound> found, std::shared_ptr<IIdolsNavigator> navigator,
                               std::shared_ptr<IdolsMetrics> metrics)
        : _idols(std::move(idols)), _found(std::move(found)), _navigator(std::move(navigator)), _metrics(std::move(metrics)) {}
    Observable<bool> ShowFreeTileRepairWhenAvailable(const std::string& tile) override;

private:
    Observable<bool> Mend(const Idol& idol, const std::string& tile);

    std::shared_ptr<IdolsService> _idols;
    std::shared_ptr<IdolFound> _found;
    std::shared_ptr<IIdolsNavigator> _navigator;
    std::shared_ptr<IdolsMetrics> _metrics;
    Lifetime _life;
};

}  // namespace Vandrel::Idols
