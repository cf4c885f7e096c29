#pragma once

#include "board/tracker.h"

namespace Vandrel::Board {

class GameplayTracker final : public IGameplayTracker {
public:
    static constexpr const char* GAME_MODE = "quendale";
    void AddCorrectAnswer() override { ++_correctAnswers; }
    int GetCorrectAnswers() override { return _correctAnswers; }
    int GetEnterHoles() override { return 0; }
    int GetEnterTeleports() override { return 0; }
    void SetTurnStartingPosition(int) override {}
    int GetCoinsWon() override { return _coinsWon; }
    void IncrementCoinsWon(int amount) override { _coinsWon += amount; }
    void SetIsPlayingByCharacter(bool) override {}
    void SetFtueTurn(bool hasFtue) override { _hasFtue = hasFtue; }
    bool GetFtueTurn() override { return _hasFtue; }
    bool IsTutorial() override { return _isTutorial; }
    void SetTutorial(bool isTutorial) override { _isTutorial = isTutorial; }
    std::string GetBoardId() override { return _boardId; }
    void SetBoardId(const std::string& boardId) override { _boardId = boardId; }
    std::string GetGameMode() override { return GAME_MODE; }
    int GetTrinkets() override { return 0; }
    int GetBoardLevelsAmount() override { return _levelsAmount; }
    void SetBoardLevelsAmount(int amount) override { _levelsAmount = amount; }
    void AddTimesUsedTopicButton(const std::string& type) override { ++_timesUsedTopicButton[type]; }
    float GetTimesUsedTopicButton(const std::string& type) override {
        const auto found = _timesUsedTopicButton.find(type);
        return found == _timesUsedTopicButton.end() ? 0 : static_cast<float>(found->second);
    }
    void ForgetUsedTopicButtons() override { _timesUsedTopicButton.clear(); }
    int GetBoardNumber() override { return _boardNumber; }
    void SetBoardNumber(int number) override { _boardNumber = number; }

private:
    int _correctAnswers = 0, _coinsWon = 0, _levelsAmount = 0, _boardNumber = 0;
    bool _hasFtue = false, _isTutorial = false;
    std::string _boardId;
    std::map<std::string, int> _timesUsedTopicButton;  // "reroll", "favorite"
};

}  // namespace Vandrel::Board
