#include "temple_trial/visit.h"

#include "ads/ads_provider.h"
#include "shell/error_popup.h"
#include "temple_trial/events.h"

namespace Vandrel::Modes::TempleTrial {

void Visit::TellError(const std::exception_ptr& error) const { Errors->OpenGenericInAppErrorPopUp(error, "temple_trial"); }

Observable<Unit> Visit::ShowInterstitial() const {
    if (!ShowsInterstitials) return Observable<Unit>::Return({});
    Tell(TempleTrialEventProvider::InterstitialImpression());
    return Ads->Show(Ads::AdsSpaceId::TempleTrialFinishTurnInterstitial, "TEMPLE_TRIAL").Take(1).AsUnit().OrLog().DefaultIfEmpty();
}

}  // namespace Vandrel::Modes::TempleTrial
