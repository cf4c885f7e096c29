#pragma once

#include "logic/domain/finish_level.h"
#include "logic/flow/start_flows.h"

namespace Vandrel::Board {

// What a won level of questions pays. The win is recorded only once its chest has been given: a chest that didn't come
// is still owed.
class RewardFlow final : public GameFlow, public std::enable_shared_from_this<RewardFlow> {
public:
    RewardFlow(std::shared_ptr<IQuestionRewardService> questionReward, std::shared_ptr<INotifyEvent> notifyEvent,
               std::shared_ptr<ICurrentTileService> currentTile, std::shared_ptr<IGameplayTracker> tracker, Ref<IWinLevelWithNoRewardView> wonView,
               std::shared_ptr<RecordCompletedLevel> recordCompletedLevel);
    void Proceed();

private:
    Observable<Maybe<bool>> ShowReward(const Ref<ITile>& tile);
    void Finish(bool withVideo);
    void EmitError(const std::exception_ptr& error);

    std::shared_ptr<IQuestionRewardService> _questionReward;
    std::shared_ptr<INotifyEvent> _notifyEvent;
    std::shared_ptr<ICurrentTileService> _currentTile;
    std::shared_ptr<IGameplayTracker> _tracker;
    Ref<IWinLevelWithNoRewardView> _wonView;
    std::shared_ptr<RecordCompletedLevel> _recordCompletedLevel;
    Lifetime _life;
};

}  // namespace Vandrel::Board
