#pragma once

#include "backend/game_settings.h"
#include "board/config.h"
#include "board/switches.h"
#include "collectibles/switches.h"
#include "engine/asset.h"
#include "store/switches.h"

namespace Vandrel::Board {

class QuendaleConfig final : public IGameConfig {
public:
    explicit QuendaleConfig(std::shared_ptr<IGameSettingsService> settings) : _settings(std::move(settings)) {}
    int GetQuestionTimeInSeconds() override { return _settings->GetInt("cart_question_time_in_seconds", 20); }
    int GetPowerUpPrice(Economy::PowerUpId powerUp) override {
        return _settings->GetInt(powerUp == Economy::PowerUpId::Bomb ? "cart_powerup_Bomb" : "cart_powerup_MagicAnswer", 25);
    }
    int GetRateQuestionTimeInSeconds() override { return _settings->GetInt("cart_rate_question_time_in_seconds", 5); }
    float GetCenterCameraToPlayerDurationInSeconds() override { return 0.5f; }
    float GetCenterCameraToExitDurationInSeconds() override { return 0.5f; }
    int GetAnotherChanceBasePrice() override { return Switches::AnotherChancePrice(*_settings); }
    bool UseRandomBoards() override { return _settings->GetBool("cart_use_random_boards", false); }
    bool IsUsingMiniShop() override { return Switches::MiniShop(*_settings); }
    int GetBoardChestRewardAmount() override { return _settings->GetInt("cart_board_chest_reward", 50); }
    bool IsTopicsEnabled() override { return Switches::Topics(*_settings); }
    int GetTopicButtonBasePriceFor(const std::string& type) override { return _settings->GetInt("get_topic_" + type + "_base_price", 30); }
    int GetHexTopicButtonBasePriceFor(const std::string& type) override { return _settings->GetInt("get_hex_topic_" + type + "_base_price", 300); }
    int GetFreeRetriesUntilLevel() override { return 0; }
    std::string GetBoardDifficultyConfigs() override { return _settings->GetString("board_difficulty_config_v2", ""); }
    bool IsAutoAdvanceEnabled() override { return _settings->GetBool("auto_advance_enabled", false); }
    bool IsSkipRateQuestionEnabled() override { return _settings->GetBool("skip_rate_question_enabled", false); }

private:
    std::shared_ptr<IGameSettingsService> _settings;
};

// The same numbers from a file, whatever the backend says.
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
    int _bombPrice = Field("bombPrice", &_bombPrice, 25);
    int _magicAnswerPrice = Field("magicAnswerPrice", &_magicAnswerPrice, 25);
    int _rerollPrice = Field("rerollPrice", &_rerollPrice, 30);
    int _favoritePrice = Field("favoritePrice", &_favoritePrice, 50);
};

}  // namespace Vandrel::Board
