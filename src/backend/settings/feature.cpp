#include "backend/feature.h"

#include <limits>

#include "backend/game_settings.h"
#include "foundation/numbers.h"

namespace Vandrel {
namespace {

constexpr const char* DefaultRegions =
    "au;de;ag;ar;aw;at;bs;bz;bj;bm;by;bo;bw;br;bf;be;cv;cm;ca;cl;co;cr;cu;cw;ci;ec;sv;es;us;ph;fr;ga;gh;gt;gn;gw;ht;"
    "hn;ie;ky;sb;tc;vg;it;jm;li;ml;mu;fm;mz;mx;na;ni;ng;nz;ne;pa;pg;py;nl;pe;pt;gb;do;ru;sn;ch;tg;tt;tr;uy;ve;zm";

constexpr const char* DefaultRaterConditions = R"({"conditions":[{"since_day":0,"from_turn":2},{"since_day":2,"with_ranking_rewards_collected":1}]})";

}  // namespace

bool IFeature::Bool(const char* key, bool byDefault) const { return _gameSettingsService->GetBool(key, byDefault); }
int IFeature::Int(const char* key, int byDefault) const { return _gameSettingsService->GetInt(key, byDefault); }
double IFeature::Double(const char* key, double byDefault) const { return _gameSettingsService->GetDouble(key, byDefault); }
std::string IFeature::String(const char* key, const char* byDefault) const { return _gameSettingsService->GetString(key, byDefault); }

std::vector<int> IFeature::Numbers(const char* key, const char* byDefault) const {
    std::vector<int> numbers;
    for (const std::string& piece : Split(String(key, byDefault), ';'))
        if (const Maybe<int> number = ParseInt(piece)) numbers.push_back(*number);
    return numbers;
}

std::vector<std::string> IFeature::Texts(const char* key, const char* byDefault, char separator) const {
    return Split(String(key, byDefault), separator);
}

bool IFeature::IsMissionsEnabled() const { return Bool("missions_feature", true); }
bool IFeature::HasInfiniteLives() const { return Bool("InfiniteLives", false); }
bool IFeature::IsShopEnabled() const { return Bool("shop_feature", true); }
bool IFeature::IsRankingLeagueEnabled() const { return Bool("leaderboards_feature", true); }
bool IFeature::IsTempleTrialEnabled() const { return Bool("temple_trial_enabled", true); }
bool IFeature::IsRewardAnimationSkipEnabled() const { return Bool("enable_reward_animation_skip", true); }
bool IFeature::IsAppRaterEnabled() const { return Bool("apprater_feature", true); }
std::vector<int> IFeature::AppRaterDays() const { return Numbers("apprater_days", "0;1;4;6"); }
std::vector<int> IFeature::SeasonRewardByPosition() const { return Numbers("season_reward_by_position", "1;5;20"); }
int IFeature::SeasonEndingNotificationInterval() const { return Int("season_ending_noti_intervalinminutes", 720); }
int IFeature::SeasonRewardNotificationInterval() const { return Int("season_reward_noti_intervalinminutes", 1440); }
bool IFeature::IsMultiplyRewardEnabled() const { return Bool("double_reward_coins_enabled", true); }
std::vector<std::string> IFeature::Regions() const {
    std::vector<std::string> regions = Texts("regions", DefaultRegions, ';');
    std::erase(regions, "");
    return regions;
}
bool IFeature::IsRegionsEnable() const { return Bool("region_enabled", true); }
int IFeature::StarterPackExpirationTime() const { return Int("starter_pack_expiration_time_in_home", 168); }
bool IFeature::IsUsingMiniShop() const { return Bool("enable_minishop", true); }
bool IFeature::IsPickAPrizeEnabled() const { return Bool("pickaprize_feature", true); }
bool IFeature::IsStarterPackFromHomeEnabled() const { return Bool("starter_pack_home_enabled", true); }
int IFeature::DiscountAmount() const { return Int("special_offer_discount_amount", 60); }
int IFeature::TempleTrialCountdownInSeconds() const { return Int("TEMPLE_TRIAL_COUNTDOWN_IN_SECONDS", 86400); }
bool IFeature::IsCacheTimeEnabled() const { return Bool("enable_time_cache", true); }
bool IFeature::IsTopicsEnabled() const { return Bool("enable_topics", false); }
bool IFeature::IsCollectiblesEnabled() const { return Bool("frame_feature", false) || Bool("pawn_feature", false); }
bool IFeature::IsConversionValueEnabled() const { return Bool("conversion_value_feature", false); }
std::string IFeature::AppRaterConditions() const { return String("rater_conditions", DefaultRaterConditions); }
bool IFeature::IsIDFAEnabled() const { return Bool("idfa_feature", false); }
bool IFeature::IsIDFAEnabledSinceIos14() const { return Bool("idfa_feature_enable_since_ios14", false); }
bool IFeature::IsIDFAPrePromptEnabled() const { return Bool("idfa_preprompt_feature", false); }
bool IFeature::ForceNavigationToPlaystoreForGoogleReview() const { return Bool("app_rater_dislike_navigate", false); }
bool IFeature::IsPawnFeatureEnabled() const { return Bool("pawn_feature", false); }
bool IFeature::IsProgressiveIapEnabled() const { return Bool("enable_progressive_iap", false); }
bool IFeature::IsFeatureEnabled(const std::string& featureId) const { return _gameSettingsService->GetBool(featureId, false); }
bool IFeature::IsFacebookLimitedLoginEnabled() const { return Bool("facebook_limited_login", false); }
std::string IFeature::TopicMissionsFeatureIdValue() const { return String("topic_missions_feature_id", ""); }
std::string IFeature::DefaultFavoriteTopics() const { return String("default_favorite_topics_ids", ""); }
bool IFeature::IsFacebookForceLogoutEnabled() const { return Bool("idfa_facebook_force_logout", false); }
std::string IFeature::GetFavoriteTopicStrategy() const { return String("favorite_topic_strategy", ""); }
bool IFeature::IsTopicsAddressableEnabled() const { return Bool("topics_addressables_enabled", false); }
int IFeature::GetLastLevel() const { return Int("last_level", std::numeric_limits<int>::max()); }
int IFeature::LevelToStartShowingInterstitial() const { return Int("interstitials_start_at_level", 1); }
bool IFeature::GetTopicsFtueEnabled() const { return Bool("topics_ftue_enabled", false); }
int IFeature::RankingLeagueTrophiesGrantWhenMapCompleted() const { return Int("trophies_map_completed", 20); }
int IFeature::TempleTrialResetTimeInHours() const { return Int("temple_trial_reset_hour", 22); }
int IFeature::GetMissionsAmount() const { return Int("missions_amount", 4); }
std::vector<std::string> IFeature::GetMissionsOrderOfAppearing() const { return Texts("missions_order_of_appearing", "", ','); }
std::vector<std::string> IFeature::GetExcludedMissions() const { return Texts("excluded_missions", "", ','); }
int IFeature::FtueTopicsUntilLevel() const { return Int("ftue_topics_until_level", 11); }
bool IFeature::IsRetriesEnabled() const { return Bool("retries_feature", false); }
bool IFeature::CustomRoulettesEnabled() const { return Bool("custom_roulettes", false); }
bool IFeature::HasInfiniteLivesByTime() const { return Bool("infinitelives_by_time_enabled", false); }
int IFeature::InfiniteLivesTimeInSeconds() const { return Int("infinitelives_time_in_seconds", 7200); }
double IFeature::StoreProfitPercentage() const { return Double("store_profit_percentage", 0.0); }
std::string IFeature::GetQuestionReward() const { return String("question_reward_id", "QUESTION_REWARD"); }
int IFeature::GetQuestionRewardMultiplier() const { return Int("reward_multiplier", 2); }
bool IFeature::IsLuckySpinEnabled() const { return !Bool("bonus_enabled", true) && Bool("lucky_spin_enabled", false); }
bool IFeature::LanguageSelectionEnabled() const { return Bool("language_selection_enabled", false); }
bool IFeature::SwapFacebookLoginWithGuestLogin() const { return Bool("swap_facebook_login_with_guest_login", false); }
bool IFeature::RescueRushEnabled() const { return Bool("rescue_rush_enabled", false); }
bool IFeature::AllRoulettesUnlocked() const { return Bool("all_roulettes_unlocked", true); }
bool IFeature::FlowStateValidationEnabled() const { return Bool("flow_state_validation_enabled", true); }
int IFeature::TrophiesInsteadOfRoulette() const { return Int("trophies_instead_of_roulettes", 15); }
std::string IFeature::AppRaterUrlValue() const { return String("app_rater_support_url", ""); }
std::string IFeature::GetFtueTopicsAsJson() const { return String("ftue_topics_json", ""); }
bool IFeature::IsChristmas() const { return Bool("christmas_skin", false); }
int IFeature::GetLevelWhereStartAttemptsPreSale() const { return Int("level_for_start_attempts_pre_sale", 2); }
bool IFeature::IsCategoryReSpinEnabled() const { return Bool("category_re_spin_enabled", false); }
bool IFeature::OpenPIAPInGameplayFeature() const { return Bool("open_piap_in_gameplay", false); }
int IFeature::NeededLevelToOpenPIAPPopUp() const { return Int("needed_level_to_open_piap_pop_up", 7); }
bool IFeature::IsDeepLinkEnabled() const { return Bool("deep_links_enabled", false); }
bool IFeature::InventoryFeature() const { return Bool("inventory_enabled", false); }
bool IFeature::IsPickAPrizeHomeButtonEnabled() const { return Bool("pickaprize_home_button_enabled", false); }
bool IFeature::IsNewAnotherChanceEnabled() const { return Bool("new_another_chance_view_enabled", false); }
int IFeature::CooldownSecondsForHomePAP() const { return Int("cooldown_seconds_for_home_pap", 10800); }
bool IFeature::IsTempleTrialVRForPowerUpEnabled() const { return Bool("temple_trial_VR_for_powerup_enabled", false); }
bool IFeature::IsSecondVideoLuckySpinEnabled() const { return Bool("is_second_video_lucky_spin_enabled", false); }
bool IFeature::IsEasyQuestionForAnotherChanceEnabled() const { return Bool("easy_question_for_another_chance", false); }
bool IFeature::PersistCustomMissionsInApi() const { return Bool("persist_custom_missions_in_api", false); }
bool IFeature::AlwaysShowAnotherChanceVideoReward() const { return Bool("always_show_video_reward_for_another_chance", false); }
bool IFeature::PreSaleAttemptsForStreaks() const { return Bool("pre_sale_attempts_in_streaks", false); }
int IFeature::GetPreSaleExtraAttemptsQuantity() const { return Int("pre_sale_extra_attempts_quantity", 2); }
bool IFeature::UseTempleForAwardingNewRoulettes() const { return Bool("use_temple_for_awarding_new_roulettes", true); }
bool IFeature::UseGenericIconForRoulettesOnMissionsScreen() const { return Bool("use_generic_icon_for_roulettes_on_missions_screen", true); }
bool IFeature::IsNewFinishAnimationEnabled() const { return Bool("use_board_finish_animation", false); }
bool IFeature::IsNewRescueRushIntroAnimationEnabled() const { return Bool("new_rush_intro_animations_enabled", false); }
bool IFeature::ForceNavigationToAppleStoreReview() const { return Bool("app_rater_dislike_navigate", false); }
bool IFeature::IsAppleSignInEnabled() const { return Bool("AppleSignIn_feature", true); }
std::string IFeature::GetBonusLevelId() const { return String("bonus_level_id", "BONUS_LEVEL"); }
bool IFeature::IsBonusLevelEnabled() const { return Bool("bonus_level_enabled", false); }
bool IFeature::IsFavoriteTopicWithCoinsEnabled() const { return Bool("favorite_topic_with_coins_enabled", false); }
bool IFeature::IsGoogleSignInEnabled() const { return Bool("google_sign_in_enabled", false); }
bool IFeature::IsHexAttemptsRetriesEnabled() const { return Bool("hex_chained_retries_enabled", false); }
bool IFeature::IsHexLevelEnabled() const { return Bool("hex_level_enabled", false); }
bool IFeature::IsHexChainedEnabled() const { return Bool("hex_chained_enabled", false); }
bool IFeature::IsConsentManagementPlatformEnabled() const { return Bool("cmp_enabled", true); }

std::vector<std::string> IFeature::GetBoolFeaturesKeysForCheat() const {
    return {"temple_and_roulettes_disabled_in_dock",
            "hud_coins_enabled",
            "idols_unlockable_enabled",
            "category_on_fog",
            "idols_recharge_by_food_enabled",
            "first_time_automatic_level_entry_enabled",
            "sublevels_from_api",
            "paywall_enabled",
            "idols_recharge_enabled",
            "idols_enabled",
            "level_tile_stars_enabled",
            "replay_level_enabled",
            "missions_feature",
            "InfiniteLives",
            "shop_feature",
            "leaderboards_feature",
            "temple_trial_enabled",
            "invite_friend_enabled",
            "botchallenge_feature",
            "bonusvideoreward_feature",
            "enable_reward_animation_skip",
            "AppleSignIn_feature",
            "FacebookFriends_feature",
            "apprater_feature",
            "bonus_enabled",
            "double_reward_enabled",
            "double_reward_coins_enabled",
            "region_enabled",
            "starter_pack_home_enabled",
            "enable_minishop",
            "pickaprize_feature",
            "use_stockeable_power_ups",
            "ftue_tutorial_feature",
            "firstmatch_tutorial_feature",
            "enable_time_cache",
            "enable_topics",
            "new_result_screen_enable",
            "idfa_feature",
            "app_rater_dislike_navigate",
            "pawn_feature",
            "enable_progressive_iap",
            "frame_feature",
            "delete_account_widget_enabled",
            "hex_level_enabled",
            "unfinished_sub_level_enabled",
            "video_reward_in_out_of_lives",
            "new_question_service_enabled",
            "new_player_movement_enabled",
            "fix_question_tiles",
            "enlighten_tile_enabled",
            "postpone_dbt_until_blocked",
            "new_level_call_to_action_enabled",
            "level_map_zoom_enabled",
            "bonus_level_enabled",
            "select_category_on_star_tile_enabled",
            "interstitial_on_level_lost_enabled",
            "tile_topic_enabled",
            "tile_coins_enabled",
            "multiply_tile_chest_reward",
            "onboarding_enabled",
            "auto_advance_enabled",
            "favorite_topic_with_coins_enabled",
            "google_sign_in_enabled",
            "cache_selected_category_by_star_enabled",
            "skip_rate_question_enabled",
            "hex_timer_enabled",
            "hex_chained_enabled",
            "tile_bomb_enabled",
            "hex_chained_retries_enabled",
            "hex_keys_enabled",
            "tile_radial_bomb_enabled"};
}

}  // namespace Vandrel
