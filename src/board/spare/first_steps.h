#pragma once

#include "backend/player_prefs.h"

// What the board remembers of each player's first games.
namespace Vandrel::Board {

class IUserFTUERepository {
public:
    virtual ~IUserFTUERepository() = default;
    virtual void AddSeenQuestionId(const std::string& userId, const std::string& questionId) = 0;
    virtual void AddFirstMatchId(const std::string& userId, const std::string& matchId) = 0;
    virtual int GetSeenQuestionIdsCount(const std::string& userId) = 0;
    virtual std::string GetFirstMatchId(const std::string& userId) = 0;
};
class MemoryUserFTUERepository final : public IUserFTUERepository {  // of one player
public:
    void AddSeenQuestionId(const std::string&, const std::string& questionId) override { _seenQuestionIds.push_back(questionId); }
    void AddFirstMatchId(const std::string&, const std::string& matchId) override { _firstMatchId = matchId; }
    int GetSeenQuestionIdsCount(const std::string&) override { return static_cast<int>(_seenQuestionIds.size()); }
    std::string GetFirstMatchId(const std::string&) override { return _firstMatchId; }

private:
    std::vector<std::string> _seenQuestionIds;
    std::string _firstMatchId;
};
class PlayerPrefsUserFTUERepository final : public IUserFTUERepository {
public:
    explicit PlayerPrefsUserFTUERepository(std::shared_ptr<ILocalPlayerPrefs> prefs) : _prefs(std::move(prefs)) {}
    void AddSeenQuestionId(const std::string& userId, const std::string& questionId) override;
    void AddFirstMatchId(const std::string& userId, const std::string& matchId) override;
    int GetSeenQuestionIdsCount(const std::string& userId) override;
    std::string GetFirstMatchId(const std::string& userId) override;

private:
    std::shared_ptr<ILocalPlayerPrefs> _prefs;
};

// First-time content lasts through the first match and then until the sixth question outside it.
class UserFTUEService {
public:
    explicit UserFTUEService(std::shared_ptr<IUserFTUERepository> repository) : _repository(std::move(repository)) {}
    void AddFirstMatchId(const std::string& userId, const std::string& matchId);
    bool HasFtue(const std::string& userId, const std::string& matchId);
    void AddQuestionSeenId(const std::string& userId, const std::string& matchId, const std::string& questionId);

private:
    static constexpr int QuestionsLimit = 5;
    std::shared_ptr<IUserFTUERepository> _repository;
};

// Whether a player has seen a board's tutorial.
class TutorialService {
public:
    static constexpr const char* MainKey = "rivolet_tutorial_showed_";
    static constexpr const char* ForestKey = "rivolet_forest_tutorial_showed_";
    TutorialService(std::shared_ptr<ILocalPlayerPrefs> prefs, std::string key) : _prefs(std::move(prefs)), _key(std::move(key)) {}
    bool IsTutorial(const std::string& userId) { return _prefs->GetInt(_key + userId, 0) == 0; }
    void SetAsSeen(const std::string& userId) { _prefs->Set(_key + userId, 1); }

private:
    std::shared_ptr<ILocalPlayerPrefs> _prefs;
    std::string _key;
};

}  // namespace Vandrel::Board
