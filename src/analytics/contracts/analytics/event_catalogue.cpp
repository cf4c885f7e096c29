#include "analytics/event_catalogue.h"

#include <cxxabi.h>

#include "board/level_type.h"
#include "device/notification_type.h"
#include "foundation/business_exception.h"
#include "foundation/event_parameters.h"
#include "trivia/question.h"
#include "users/login_errors.h"
#include "users/tracking.h"

namespace Vandrel::Analytics {
namespace {

using Text = const std::string&;

EventPtr Of(AnalyticType type, std::string id, EventParameters parameters = {}) {
    return AnalyticEvent::With(type, std::move(id), false, std::move(parameters));
}
EventPtr Conversion(const char* id, EventParameters parameters = {}) { return Of(AnalyticType::Conversion, id, std::move(parameters)); }
EventPtr Gameplay(std::string id, EventParameters parameters = {}) { return Of(AnalyticType::Gameplay, std::move(id), std::move(parameters)); }
EventPtr Navigation(std::string id, EventParameters parameters = {}) { return Of(AnalyticType::Navigation, std::move(id), std::move(parameters)); }

std::string TypeName(const std::exception& error) {
    int status = 0;
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(typeid(error).name(), nullptr, nullptr, &status), std::free);
    return status == 0 ? name.get() : typeid(error).name();
}

// Addresses that were typed are nobody's business.
std::string LoginError(const std::exception_ptr& exception) {
    try {
        std::rethrow_exception(exception);
    } catch (const Users::EmailNotValidException&) {
        return "Invalid email";
    } catch (const Users::InvalidPasswordException&) {
        return "Invalid password/credentials";
    } catch (const Users::InvalidCredentialsException&) {
        return "Invalid password/credentials";
    } catch (...) {
        return TextOf(exception);
    }
}

}  // namespace

// --- Anything ---

EventPtr AnalyticsEventsProvider::Exception(Text eventKey, const std::exception_ptr& exception, Text placement) {
    EventParameters parameters;
    std::exception_ptr source;
    try {
        std::rethrow_exception(exception);
    } catch (const std::exception& error) {
        parameters["exception"] = TypeName(error);
        if (*error.what()) parameters["message"] = error.what();
        if (const auto* business = dynamic_cast<const BusinessException*>(&error)) source = business->InnerException;
    } catch (...) {
        parameters["exception"] = "unknown";
    }
    if (!placement.empty()) parameters["placement"] = placement;
    if (source) {
        try {
            std::rethrow_exception(source);
        } catch (const std::exception& error) {
            parameters["source_exception"] = TypeName(error);
        } catch (...) {
            parameters["source_exception"] = "unknown";
        }
    }
    return Of(AnalyticType::Error, eventKey, std::move(parameters));
}
EventPtr AnalyticsEventsProvider::Error(Text eventKey, Text message, const Maybe<std::string>& placement) {
    EventParameters parameters{{"message", message}};
    if (placement) parameters["placement"] = *placement;
    return Of(AnalyticType::Error, eventKey, std::move(parameters));
}
EventPtr AnalyticsEventsProvider::FriendRequestAccepted() { return Conversion("friend_request_accepted"); }
EventPtr AnalyticsEventsProvider::FriendRequestReceived(Text inviteId) { return Conversion("friend_request_received", {{"inviteId", inviteId}}); }
EventPtr AnalyticsEventsProvider::NotificationOpenedEvent(Device::DeepLinkNotifactionType type) {
    return Navigation("nti_open", {{"type", Device::NameOf(type)}});
}
EventPtr AnalyticsEventsProvider::NotificationPlayMatchOpenedEvent(Text matchId) { return Navigation("push_play_match", {{"matchId", matchId}}); }
EventPtr AnalyticsEventsProvider::Crash() { return Of(AnalyticType::Technical, "crash"); }
EventPtr AnalyticsEventsProvider::LowMemory() { return Of(AnalyticType::Technical, "low_memory"); }

// --- Content ---

