#include "idols/recharge.h"

#include "foundation/json_record.h"
#include "streams/scheduler.h"

namespace Vandrel::Idols {
namespace {

constexpr const char* Key = "FoodRecharge";

struct FoodRechargeJsonDTO {
    DateTime lastConsumptionDateTime;
    void Fields(JsonFields& f) { f("lastConsumptionDateTime", lastConsumptionDateTime); }
};

}  // namespace

// A date that can't be read, or is still to come because the clock was put back, counts as none.
TimeSpan IdolRecharge::TimeToNextFood() const {
    const std::string kept = _prefs->GetString(Key, "");
    if (kept.empty()) return TimeSpan::Zero();
    try {
        const TimeSpan since = Clock::UtcNow() - FromJson<FoodRechargeJsonDTO>(kept).lastConsumptionDateTime;
        return since < TimeSpan::Zero() ? TimeSpan::Zero() : std::max(TimeSpan::Zero(), _config->GetIdolFoodRechargeCooldown() - since);
    } catch (const std::exception&) {
        return TimeSpan::Zero();
    }
}

int IdolRecharge::RoomFor(int charge) const {
    const Maybe<Idol> idol = _idols->GetActiveIdol();
    return idol ? std::min(charge, idol->EnergyUntilFull()) : 0;
}

IdolRecharge::Offer IdolRecharge::ByFood() const {
    const int amount = RoomFor(_config->GetIdolsFoodChargeAmount());
    const TimeSpan wait = TimeToNextFood();
    return {_config->AreIdolsRechargeByFoodEnabled(), amount > 0 && wait == TimeSpan::Zero(), amount, wait};
}

IdolRecharge::Offer IdolRecharge::ByVideo() const {
    const int amount = RoomFor(_config->GetIdolsVRChargeAmount());
    return {_config->AreIdolsRechargeEnabled(), amount > 0 && _ads->IsAvailable(Ads::AdsSpaceId::RewardedIdolsRecharge), amount, {}};
}

void IdolRecharge::Recharge(int amount, const char* type) {
    const Maybe<Idol> idol = _idols->GetActiveIdol();
    if (!idol) return;
    const Idol recharged = idol->WithIncrementedEnergy(amount);
    _metrics->TrackRechargeEnergy(recharged, type);
    _wasRechargeUsed = true;
    _idols->UpdateIdol(recharged);
}

void IdolRecharge::RechargeByFood() {
    if (!ByFood().IsAvailable) return;
    FoodRechargeJsonDTO now{Clock::UtcNow()};
    _prefs->Set(Key, ToJson(now).ToText());
    Recharge(_config->GetIdolsFoodChargeAmount(), "food");
}

Observable<Unit> IdolRecharge::RechargeIdolByVR() {
    return Observable<Unit>::Defer([this] {
               const ReplaySubject<Unit> over(1);
               _ads->Show(Ads::AdsSpaceId::RewardedIdolsRecharge, "idols_recharge")
                   .Do([this](bool wasRewarded) {
                       _audio->PlayDashboardMusic();
                       if (wasRewarded) Recharge(_config->GetIdolsVRChargeAmount(), "video");
                   })
                   .AsUnit()
                   .Subscribe(
                       _life, [over] { over.OnNext(); }, [over](const std::exception_ptr& error) { over.OnError(error); }, [over] { over.OnCompleted(); });
               return over.AsObservable();
           })
        .BoundTo(_life);
}

void IdolRecharge::ClosePopup() {
    const bool wasRecharged = std::exchange(_wasRechargeUsed, false);
    if (const Maybe<Idol> idol = _idols->GetActiveIdol()) _metrics->TrackRechargePopupClosed(*idol, wasRecharged);
}

}  // namespace Vandrel::Idols
