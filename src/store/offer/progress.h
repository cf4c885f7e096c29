#pragma once

#include "purchases/product.h"
#include "streams/time.h"

namespace Vandrel::Store {

enum class StageStatus { UNCLAIMED = 0, CLAIMED = 1, IN_PROGRESS = 2 };

// A stop of the offer: for a video, for money, or free.
struct ProgressItem {
    int StageNumber = 0;
    int Target = 0;
    int StageDiscount = 0;  // percent
    bool IsRewardedVideo = false;
    std::string StageProductId;  // empty: not for money
    std::string StageTitle;      // a translation key
    std::vector<ProductItem> Items;
    Maybe<std::string> Wheel() const;  // the skin of the category wheel that is in it: "Candy"
    bool operator==(const ProgressItem&) const = default;
};

// How far the player has come in the offer of these days.
struct IapProgress {
    int NextReward = 0;
    int TotalProgress = 0;
    DateTime ExpirationDate;
    std::vector<ProgressItem> Stages;
    std::string SkinId, TitleKey;

    StageStatus StatusOf(const ProgressItem& stage) const;
    Maybe<ProgressItem> Next() const;  // the stop in progress
    bool IsProgressCompleted() const;
    bool ContainsAnyStageWithRewardedVideo() const;
    std::string GetStagesRewardConfiguration() const;  // "coins,lives", for the statistics
    bool operator==(const IapProgress&) const = default;
};

// Each stop is paid for in one way, and one without anything in it costs nothing.
IapProgress ReadProgress(const std::string& json, DateTime now);

// What a stop would cost without its discount: $4.99 at 65 percent less were $14.99.
int CentsWithoutDiscount(int cents, int percentOff);

}  // namespace Vandrel::Store
