/*
 * Hands out the board's prices, times and switches through getters, so that the code using them
 * need not know where a value comes from; callers reach the implementation through the accessor at
 * the end.
 */
#pragma once

#include "economy/power_up.h"
#include "foundation/accessor.h"

namespace Vandrel::Board {

// Every tunable number and switch of the board. Read anew on each call.
class IGameConfig {
public:
    virtual ~IGameConfig() = default;
    virtual int GetQuestionTimeInSeconds() = 0;
    virtual int GetPowerUpPrice(Economy::PowerUpId powerUp) = 0;
    virtual int GetRateQuestionTimeInSeconds() = 0;
    virtual float GetCenterCameraToPlayerDurationInSeconds() = 0;
    virtual float GetCenterCameraToExitDurationInSeconds() = 0;
    virtual int GetAnotherChanceBasePrice() = 0;
    virtual bool UseRandomBoards() = 0;
    virtual bool IsUsingMiniShop() = 0;
    virtual int GetBoardChestRewardAmount() = 0;
    virtual bool IsTopicsEnabled() = 0;
    // The button type is free text, not an enum as in GetPowerUpPrice, so the compiler does not
    // catch a misspelt one.
    virtual int GetTopicButtonBasePriceFor(const std::string& type) = 0;
    virtual int GetHexTopicButtonBasePriceFor(const std::string& type) = 0;
    virtual int GetFreeRetriesUntilLevel() = 0;
    virtual std::string GetBoardDifficultyConfigs() = 0;
    virtual bool IsAutoAdvanceEnabled() = 0;
    virtual bool IsSkipRateQuestionEnabled() = 0;
};

}  // namespace Vandrel::Board

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Board::IGameConfig> GetConfig{"ServiceProvider.GetConfig"};
}
