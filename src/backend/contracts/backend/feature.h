#pragma once

namespace Vandrel {

class IGameSettingsService;

// The game's switches and figures that can be set from afar, each with its default. They are read anew at every call.
class IFeature {
public:
    explicit IFeature(std::shared_ptr<IGameSettingsService> gameSettingsService) : _gameSettingsService(std::move(gameSettingsService)) {}

    // The switches that the developer panel offers.
    std::vector<std::string> GetBoolFeaturesKeysForCheat() const;

    bool IsMissionsEnabled() const;
    bool HasInfiniteLives() const;
    bool IsShopEnabled() const;
    bool IsRankingLeagueEnabled() const;
    bool IsTempleTrialEnabled() const;
    bool IsRewardAnimationSkipEnabled() const;
    bool IsAppRaterEnabled() const;
    std::vector<int> AppRaterDays() const;
    std::vector<int> SeasonRewardByPosition() const;
    int SeasonEndingNotificationInterval() const;  // minutes
    int SeasonRewardNotificationInterval() const;  // minutes
    bool IsMultiplyRewardEnabled() const;
    std::vector<std::string> Regions() const;
    bool IsRegionsEnable() const;
    int StarterPackExpirationTime() const;  // hours
    bool IsUsingMiniShop() const;
    bool IsPickAPrizeEnabled() const;
    bool IsStarterPackFromHomeEnabled() const;
    int DiscountAmount() const;
    int TempleTrialCountdownInSeconds() const;
    bool IsCacheTimeEnabled() const;
    bool IsTopicsEnabled() const;
    bool IsCollectiblesEnabled() const;
    bool IsConversionValueEnabled() const;
    std::string AppRaterConditions() const;
    bool IsIDFAEnabled() const;
    bool IsIDFAEnabledSinceIos14() const;
    bool IsIDFAPrePromptEnabled() const;
    bool ForceNavigationToPlaystoreForGoogleReview() const;
    bool IsPawnFeatureEnabled() const;
    bool IsProgressiveIapEnabled() const;
    bool IsFeatureEnabled(const std::string& featureId) const;
    bool IsFacebookLimitedLoginEnabled() const;
    std::string TopicMissionsFeatureIdValue() const;
    std::string DefaultFavoriteTopics() const;
    bool IsFacebookForceLogoutEnabled() const;
    std::string GetFavoriteTopicStrategy() const;
    bool IsTopicsAddressableEnabled() const;
    int GetLastLevel() const;  // the largest int: there is none
    int LevelToStartShowingInterstitial() const;
    bool GetTopicsFtueEnabled() const;
    int RankingLeagueTrophiesGrantWhenMapCompleted() const;
    int TempleTrialResetTimeInHours() const;
    int GetMissionsAmount() const;
    std::vector<std::string> GetMissionsOrderOfAppearing() const;
    std::vector<std::string> GetExcludedMissions() const;
    int FtueTopicsUntilLevel() const;
    bool IsRetriesEnabled() const;
    bool CustomRoulettesEnabled() const;
    bool HasInfiniteLivesByTime() const;
    int InfiniteLivesTimeInSeconds() const;
    double StoreProfitPercentage() const;
    std::string GetQuestionReward() const;
    int GetQuestionRewardMultiplier() const;
    bool IsLuckySpinEnabled() const;
    bool LanguageSelectionEnabled() const;
    bool SwapFacebookLoginWithGuestLogin() const;
    bool RescueRushEnabled() const;
    bool AllRoulettesUnlocked() const;
    bool FlowStateValidationEnabled() const;
    int TrophiesInsteadOfRoulette() const;
    std::string AppRaterUrlValue() const;
    std::string GetFtueTopicsAsJson() const;
    bool IsChristmas() const;
    int GetLevelWhereStartAttemptsPreSale() const;
    bool IsCategoryReSpinEnabled() const;
    bool OpenPIAPInGameplayFeature() const;
    int NeededLevelToOpenPIAPPopUp() const;
    bool IsDeepLinkEnabled() const;
    bool InventoryFeature() const;
    bool IsPickAPrizeHomeButtonEnabled() const;
    bool IsNewAnotherChanceEnabled() const;
    int CooldownSecondsForHomePAP() const;  // seconds
    bool IsTempleTrialVRForPowerUpEnabled() const;
    bool IsSecondVideoLuckySpinEnabled() const;
    bool IsEasyQuestionForAnotherChanceEnabled() const;
    bool PersistCustomMissionsInApi() const;
    bool AlwaysShowAnotherChanceVideoReward() const;
    bool PreSaleAttemptsForStreaks() const;
    int GetPreSaleExtraAttemptsQuantity() const;
    bool UseTempleForAwardingNewRoulettes() const;
    bool UseGenericIconForRoulettesOnMissionsScreen() const;
    bool IsNewFinishAnimationEnabled() const;
    bool IsNewRescueRushIntroAnimationEnabled() const;
    bool ForceNavigationToAppleStoreReview() const;
    bool IsAppleSignInEnabled() const;
    std::string GetBonusLevelId() const;
    bool IsBonusLevelEnabled() const;
    bool IsFavoriteTopicWithCoinsEnabled() const;
    bool IsGoogleSignInEnabled() const;
    bool IsHexAttemptsRetriesEnabled() const;
    bool IsHexLevelEnabled() const;
    bool IsHexChainedEnabled() const;
    bool IsConsentManagementPlatformEnabled() const;

protected:
    bool Bool(const char* key, bool byDefault) const;
    int Int(const char* key, int byDefault) const;
    double Double(const char* key, double byDefault) const;
    std::string String(const char* key, const char* byDefault) const;
    // Lists; pieces that are no numbers are passed over.
    std::vector<int> Numbers(const char* key, const char* byDefault) const;
    std::vector<std::string> Texts(const char* key, const char* byDefault, char separator) const;

