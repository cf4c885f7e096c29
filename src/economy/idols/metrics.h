#pragma once

#include "analytics/event_tagger.h"
#include "idols/idol.h"

namespace Vandrel::Idols {

// What analytics hears of idols.
class IdolsMetrics {
public:
    using Track = std::function<void(const std::string& eventName, const Analytics::Properties& properties)>;
    explicit IdolsMetrics(Track track) : _track(std::move(track)) {}

    void TrackIdolUsed(const Idol& before) const { _track("gpy_idol_used", PropertiesOf(before)); }
    void TrackRechargeEnergy(const Idol& after, const std::string& rechargeType) const {
        _track("gpy_idol_recharge", PropertiesOf(after).Merge({{"type", rechargeType}}));
    }
    void TrackRechargePopupClosed(const Idol& idol, bool wasRecharged) const {
        _track("gpy_idol_recharge_popup_closed", PropertiesOf(idol).Merge({{"is_recharge_used", wasRecharged}}));
    }
    void TrackIdolStillLocked() const { _track("gpy_idol_still_locked", {}); }
    void TrackIdolAcquired(const std::string& idolId) const { _track("gpy_idol_acquired", {{"idol_id", idolId}}); }

private:
    static Analytics::Properties PropertiesOf(const Idol& idol) {
        return {{"current_energy", idol.CurrentEnergy}, {"cost_per_use", idol.CostPerUse}, {"max_energy", idol.MaxEnergy}, {"idol_id", idol.Id}};
    }
    Track _track;
};

}  // namespace Vandrel::Idols
