#pragma once

#include "board/config.h"
#include "engine/asset.h"

namespace Vandrel::Board {

// The board's numbers from a file, whatever the backend says.
class FakeRemoteGameConfig final : public Asset, public IGameConfig {
public:
    int GetQuestionTimeInSeconds() override { return _questionTimeInSeconds; }
    int GetPowerUpPrice(Economy::PowerUpId powerUp) override { return powerUp == Economy::PowerUpId::Bomb ? _bombPrice : _magicAnswerPrice; }
    int GetRateQuestionTimeInSeconds() override { return _rateQuestionTimeInSeconds; }
    float GetCenterCameraToPlayerDurationInSeconds() override { return _centerCameraToPlayerDurationInSeconds; }
    float GetCenterCameraToExitDurationInSeconds() override { return _centerCameraToExitDurationInSeconds; }
    int GetAnotherChanceBasePrice() override { return _anotherChanceBasePrice; }
    bool UseRandomBoards() override { return _useRandomBoards; }
    bool IsUsingMiniShop() override { return _useMiniShop; }
    int GetBoardChestRewardAmount() override { return _boardChestRewardAmount; }
    bool IsTopicsEnabled() override { return _isTopicsEnabled; }
    int GetTopicButtonBasePriceFor(const std::string& type) override {
        return type == "reroll" ? _rerollPrice : type == "favorite" ? _favoritePrice : 0;
    }
    int GetHexTopicButtonBasePriceFor(const std::string&) override { return 300; }
    int GetFreeRetriesUntilLevel() override { return 3; }
    std::string GetBoardDifficultyConfigs() override { return ""; }
    bool IsAutoAdvanceEnabled() override { return false; }
    bool IsSkipRateQuestionEnabled() override { return false; }

private:
    int _questionTimeInSeconds = Field("questionTimeInSeconds", &_questionTimeInSeconds, 20);
    int _rateQuestionTimeInSeconds = Field("rateQuestionTimeInSeconds", &_rateQuestionTimeInSeconds, 5);
    float _centerCameraToPlayerDurationInSeconds = Field("centerCameraToPlayerDurationInSeconds", &_centerCameraToPlayerDurationInSeconds, 0.5f);
    float _centerCameraToExitDurationInSeconds = Field("centerCameraToExitDurationInSeconds", &_centerCameraToExitDurationInSeconds, 0.5f);
    int _anotherChanceBasePrice = Field("anotherChanceBasePrice", &_anotherChanceBasePrice, 50);
    int _boardChestRewardAmount = Field("boardChestRewardAmount", &_boardChestRewardAmount, 50);
    bool _useRandomBoards = Field("useRandomBoards", &_useRandomBoards, false);
    bool _useMiniShop = Field("useMiniShop", &_useMiniShop, false);
    bool _isTopicsEnabled = Field("isTopicsEnabled", &_isTopicsEnabled, false);
    // Kept for files that have them; the board asks for none.
    int _anotherChanceIncrementTask = Field("anotherChanceIncrementTask", &_anotherChanceIncrementTask, 15);
    bool _anotherChanceInflationEnabled = Field("anotherChanceInflationEnabled", &_anotherChanceInflationEnabled, false);
    int _holeAnotherChanceBasePrice = Field("holeAnotherChanceBasePrice", &_holeAnotherChanceBasePrice, 50);
    int _coinsPerCorrectAnswers = Field("coinsPerCorrectAnswers", &_coinsPerCorrectAnswers, 5);
    int _amountCoinsPerCoinTile = Field("amountCoinsPerCoinTile", &_amountCoinsPerCoinTile, 5);
    int _bombPrice = Field("bombPrice", &_bombPrice, 25);
    int _magicAnswerPrice = Field("magicAnswerPrice", &_magicAnswerPrice, 25);
    int _rerollPrice = Field("rerollPrice", &_rerollPrice, 30);
    int _favoritePrice = Field("favoritePrice", &_favoritePrice, 50);
};

}  // namespace Vandrel::Board