    std::shared_ptr<IGameSettingsService> _gameSettingsService;
};

// Also holds the keys that features read from the settings themselves.
class Feature final : public IFeature {
public:
    using IFeature::IFeature;
    bool IsBonusEnabled() const { return Bool("bonus_enabled", true); }
    bool IsFrameFeatureEnable() const { return Bool("frame_feature", false); }
    bool TurnOffLuckySpin() const { return false; }

    static constexpr const char* InviteFriend = "invite_friend_enabled";
    static constexpr const char* BotChallenge = "botchallenge_feature";
    static constexpr const char* BonusVideoReward = "bonusvideoreward_feature";
    static constexpr const char* FacebookFriends = "FacebookFriends_feature";
    static constexpr const char* DoubleReward = "double_reward_enabled";
    static constexpr const char* UseStockeablePowerUp = "use_stockeable_power_ups";
    static constexpr const char* FtueTutorial = "ftue_tutorial_feature";
    static constexpr const char* FirstmatchTutorial = "firstmatch_tutorial_feature";
    static constexpr const char* NewResultScreen = "new_result_screen_enable";
    static constexpr const char* DeleteAccountWidgetEnabled = "delete_account_widget_enabled";
    static constexpr const char* FreeRetries = "free_retries_until_level";
    static constexpr const char* MinimumTopicsAmount = "minimum_topics_to_enable_feature";
    static constexpr const char* TopicsImprovedSelectionEnabled = "topics_improved_selection_enabled";
    static constexpr const char* ArenasEnable = "arenas_enabled";
    static constexpr const char* MapScreenEnabled = "map_screen_enabled";
    static constexpr const char* CollectibleMissionFeatureId = "collectible_mission_feature_id";
    static constexpr const char* ShowChestsAlwaysFeature = "show_chest_reward_always";
    static constexpr const char* ReplayLevelEnabled = "replay_level_enabled";
    static constexpr const char* HexLevelEnabled = "hex_level_enabled";
    static constexpr const char* FirstTimeAutomaticLevelEntry = "first_time_automatic_level_entry_enabled";
    static constexpr const char* LevelTileStarsEnabled = "level_tile_stars_enabled";
    static constexpr const char* UnfinishedSubLevelAvailable = "unfinished_sub_level_enabled";
    static constexpr const char* NewPlayerMovementEnabled = "new_player_movement_enabled";
    static constexpr const char* AnotherChanceInflationEnabled = "another_chance_inflation_enabled";
    static constexpr const char* PaywallEnabled = "paywall_enabled";
    static constexpr const char* VideoRewardInOutOfLives = "video_reward_in_out_of_lives";
    static constexpr const char* NewQuestionService = "new_question_service_enabled";
    static constexpr const char* SubLevelsFromApi = "sublevels_from_api";
    static constexpr const char* FixQuestionTilesEnabled = "fix_question_tiles";
    static constexpr const char* EnlightenTileEnabled = "enlighten_tile_enabled";
    static constexpr const char* PostponeDBTUntilBlocked = "postpone_dbt_until_blocked";
    static constexpr const char* LevelMapZoomEnabled = "level_map_zoom_enabled";
    static constexpr const char* SelectCategoryOnStarTileEnabled = "select_category_on_star_tile_enabled";
    static constexpr const char* InterstitialOnLevelLostEnabled = "interstitial_on_level_lost_enabled";
    static constexpr const char* TileTopicEnabled = "tile_topic_enabled";
    static constexpr const char* TileCoinsEnabled = "tile_coins_enabled";
    static constexpr const char* CategoryOnFogEnabled = "category_on_fog";
    static constexpr const char* MultiplyTileChestRewardEnabled = "multiply_tile_chest_reward";
    static constexpr const char* OnboardingEnabled = "onboarding_enabled";
    static constexpr const char* AutoAdvanceEnabled = "auto_advance_enabled";
    static constexpr const char* HudCoinsEnabled = "hud_coins_enabled";
    static constexpr const char* CacheSelectedCategoryByStar = "cache_selected_category_by_star_enabled";
    static constexpr const char* IsSkipRateQuestionEnabled = "skip_rate_question_enabled";
    static constexpr const char* HexTimerEnabled = "hex_timer_enabled";
    static constexpr const char* IsHexChainedRetriesEnabled = "hex_chained_retries_enabled";
    static constexpr const char* TileBombEnabled = "tile_bomb_enabled";
    static constexpr const char* HexKeysEnabled = "hex_keys_enabled";
    static constexpr const char* HexChainedEnabled = "hex_chained_enabled";
    static constexpr const char* TileRadialBombEnabled = "tile_radial_bomb_enabled";
    static constexpr const char* IdolsRechargeEnabled = "idols_recharge_enabled";
    static constexpr const char* IdolsRechargeByFoodEnabled = "idols_recharge_by_food_enabled";
    static constexpr const char* IdolsUnlockableEnabled = "idols_unlockable_enabled";
    static constexpr const char* IdolsEnabled = "idols_enabled";
    static constexpr const char* ProgressiveIap = "enable_progressive_iap";
    static constexpr const char* ProgressiveAutomatic = "open_piap_in_gameplay";
    static constexpr const char* NewLevelCallToAction = "new_level_call_to_action_enabled";
    static constexpr const char* TempleAndRoulettesDisabledInDock = "temple_and_roulettes_disabled_in_dock";
    static constexpr const char* AnotherChanceInflationAmountEnabled = "another_chance_increment_amount";
    static constexpr const char* HexLevelTimerAmount = "hex_timer_amount_seconds";
    static constexpr const char* HexTimerAnotherChanceCoins = "hex_timer_another_chance_coins";
    static constexpr const char* IdolsTempUsageAmount = "idols_temp_usage_amount";
    static constexpr const char* IdolsMaxEnergy = "idols_max_energy";
    static constexpr const char* IdolsCostPerUse = "idols_cost_per_use";
    static constexpr const char* IdolsVRChargeAmount = "idols_vr_charge_amount";
    static constexpr const char* IdolsFoodChargeAmount = "idols_food_charge_amount";
    static constexpr const char* IdolsFoodChargeCooldown = "idols_food_charge_cooldown";
    static constexpr const char* IdolsLevelToUnlock = "idols_level_to_unlock";
    static constexpr const char* ProgressiveStartingLevel = "needed_level_to_open_piap_pop_up";
    static constexpr const char* TopicsFtueEnabled = "topics_ftue_enabled";
    static constexpr const char* CustomRoulettes = "custom_roulettes";
    static constexpr const char* LuckySpinEnabled = "lucky_spin_enabled";
    static constexpr const char* SwapFacebookLoginWithGuestLoginKey = "swap_facebook_login_with_guest_login";
    static constexpr const char* RescueRushEnabledKey = "rescue_rush_enabled";
    static constexpr const char* AllRoulettesUnlockedKey = "all_roulettes_unlocked";
    static constexpr const char* FlowStateValidationEnabledKey = "flow_state_validation_enabled";
    static constexpr const char* AppRaterUrl = "app_rater_support_url";
    static constexpr const char* ChristmasSkin = "christmas_skin";
    static constexpr const char* CategoryReSpinEnabled = "category_re_spin_enabled";
    static constexpr const char* BonusLevelId = "bonus_level_id";
    static constexpr const char* BonusLevelEnabled = "bonus_level_enabled";
    static constexpr const char* GoogleSignInEnabled = "google_sign_in_enabled";
    static constexpr const char* FavoriteTopicWithCoinsEnabled = "favorite_topic_with_coins_enabled";
    static constexpr const char* IsCMPEnabled = "cmp_enabled";
};

}  // namespace Vandrel