EventPtr ContentEventsProvider::TapPhotoLibrary() { return Of(AnalyticType::Content, "factory_photo_library"); }
EventPtr ContentEventsProvider::UploadedRiddle(Text riddleText, Text solution, bool hasImage, Text validationError) {
    return Of(AnalyticType::Content, "factory_upload_riddle",
              {{"riddle_text", riddleText}, {"has_image", hasImage}, {"riddle_solution", solution}, {"failed_reason", validationError}});
}
EventPtr ContentEventsProvider::ExitedCreateView(Text riddleText) { return Of(AnalyticType::Content, "factory_exit", {{"riddle_text", riddleText}}); }
EventPtr ContentEventsProvider::RiddleRate(Text voteType, Text riddleId, Text from) {
    return Of(AnalyticType::Content, "riddle_rate", {{"vote", voteType}, {"riddle_id", riddleId}, {"report_reason", "none"}, {"from", from}});
}

// --- Conversion ---

EventPtr ConversionEventsProvider::OnUserLogged(Text loginType, bool success, const std::exception_ptr& exception) {
    EventParameters parameters{{"login_type", loginType}, {"success", success}};
    if (exception) parameters["error"] = LoginError(exception);
    return Conversion("login_button", std::move(parameters));
}
EventPtr ConversionEventsProvider::OnAppRate(Text rateValue) { return Conversion("apprater_rate", {{"rate", rateValue}}); }
EventPtr ConversionEventsProvider::OnDailyBonusButtonPressed(int secondsSinceReady) {
    return Conversion("bonus_claim", {{"seconds_since_ready", secondsSinceReady}});
}
EventPtr ConversionEventsProvider::OnClaimBonus(bool success) { return Conversion("bonus_claim_reward", {{"success", success}}); }
EventPtr ConversionEventsProvider::OnTripleRewardClaimed(Text referral) { return Conversion("triple_reward_claimed", {{"referral", referral}}); }
EventPtr ConversionEventsProvider::InviteFriend() { return Conversion("invite_friend"); }
EventPtr ConversionEventsProvider::LinkFacebook(Text placement, bool success) {
    return Conversion("link_facebook", {{"placement", placement}, {"success", success}});
}
EventPtr ConversionEventsProvider::UnlinkFacebook(Text placement, bool success) {
    return Conversion("unlink_facebook", {{"placement", placement}, {"success", success}});
}
EventPtr ConversionEventsProvider::OnGetTrinkets() { return Conversion("get_trinket"); }
EventPtr ConversionEventsProvider::BotChallengeAccepted(bool success) { return Conversion("bot_challenge_accepted", {{"success", success}}); }
EventPtr ConversionEventsProvider::ChangePassword(bool success) { return Conversion("change_password", {{"success", success}}); }
EventPtr ConversionEventsProvider::OnUserLogout(bool close) { return Conversion("logout_button", {{"success", close}}); }
EventPtr ConversionEventsProvider::NativeIDFAShown(Text key, Users::IDFAStatus status) {
    return Conversion(key.c_str(), {{"choice", GetIDFAStatus(status)}});
}
std::string ConversionEventsProvider::GetIDFAStatus(Users::IDFAStatus status) {
    switch (status) {
        case Users::IDFAStatus::Authorized: return "authorized";
        case Users::IDFAStatus::Denied: return "denied";
        case Users::IDFAStatus::Restricted: return "restricted";
        case Users::IDFAStatus::NotDeterminated: return "notDeterminated";
        default: return "unknown";
    }
}

// --- Gameplay ---

