#include "logic/domain/question_reward.h"

#include "backend/feature.h"
#include "foundation/numbers.h"
#include "shell/global_objects.h"

namespace Vandrel::Board {
namespace {
constexpr const char* OwedKey = "chest_not_opened";  // its event and level: "QUESTION_REWARD 6"
constexpr const char* BonusLevelSource = "bonus_level";
constexpr const char* MatchWonSource = "match_won";
}  // namespace

bool QuestionRewardService::CurrentTileHasReward() {
    const Player player = _playerGateway->Get();
    return player.Level > player.HighestLevelCompleted && _levelService->LevelNumberHasReward(CurrentLevel());
}

bool QuestionRewardService::IsBonusLevel() const {
    return _feature->IsBonusLevelEnabled() && _levelService->GetRewardForLevel(CurrentLevel()).IsBonusLevel();
}

std::string QuestionRewardService::GetQuestionRewardEvent() const {
    return IsBonusLevel() ? _feature->GetBonusLevelId() : _feature->GetQuestionReward();
}

Observable<bool> QuestionRewardService::ShowChestReward() {
    return Observable<bool>::Defer([rewards = _rewardsService, event = GetQuestionRewardEvent(), level = CurrentLevel(), hideSpinner = _hideSpinner,
                                    show = _showReward, prefs = _prefs, bonus = IsBonusLevel()] {
        return rewards->GetEventRewardsObservable(event, level)
            .DoOnTerminate(hideSpinner)  // also when there is none
            .SelectMany([=](const Economy::Reward& reward) {
                hideSpinner();
                prefs->Delete(OwedKey);  // the screen grants it, within this frame
                return show(reward, !bonus, bonus ? BonusLevelSource : MatchWonSource);
            })
            .DefaultIfEmpty(false);
    });
}

void QuestionRewardService::OweChest() {
    if (CurrentTileHasReward()) _prefs->Set(OwedKey, GetQuestionRewardEvent() + " " + std::to_string(CurrentLevel()));
}

Observable<Unit> QuestionRewardService::GiveWhatIsOwed() {
    return Observable<Unit>::Defer([rewards = _rewardsService, prefs = _prefs, resources = _resources] {
        const std::vector<std::string> owed = Split(prefs->GetString(OwedKey, ""), ' ');
        if (owed[0].empty()) return Observable<Unit>::Return(Unit());
        const Maybe<int> level = owed.size() > 1 ? Maybe<int>(std::atoi(owed[1].c_str())) : Nothing;  // earlier versions kept none
        return rewards->GetEventRewardsObservable(owed[0], level)
            .Do([=](const Economy::Reward& reward) {
                prefs->Delete(OwedKey);
                Economy::ModifyResourceEvent owed{{}, Economy::ResourceEventOperation::Increment, MatchWonSource, "gameplay"};
                for (const Economy::Resource& resource : reward.resources) owed.QlvResource.push_back({resource.id, resource.quantity, Nothing});
                resources->ModifyResource(owed);
            })
            .AsUnit();
    });
}

Observable<bool> QuestionRewardService::NavigateToRewardAndGetTriplicatedResult(const Economy::Reward& reward, bool offerMultiply,
                                                                                const std::string& source) {
    return Observable<bool>::Create([=](Emitter<bool> answer) {
        const auto view = Shell::NavigationService::GetOrCreateInstance<Economy::LevelCompletedRewardView>();
        view->WithReward(reward)
            .WithModifyingResources(true)
            .WithSource(source)
            .WithReferral("gameplay")
            .WithMultiplyReward(offerMultiply)
            .WithDismissCallback([answer](bool multiplied) { answer.Answer(multiplied); });
        Shell::Navigate(view, Shell::UnityGlobalObjectsProvider::GetMainNavigator(), {.type = Shell::NavigationType::OVERLAY});
    });
}

}  // namespace Vandrel::Board
