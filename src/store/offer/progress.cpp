#include "offer/progress.h"

#include "engine/log.h"
#include "foundation/json_object.h"

namespace Vandrel::Store {

StageStatus IapProgress::StatusOf(const ProgressItem& stage) const {
    if (stage.StageNumber == NextReward) return StageStatus::IN_PROGRESS;
    return TotalProgress >= stage.Target || stage.StageNumber < NextReward ? StageStatus::CLAIMED : StageStatus::UNCLAIMED;
}

bool IapProgress::IsProgressCompleted() const {
    return std::all_of(Stages.begin(), Stages.end(), [this](const ProgressItem& stage) { return StatusOf(stage) == StageStatus::CLAIMED; });
}

bool IapProgress::ContainsAnyStageWithRewardedVideo() const {
    return std::any_of(Stages.begin(), Stages.end(), [](const ProgressItem& stage) { return stage.IsRewardedVideo; });
}

std::string IapProgress::GetStagesRewardConfiguration() const {
    std::string all;
    for (const ProgressItem& stage : Stages)
        for (const ProductItem& item : stage.Items) all += (all.empty() ? "" : ",") + item.Id;
    return all;
}

IapProgress ReadProgress(const JsonObject& from, DateTime now) {
    IapProgress progress;
    progress.NextReward = from.GetInt("next");
    progress.TotalProgress = from.GetInt("advance");
    progress.ExpirationDate = now + TimeSpan::FromSeconds(double(from.GetLong("secondsLeft")));
    if (from.ContainsKey("skin")) progress.SkinId = from.GetString("skin");
    if (from.ContainsKey("titleKey")) progress.TitleKey = from.GetString("titleKey");
    for (const JsonObject& one : from.GetJsonArray("stages").Objects()) {
        ProgressItem stage{one.GetInt("stageNumber"),      one.GetInt("target"),       one.GetInt("discount"),
                           one.GetBool("isRewardedVideo"), one.GetString("productId"), {}};
        for (const JsonObject& item : one.GetJsonArray("items").Objects()) stage.Items.push_back({item.GetString("imageId"), item.GetInt("amount")});
        if (!stage.Items.empty()) progress.Stages.push_back(std::move(stage));
        else Log(Severity::Error, "a stop of the offer has nothing in it");
    }
    return progress;
}

int CentsWithoutDiscount(int cents, int percentOff) {
    if (percentOff >= 100) return cents;
    const int whole = (cents + (100 - percentOff) - 1) / (100 - percentOff);  // dollars, rounded up
    return whole * 100 - 1;
}

}  // namespace Vandrel::Store
