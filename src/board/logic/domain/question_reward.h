#pragma once

#include "backend/player_prefs.h"
#include "board/levels.h"
#include "board/player.h"
#include "board/tile.h"
#include "board/turn.h"
#include "economy/rewards.h"
#include "economy/user_resources.h"
#include "foundation/event.h"
#include "shell/waiting.h"

namespace Vandrel {
class IGameSettingsService;
}

namespace Vandrel::Board {

// Opens the chest of the level under the pawn. Bonus levels have a chest of their own, which no video multiplies.
class QuestionRewardService final : public IQuestionRewardService {
public:
    // Shows a reward that the player claims there; true when a video has multiplied it.
    using ShowReward = std::function<Observable<bool>(const Economy::Reward& reward, bool offerMultiply, const std::string& source)>;

    QuestionRewardService(std::shared_ptr<Economy::IRewardsService> rewardsService, std::shared_ptr<IGameSettingsService> settings,
                          Shell::ShowWaiting showWaiting, ShowReward showReward, std::shared_ptr<IPlayerGateway> playerGateway,
                          std::shared_ptr<ICurrentTileService> currentTileService, std::shared_ptr<ILevelService> levelService,
                          std::shared_ptr<IUserPlayerPrefs> prefs, std::shared_ptr<Economy::IUserResources> resources,
                          std::shared_ptr<INotifyEvent> notifyEvent)
        : _rewardsService(std::move(rewardsService)), _settings(std::move(settings)), _showWaiting(std::move(showWaiting)),
          _showReward(std::move(showReward)), _playerGateway(std::move(playerGateway)), _currentTileService(std::move(currentTileService)),
          _levelService(std::move(levelService)), _prefs(std::move(prefs)), _resources(std::move(resources)), _notifyEvent(std::move(notifyEvent)) {}
    Observable<bool> ShowChestReward() override;
    bool CurrentTileHasReward() override;
    void OweChest() override;
    Observable<Unit> GiveWhatIsOwed() override;

    static Observable<bool> NavigateToRewardAndGetTriplicatedResult(const Economy::Reward& reward, bool offerMultiply, const std::string& source);

private:
    bool IsBonusLevel() const;
    std::string GetQuestionRewardEvent() const;
    std::string Chest() const;  // as it is owed
    int CurrentLevel() const { return _currentTileService->Get()->GetLevelNumber(); }

    std::shared_ptr<Economy::IRewardsService> _rewardsService;
    std::shared_ptr<IGameSettingsService> _settings;
    Shell::ShowWaiting _showWaiting;
    ShowReward _showReward;
    std::shared_ptr<IPlayerGateway> _playerGateway;
    std::shared_ptr<ICurrentTileService> _currentTileService;
    std::shared_ptr<ILevelService> _levelService;
    std::shared_ptr<IUserPlayerPrefs> _prefs;
    std::shared_ptr<Economy::IUserResources> _resources;
    std::shared_ptr<INotifyEvent> _notifyEvent;
};

}  // namespace Vandrel::Board