EventPtr GameplayEventsProvider::JoinToRanking() { return Gameplay("rank_join"); }
EventPtr GameplayEventsProvider::LogGameplaySeasonRewardCollection(Text stars, Text newLeague, Text position, Text status, Text tier) {
    return Gameplay("rank_collect_season_reward",
                    {{"stars", stars}, {"new_league", newLeague}, {"position", position}, {"status", status}, {"tier", tier}});
}
EventPtr GameplayEventsProvider::PickAPrizeStarted(Text referral) { return Gameplay("pick_a_prize_start", {{"referral", referral}}); }
EventPtr GameplayEventsProvider::PickAPrizeRetry(Text stage, Text stageType, Text action, Text referral, const Maybe<std::string>& currency,
                                                 int amount) {
    EventParameters parameters{{"stage", stage}, {"stage_type", stageType}, {"action", action}, {"referral", referral}};
    if (currency) parameters["currency"] = *currency;
    if (amount != 0) parameters["amount"] = amount;
    return Gameplay("pick_a_prize_retry", std::move(parameters));
}
EventPtr GameplayEventsProvider::PickAPrizeExit(Text totalStages, Text reachedStage, Text reachedStageType, Text result, Text retryQuantity,
                                                Text referral) {
    return Gameplay("pick_a_prize_exit", {{"total_stages", totalStages},
                                          {"reached_stage", reachedStage},
                                          {"reached_stage_type", reachedStageType},
                                          {"result", result},
                                          {"retry_quantity", retryQuantity},
                                          {"referral", referral}});
}
EventPtr GameplayEventsProvider::MissionsGoButtonTapped(Text missionId) { return Gameplay("mis_go_button", {{"mission", missionId}}); }
EventPtr GameplayEventsProvider::MissionClaimed(Text missionName, int amount) {
    return Gameplay("mis_collect", {{"medals_earned", std::to_string(amount)}, {"mission", missionName}});
}
EventPtr GameplayEventsProvider::CollectibleCollected(Text type, Text id) { return Gameplay(type + "_collect", {{"topic_id", id}}); }
EventPtr GameplayEventsProvider::ChangeRoulette(Text previousRoulette, Text currentRoulette) {
    return Gameplay("roulette_change", {{"previous_roulette", previousRoulette}, {"current_roulette", currentRoulette}});
}
EventPtr GameplayEventsProvider::RouletteWon(Text rouletteId, int level, Text source) {
    return Gameplay("roulette_won", {{"name", rouletteId}, {"level", level}, {"source", source}});
}

EventPtr MonetizationEventsProvider::GenericEvent(Text eventKey) { return Of(AnalyticType::Monetization, eventKey); }

// --- Navigation ---

