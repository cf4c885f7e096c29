#include "core/records.h"

#include "economy/wallet.h"
#include "streams/scheduler.h"

namespace Vandrel::PickAPrize {

void Resource::Fields(JsonFields& f) {
    f("type", Name)("currency", Name)("amount", Quantity);
    if (const auto known = Economy::ParseKvrResource(Name)) Name = Economy::NameOf(*known);  // a platform may write "COINS"
}

std::vector<Resource> Flat(const std::vector<Resource>& resources) {
    std::vector<Resource> flat;
    for (const Resource& one : resources) {
        const auto same = std::find_if(flat.begin(), flat.end(), [&](const Resource& known) { return known.Name == one.Name; });
        if (same == flat.end()) flat.push_back(one);
        else same->Quantity += one.Quantity;
    }
    return flat;
}

TimeSpan Availability::RemainingTimeToPlay() const { return AvailableOn - Clock::UtcNow(); }

}  // namespace Vandrel::PickAPrize
