#include "core/spin_videos.h"

#include "ads/ads_provider.h"
#include "backend/game_settings.h"
#include "backend/player_prefs.h"
#include "foundation/json_record.h"
#include "streams/scheduler.h"

namespace Vandrel::LuckySpin {
namespace {

constexpr int SecondsToNextVideo = 1810;

std::string KeyOf(int video) { return "luckySpinPref" + std::to_string(video); }

bool HasSecond(IGameSettingsService& settings) { return settings.GetBool("is_second_video_lucky_spin_enabled", false); }

struct SpinDTO {
    DateTime LastSpinDate;
    void Fields(JsonFields& f) { f("LastSpinDate", LastSpinDate); }
};

}  // namespace

const char* SpinVideos::SpaceOf(int video) { return video == 0 ? Ads::AdsSpaceId::LuckySpinVideoRewardA : Ads::AdsSpaceId::LuckySpinVideoRewardB; }

int SpinVideos::RemainingSeconds(int video) const {
    const std::string kept = _kept->GetString(KeyOf(video), "");
    if (kept.empty()) return 0;
    try {
        const double since = (Clock::UtcNow() - FromJson<SpinDTO>(kept).LastSpinDate).TotalSeconds();
        // A date that is still to come was kept by a clock that has been put back since: it counts as none.
        return since < 0 || since >= SecondsToNextVideo ? 0 : int(std::nearbyint(SecondsToNextVideo - since));
    } catch (const std::exception&) {
        return 0;  // a damaged date counts as none
    }
}

int SpinVideos::GetRemainingSeconds() {
    const int first = RemainingSeconds(0);
    return HasSecond(*_settings) ? std::min(first, RemainingSeconds(1)) : first;
}

int SpinVideos::Next() const { return HasSecond(*_settings) && RemainingSeconds(0) > 0 ? 1 : 0; }

void SpinVideos::Watched(int video) { _kept->ForceSet(KeyOf(video), ToJson(SpinDTO{Clock::UtcNow()}).ToText()); }

void SpinVideos::GiveBack(int video) { _kept->Delete(KeyOf(video)); }

}  // namespace Vandrel::LuckySpin
