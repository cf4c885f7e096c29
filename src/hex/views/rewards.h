#pragma once

#include "hex/gateways.h"

namespace Vandrel::Hex {

class ChestOverTheMap final : public IShowRewardsScreenGateway {
public:
    Observable<Unit> ShowRewardPopUpWith(const std::vector<Shell::Reward>& rewards, bool multiplyRewardEnabled) override;
};

}  // namespace Vandrel::Hex
