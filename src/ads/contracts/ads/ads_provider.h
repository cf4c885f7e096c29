#pragma once

#include "foundation/accessor.h"
#include "streams/observable.h"

namespace Vandrel::Ads {

struct AdsSpaceId {
    static constexpr const char* SecondChanceVideoReward = "rewarded_second_chance";
    static constexpr const char* FinishLevelInterstitial = "interstitial_finish_level";
    static constexpr const char* DashboardBanner = "banner_dashboard";
    static constexpr const char* TopicRerollVideoReward = "rewarded_topic_reroll";
    static constexpr const char* LuckySpinVideoRewardA = "rewarded_lucky_spin";
    static constexpr const char* LuckySpinVideoRewardB = "rewarded_lucky_spin_b";
    static constexpr const char* TopicFavoriteVideoReward = "rewarded_topic_specific";
    static constexpr const char* TriplicateReward = "rewarded_triple_reward";
    static constexpr const char* TempleTrialSecondChanceVideoReward = "rewarded_temple_trial_second_chance";
    static constexpr const char* TempleTrialFinishTurnInterstitial = "rewarded_temple_trial_finish_turn";
    static constexpr const char* DailyBonusVideo = "rewarded_daily_bonus";
    static constexpr const char* ReSpinVideoReward = "rewarded_roulette_respin";
    static constexpr const char* RewardedProgressiveIAPVideoA = "progressive_video_a";
    static constexpr const char* RewardedProgressiveIAPVideoB = "progressive_video_b";
    static constexpr const char* RewardedTempleTrialMagicWand = "rewarded_temple_trial_magic_wand";
    static constexpr const char* RewardedAttemptsStreaks = "rewarded_attempts_streaks";
    static constexpr const char* RewardedLife = "rewarded_purchase_life";
    static constexpr const char* RewardedIdolsRecharge = "rewarded_idols_recharge";
};

// What happens to an ad space. The names are what ads services report.
enum class AdSpaceEventType {
    Requested,
    Prebid,
    Loaded,
    FailedLoad,
    StatusNotReady,
    StatusReady,
    Show,
    FailedShow,
    Click,
    Canceled,
    Closed,
    Completed,
    Impression,
    IntentionShow,
    Relocated,
    NotReady,
    Hidden,
    NetworkImpression
};
const char* NameOf(AdSpaceEventType type);

struct AdSpaceEvent {
    AdSpaceEventType Type{};
    std::string Space;
    bool Is(std::same_as<AdSpaceEventType> auto... types) const { return ((Type == types) || ...); }
    bool operator==(const AdSpaceEvent&) const = default;
};

// Every advertisement is shown through this. `Show`: true when a full-screen one was watched to its end.
class IAdsProvider {
public:
    virtual ~IAdsProvider() = default;
    virtual Observable<Unit> ShowInterstitial() = 0;
    virtual void Hide(const std::string& spaceId) = 0;
    virtual bool IsAvailable(const std::string& spaceId) = 0;
    virtual Observable<bool> Show(const std::string& spaceId, const std::string& placement) = 0;
    virtual Observable<Unit> Initialize() = 0;
    virtual double UnlimitedNoAdsThreshold() = 0;  // seconds
    virtual Observable<AdSpaceEvent> OnEvent(const std::string& spaceId) = 0;
};

}  // namespace Vandrel::Ads

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Ads::IAdsProvider> AdsProvider{"ServiceProvider.AdsProvider"};
}
