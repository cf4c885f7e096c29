#include "idols/free_repair.h"

namespace Vandrel::Idols {

Observable<bool> UseFreeRepairWhenAvailable::ShowFreeTileRepairWhenAvailable(const std::string& tile) {
    return Observable<bool>::Defer([this, tile] {
               const Maybe<Idol> idol = _idols->GetActiveIdol();
               if (!idol || !idol->HasUses()) return Observable<bool>::Return(false);
               return _found->Introduce().SelectMany([this, idol = *idol, tile] { return Mend(idol, tile); });
           })
        .BoundTo(_life);
}

Observable<bool> UseFreeRepairWhenAvailable::Mend(const Idol& idol, const std::string& tile) {
    _idols->UpdateIdol(idol.WithEnergyDiscountedByOneUse());
    _metrics->TrackIdolUsed(idol);
    // It is paid: the tile is mended even if nothing can be shown of it.
    return _navigator->NavigateToIdolUsagePopup(idol, tile).OrLog().TakeLast().DefaultIfEmpty().Select([] { return true; });
}

}  // namespace Vandrel::Idols
