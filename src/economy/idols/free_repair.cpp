#include "idols/free_repair.h"

namespace Vandrel::Idols {

Observable<bool> UseFreeRepairWhenAvailable::ShowFreeTileRepairWhenAvailable(const std::string& tile) {
    return Observable<bool>::Defer([this, tile] {
               const Maybe<Idol> idol = _idols->GetActiveIdol();
               if (!idol || !idol->HasUses()) return Observable<bool>::Return(false);
               _idols->UpdateIdol(idol->WithEnergyDiscountedByOneUse());
               _metrics->TrackIdolUsed(*idol);
               // It is paid: the tile is mended even if nothing can be shown of it.
               return _navigator->NavigateToIdolUsagePopup(*idol, tile).OrLog().TakeLast().DefaultIfEmpty().Select([] { return true; });
           })
        .BoundTo(_life);
}

}  // namespace Vandrel::Idols
