/*
 * Declares the adapters through which the board's flows reach lives, settings, stars, the message
 * broker and paywalls. Each implements one gateway interface of the board and holds shared
 * pointers to the services it asks, given once in its constructor. The adapters keep no changing
 * state of their own: what must outlast a call goes to the prefs or the services. Slow answers
 * come back as observables, while plain values and void calls return directly.
 */
#pragma once

#include "board/gateways.h"

namespace Vandrel {
// Declared only by name, since shared pointers to them are all this header needs. Whoever includes
// it isn't rebuilt when a service's header changes; whoever constructs an adapter includes the
// ones needed.
class IGameSettingsService;
class IUserPlayerPrefs;
namespace Board {
class IFinishLevelService;
class IGameConfig;
class ILevelStarsService;
class ILevelTimesPlayedRepository;
class IPlayerGateway;
}  // namespace Board
namespace Economy {
class IHasInfiniteLives;
class ITryToPurchaseLives;
class IUserResources;
}  // namespace Economy
namespace Hex {
class IPaywallService;
}
}  // namespace Vandrel

// What the rest of the application answers to the board's flows.
namespace Vandrel::Gameplay {

// ConsumeLife comes first for a level; ConsumeLifeStillDue may be repeated, as it does nothing
// without a debt; ReturnLife relies on what the two have noted about the level being free.
class FlowUserResourceAdapter final : public Board::FlowUserResourceGateway {
public:
    FlowUserResourceAdapter(std::shared_ptr<Economy::IUserResources> userResources, std::shared_ptr<Economy::IHasInfiniteLives> hasInfiniteLives,
                            std::shared_ptr<IUserPlayerPrefs> prefs)
        : _userResources(std::move(userResources)), _hasInfiniteLives(std::move(hasInfiniteLives)), _prefs(std::move(prefs)) {}
    Observable<int> GetNoAdsPurchasedAmount() override;
    // The board and level ids are part of the interface but play no role here: the debt isn't tied
    // to a particular level.
    void ConsumeLife(const std::string& referral, const std::string& source, const std::string& boardId, int levelId) override;
    void ConsumeLifeStillDue(const std::string& referral, const std::string& source) override;
    void ReturnLife(const std::string& referral, const std::string& source) override;

private:
    std::shared_ptr<Economy::IUserResources> _userResources;
    std::shared_ptr<Economy::IHasInfiniteLives> _hasInfiniteLives;
    // Holds the debt and the free mark, so that another adapter on the same prefs can carry on
    // with them.
    std::shared_ptr<IUserPlayerPrefs> _prefs;
};

// Sends wins that are left over before it asks the gate for a life, so the two services are used
// strictly in that order.
class ValidateLivesAdapter final : public Board::ValidateLivesGateway {
public:
    ValidateLivesAdapter(std::shared_ptr<Economy::ITryToPurchaseLives> tryToPurchaseLives, std::shared_ptr<Board::IFinishLevelService> wonLevels)
        : _tryToPurchaseLives(std::move(tryToPurchaseLives)), _wonLevels(std::move(wonLevels)) {}
    Observable<bool> Invoke(int boardNumber, int levelNumber) override;

private:
    std::shared_ptr<Economy::ITryToPurchaseLives> _tryToPurchaseLives;
    std::shared_ptr<Board::IFinishLevelService> _wonLevels;
};

// Reads the settings on each call and keeps no copy, so two calls may differ if the settings
// change in between.
class GameplayFeatureCheckerAdapter final : public Board::GameplayFeatureCheckerGateway {
public:
    explicit GameplayFeatureCheckerAdapter(std::shared_ptr<IGameSettingsService> settings) : _settings(std::move(settings)) {}
    bool IsReplayLevelEnabled() override;
    bool IsHexLevelEnabled() override;
    bool IsBonusLevelEnabled() override;
    bool IsFirstTimeAutomaticLevelEntry() override;
    bool IsInterstitialOnLevelLostEnabled() override;

private:
    std::shared_ptr<IGameSettingsService> _settings;
};

// Joins two ways out of the board: events for whoever listens on the default broker, and direct
// calls that record stars and plays for the present level.
class FlowCoreGameplayAdapter final : public Board::IFlowCoreGameplayGateway {
public:
    FlowCoreGameplayAdapter(std::shared_ptr<Board::IPlayerGateway> playerGateway, std::shared_ptr<Board::ILevelStarsService> levelStarsService,
                            std::shared_ptr<Board::ILevelTimesPlayedRepository> levelTimesPlayed)
        : _playerGateway(std::move(playerGateway)), _levelStarsService(std::move(levelStarsService)), _levelTimesPlayed(std::move(levelTimesPlayed)) {
    }
    void PublishMapRefreshed() override;
    void PublishUnlockPaywall(int lastLevel) override;
    Observable<Unit> ListenToPaywallUnlockedEvent() override;
    void UpdateLevelStarsAndReplays(int starsCollected) override;

private:
    std::shared_ptr<Board::IPlayerGateway> _playerGateway;
    std::shared_ptr<Board::ILevelStarsService> _levelStarsService;
    std::shared_ptr<Board::ILevelTimesPlayedRepository> _levelTimesPlayed;
};

// Adds the player's position to questions about paywalls where the board doesn't pass a level; the
// other calls go through unchanged.
class FlowPaywallAdapter final : public Board::IFlowPaywallGateway {
public:
    FlowPaywallAdapter(std::shared_ptr<Hex::IPaywallService> paywalls, std::shared_ptr<Board::IPlayerGateway> player)
        : _paywalls(std::move(paywalls)), _player(std::move(player)) {}
    Observable<bool> CanMoveToTileLevel(int level) override;
    Observable<bool> ShouldUnlockNextPaywall() override;
    Observable<int> GetNextPaywallLevel() override;
    Observable<Unit> ShowPaywallFeedbackWith(bool isCompleted, int paywallLevel) override;
    Observable<bool> IsNextPaywallUnlocked() override;

private:
    std::shared_ptr<Hex::IPaywallService> _paywalls;
    // Asked anew at each subscription and never stored as a level, because the player moves on
    // during the adapter's life.
    std::shared_ptr<Board::IPlayerGateway> _player;
};

}  // namespace Vandrel::Gameplay
