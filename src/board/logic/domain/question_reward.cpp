#include "logic/domain/question_reward.h"

#include "backend/feature.h"
#include "shell/global_objects.h"

namespace Vandrel::Board {

bool QuestionRewardService::CurrentTileHasReward() {
    const Player player = _playerGateway->Get();
    return player.Level > player.HighestLevelCompleted && _levelService->LevelNumberHasReward(CurrentLevel());
}

bool QuestionRewardService::IsBonusLevel() const { return _feature->IsBonusLevelEnabled() && _levelService->GetRewardForLevel(CurrentLevel()).IsBonusLevel(); }

Observable<bool> QuestionRewardService::ShowChestReward() {
    return Observable<bool>::Defer([rewards = _rewardsService, feature = _feature, hideSpinner = _hideSpinner, show = _showReward, bonus = IsBonusLevel()] {
        return rewards->GetEventRewardsObservable(bonus ? feature->GetBonusLevelId() : feature->GetQuestionReward())
            .DoOnTerminate(hideSpinner)  // also when there is none
            .SelectMany([=](const Economy::Reward& reward) {
                hideSpinner();
                return show(reward, !bonus, bonus ? "bonus_level" : "match_won");
            })
            .DefaultIfEmpty(false);
    });
}

Observable<bool> QuestionRewardService::ShowLevelCompletedReward(const Economy::Reward& reward, bool offerMultiply, const std::string& source) {
    return Observable<bool>::Create([=](Emitter<bool> answer) {
        const auto view = Shell::NavigationService::GetOrCreateInstance<Economy::LevelCompletedRewardView>();
        view->WithReward(reward).WithModifyingResources(true).WithSource(source).WithReferral("gameplay").WithMultiplyReward(offerMultiply)
            .WithDismissCallback([answer](bool multiplied) { answer.Answer(multiplied); });
        Shell::Navigate(view, Shell::UnityGlobalObjectsProvider::GetMainNavigator(), {.type = Shell::NavigationType::OVERLAY});
    });
}

}  // namespace Vandrel::Board
