#pragma once

#include "streams/lifetime.h"

namespace Vandrel::PickAPrize {

class PickAPrizeGateway;
class RetriesRepository;

// Takes the prizes home: the popup opens, then everybody hears what they were.
class PickAPrizeCollectRewardsCollaborator {
public:
    PickAPrizeCollectRewardsCollaborator(std::shared_ptr<PickAPrizeGateway> gateway, std::shared_ptr<RetriesRepository> retries)
        : _gateway(std::move(gateway)), _retries(std::move(retries)) {}
    void CollectRewards();

private:
    std::shared_ptr<PickAPrizeGateway> _gateway;
    std::shared_ptr<RetriesRepository> _retries;
    Lifetime _life;
};

}  // namespace Vandrel::PickAPrize
