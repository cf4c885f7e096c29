#pragma once

#include "foundation/analytic_event.h"
#include "streams/maybe.h"

namespace Vandrel::Board {
enum class LevelType;
}
namespace Vandrel::Device {
enum class DeepLinkNotifactionType;
}
namespace Vandrel::Trivia {
enum class QuestionCategory;
}
namespace Vandrel::Users {
enum class IDFAStatus;
}

// The game's own analytics events outside the board (board/game_events.h has those). Each function builds one and
// publishes none:
//
//   EventsProvider::NotifyEvent()->Execute(NavigationEventsProvider::NavigateToMissions());
//
// Names of events and parameters are what reports read: never change one.
namespace Vandrel::Analytics {

enum class SecondChanceType { gold, both, video };
enum class MissionTabType { ClassicMissions, TopicMissions };

class AnalyticsEventsProvider {
public:
    static EventPtr Exception(const std::string& eventKey, const std::exception_ptr& exception, const std::string& placement = "");
    static EventPtr Error(const std::string& eventKey, const std::string& message, const Maybe<std::string>& placement = Nothing);
    static EventPtr FriendRequestAccepted();
    static EventPtr FriendRequestReceived(const std::string& inviteId);
    static EventPtr NotificationOpenedEvent(Device::DeepLinkNotifactionType type);
    static EventPtr NotificationPlayMatchOpenedEvent(const std::string& matchId);
    static EventPtr Crash();
    static EventPtr LowMemory();
};

class ContentEventsProvider {
public:
    static EventPtr TapPhotoLibrary();
    static EventPtr UploadedRiddle(const std::string& riddleText, const std::string& solution, bool hasImage, const std::string& validationError);
    static EventPtr ExitedCreateView(const std::string& riddleText);
    static EventPtr RiddleRate(const std::string& voteType, const std::string& riddleId, const std::string& from);
};

class ConversionEventsProvider {
public:
    static EventPtr OnUserLogged(const std::string& loginType, bool success, const std::exception_ptr& exception = nullptr);
    static EventPtr OnAppRate(const std::string& rateValue);  // "like", "dislike", "later"
    static EventPtr OnDailyBonusButtonPressed(int secondsSinceReady);
    static EventPtr OnClaimBonus(bool success);
    static EventPtr OnTripleRewardClaimed(const std::string& referral);
    static EventPtr InviteFriend();
    static EventPtr LinkFacebook(const std::string& placement, bool success);
    static EventPtr UnlinkFacebook(const std::string& placement, bool success);
    static EventPtr OnGetTrinkets();
    static EventPtr BotChallengeAccepted(bool success);
    static EventPtr ChangePassword(bool success);
    static EventPtr OnUserLogout(bool close);
    static EventPtr NativeIDFAShown(const std::string& key, Users::IDFAStatus status);
    static std::string GetIDFAStatus(Users::IDFAStatus status);
};

class GameplayEventsProvider {
public:
    static EventPtr JoinToRanking();
    static EventPtr LogGameplaySeasonRewardCollection(const std::string& stars, const std::string& newLeague, const std::string& position,
                                                      const std::string& status, const std::string& tier);
    static EventPtr PickAPrizeStarted(const std::string& referral);
    // Nothing as currency and 0 as amount where nothing was paid.
    static EventPtr PickAPrizeRetry(const std::string& stage, const std::string& stageType, const std::string& action, const std::string& referral,
                                    const Maybe<std::string>& currency, int amount);
    static EventPtr PickAPrizeExit(const std::string& totalStages, const std::string& reachedStage, const std::string& reachedStageType,
                                   const std::string& result, const std::string& retryQuantity, const std::string& referral);
    static EventPtr MissionsGoButtonTapped(const std::string& missionId);
    static EventPtr MissionClaimed(const std::string& missionName, int amount);
    static EventPtr CollectibleCollected(const std::string& type, const std::string& id);
    static EventPtr ChangeRoulette(const std::string& previousRoulette, const std::string& currentRoulette);
    static EventPtr RouletteWon(const std::string& rouletteId, int level, const std::string& source);
};

class MonetizationEventsProvider {
public:
    static EventPtr GenericEvent(const std::string& eventKey);
};

class NavigationEventsProvider {
public:
    static EventPtr NavigateToLogin();
    static EventPtr NavigateToScreen(const std::string& eventName);
    static EventPtr SoundButtonPressed(bool isOn);
    static EventPtr MusicButtonPressed(bool isOn);
    static EventPtr TogglePressedEvent(const std::string& eventName, bool isOn);
    static std::string GetOnOffText(bool isOn);
    static EventPtr OnTripleRewardShown(const std::string& referral);
    static EventPtr ShowDialog(const std::string& dialog);
    static EventPtr InviteFriend();
    static EventPtr AnotherChance(const std::string& gameMode, const Maybe<std::int64_t>& amount, int timesShown, SecondChanceType secondChanceType,
                                  const std::string& placement);
    static EventPtr AppRaterPopupShown();
    static EventPtr BonusRewardPopupShown();
    static EventPtr LegacyUserPopup(const std::string& campaign, const std::string& segment);
    static EventPtr ShowRecoveryPassword();
    static EventPtr OpponentSelectorPopup();
    static EventPtr FacebookReloginShown();
    static EventPtr FacebookReloginAccepted();
    static EventPtr NavigateToHome();
    static EventPtr NavigateToLobby();
    static EventPtr NavigateToStreakPopUp(bool accepted);
    static EventPtr NavigateToRanking(const std::string& referral);
    static EventPtr NavigateToLeague(const std::string& referral);
    static EventPtr NavigateToRankingHelp();
    static EventPtr LogNavigationToEndSeason(const std::string& userLeague);
    static EventPtr SupportButtonPressed();
    static EventPtr NavigateToMinishop(const std::string& referral);
    static EventPtr NavigateToPickAPrize(const std::string& referral);
    static EventPtr NavigateToArenasHelp();
    static EventPtr NavigateToMissions();
    static EventPtr NavigateToMissionsTabs(int completedMissions, MissionTabType tabType);
    static EventPtr NavigateToLevelNotCompletedPopup(int levelNumber);
    static EventPtr NavigateBackToBoard(const std::string& referral, int levelId, Board::LevelType levelType, int boardId);
    static EventPtr ViewPopupRoulettes();
    static EventPtr ViewRoulettesFrom(const std::string& referral);
    static EventPtr NavigateToReSpin(int boardNumber, int levelNumber, Trivia::QuestionCategory category, const std::string& type);
    static EventPtr ConvertReSpin(int boardNumber, int levelNumber, Trivia::QuestionCategory category, const std::string& type);
};

class ShopEventsProvider {
public:
    static EventPtr Buy(const std::string& productId, const std::string& referral, const std::string& failureReason = "");  // none: bought
};

}  // namespace Vandrel::Analytics