EventPtr NavigationEventsProvider::NavigateToLogin() { return Navigation("show_registration"); }
EventPtr NavigationEventsProvider::NavigateToScreen(Text eventName) { return Navigation(eventName); }
EventPtr NavigationEventsProvider::SoundButtonPressed(bool isOn) { return TogglePressedEvent("sound_button", isOn); }
EventPtr NavigationEventsProvider::MusicButtonPressed(bool isOn) { return TogglePressedEvent("music_button", isOn); }
EventPtr NavigationEventsProvider::TogglePressedEvent(Text eventName, bool isOn) {
    return Navigation(eventName, {{"new_state", GetOnOffText(isOn)}});
}
std::string NavigationEventsProvider::GetOnOffText(bool isOn) { return isOn ? "on" : "off"; }
EventPtr NavigationEventsProvider::OnTripleRewardShown(Text referral) { return Navigation("show_triple_reward", {{"referral", referral}}); }
EventPtr NavigationEventsProvider::ShowDialog(Text dialog) { return Navigation("show_dialog", {{"dialog_id", dialog}}); }
EventPtr NavigationEventsProvider::InviteFriend() { return Navigation("invite_friend"); }
EventPtr NavigationEventsProvider::AnotherChance(Text gameMode, const Maybe<std::int64_t>& amount, int timesShown, SecondChanceType secondChanceType,
                                                 Text placement) {
    constexpr const char* Types[] = {"gold", "both", "video"};
    std::string upper = gameMode;
    for (char& c : upper)
        if (c >= 'a' && c <= 'z') c = static_cast<char>(c - 'a' + 'A');
    EventParameters parameters{{"game_mode", upper},
                               {"type", Types[static_cast<int>(secondChanceType)]},
                               {"times_shown", timesShown},
                               {"placement", placement.empty() ? gameMode : placement}};
    if (amount) parameters["amount"] = *amount;
    return Navigation("another_chance", std::move(parameters));
}
EventPtr NavigationEventsProvider::AppRaterPopupShown() { return Navigation("apprater_popup"); }
EventPtr NavigationEventsProvider::BonusRewardPopupShown() { return Navigation("daily_bonus"); }
EventPtr NavigationEventsProvider::LegacyUserPopup(Text campaign, Text segment) {
    return Navigation("legacy_user_shown", {{"campaign", campaign}, {"segment", segment}});
}
EventPtr NavigationEventsProvider::ShowRecoveryPassword() { return Navigation("password_recovery"); }
EventPtr NavigationEventsProvider::OpponentSelectorPopup() { return Navigation("select_opponent"); }
EventPtr NavigationEventsProvider::FacebookReloginShown() { return Navigation("fb_relogin_shown"); }
EventPtr NavigationEventsProvider::FacebookReloginAccepted() { return Navigation("fb_relogin_accepted"); }
EventPtr NavigationEventsProvider::NavigateToHome() { return Navigation("view_home"); }
EventPtr NavigationEventsProvider::NavigateToLobby() { return Navigation("lobby_arenas"); }
EventPtr NavigationEventsProvider::NavigateToStreakPopUp(bool accepted) { return Navigation("streak_popup", {{"accepted", accepted}}); }
EventPtr NavigationEventsProvider::NavigateToRanking(Text referral) { return Navigation("view_ranking", {{"referral", referral}}); }
EventPtr NavigationEventsProvider::NavigateToLeague(Text referral) { return Navigation("rank_leagues_view", {{"referral", referral}}); }
EventPtr NavigationEventsProvider::NavigateToRankingHelp() { return Navigation("ranking_help"); }
EventPtr NavigationEventsProvider::LogNavigationToEndSeason(Text userLeague) { return Navigation("rank_show_end_season", {{"type", userLeague}}); }
EventPtr NavigationEventsProvider::SupportButtonPressed() { return Navigation("support_button"); }
EventPtr NavigationEventsProvider::NavigateToMinishop(Text referral) { return Navigation("view_minishop", {{"referral", referral}}); }
EventPtr NavigationEventsProvider::NavigateToPickAPrize(Text referral) { return Navigation("pick_a_prize_screen", {{"referral", referral}}); }
EventPtr NavigationEventsProvider::NavigateToArenasHelp() { return Navigation("nav_arenas_help"); }
EventPtr NavigationEventsProvider::NavigateToMissions() { return Navigation("view_missions"); }
EventPtr NavigationEventsProvider::NavigateToMissionsTabs(int completedMissions, MissionTabType tabType) {
    return Navigation("mis_tab",
                      {{"completed_missions", completedMissions}, {"tab", tabType == MissionTabType::ClassicMissions ? "missions" : "topics"}});
}
EventPtr NavigationEventsProvider::NavigateToLevelNotCompletedPopup(int levelNumber) {
    return Navigation("level_lost_popup", {{"level_id", levelNumber}});
}
EventPtr NavigationEventsProvider::NavigateBackToBoard(Text referral, int levelId, Board::LevelType levelType, int boardId) {
    return Navigation("back_to_board",
                      {{"referral", referral}, {"level_number", levelId}, {"level_type", Board::NameOf(levelType)}, {"board_id", boardId}});
}
EventPtr NavigationEventsProvider::ViewPopupRoulettes() { return Navigation("view_popup_roulettes"); }
EventPtr NavigationEventsProvider::ViewRoulettesFrom(Text referral) { return Navigation("view_roulettes", {{"referral", referral}}); }

namespace {
EventPtr ReSpin(AnalyticType type, int boardNumber, int levelNumber, Trivia::QuestionCategory category, Text offer) {
    return Of(type, "respin_roulette",
              {{"board_id", boardNumber}, {"level_number", levelNumber}, {"category", Trivia::NameOf(category)}, {"type", offer}});
}
}  // namespace
EventPtr NavigationEventsProvider::NavigateToReSpin(int boardNumber, int levelNumber, Trivia::QuestionCategory category, Text type) {
    return ReSpin(AnalyticType::Navigation, boardNumber, levelNumber, category, type);
}
EventPtr NavigationEventsProvider::ConvertReSpin(int boardNumber, int levelNumber, Trivia::QuestionCategory category, Text type) {
    return ReSpin(AnalyticType::Conversion, boardNumber, levelNumber, category, type);
}

// --- Shop ---

EventPtr ShopEventsProvider::Buy(Text productId, Text referral, Text failureReason) {
    EventParameters parameters{{"$product_id", productId}, {"purchase_completed", failureReason.empty()}, {"referral", referral}};
    if (!failureReason.empty()) parameters["failure_reason"] = failureReason;
    return Of(AnalyticType::Monetization, "buy_product", std::move(parameters));
}

}  // namespace Vandrel::Analytics
