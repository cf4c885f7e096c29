#include "spare/first_steps.h"

#include "foundation/json_record.h"

namespace Vandrel::Board {
namespace {

struct UserFTUE {
    std::vector<std::string> seenQuestionIds;
    Maybe<std::string> firstMatchId;
    void Fields(JsonFields& f) { f("seenQuestionIds", seenQuestionIds)("firstMatchId", firstMatchId); }
};

std::string KeyOf(const std::string& userId) { return userId + "_rivolet_user_ftue"; }

UserFTUE Read(const IPlayerPrefs& prefs, const std::string& userId) {
    try {
        return FromJson<UserFTUE>(prefs.GetString(KeyOf(userId), "{}"));
    } catch (const std::exception&) {
        return {};  // unreadable: the player starts anew
    }
}
void Write(IPlayerPrefs& prefs, const std::string& userId, const UserFTUE& record) { prefs.Set(KeyOf(userId), ToJson(record).ToText()); }

}  // namespace

void PlayerPrefsUserFTUERepository::AddSeenQuestionId(const std::string& userId, const std::string& questionId) {
    UserFTUE record = Read(*_prefs, userId);
    record.seenQuestionIds.push_back(questionId);
    Write(*_prefs, userId, record);
}
void PlayerPrefsUserFTUERepository::AddFirstMatchId(const std::string& userId, const std::string& matchId) {
    UserFTUE record = Read(*_prefs, userId);
    record.firstMatchId = matchId;
    Write(*_prefs, userId, record);
}
int PlayerPrefsUserFTUERepository::GetSeenQuestionIdsCount(const std::string& userId) {
    return static_cast<int>(Read(*_prefs, userId).seenQuestionIds.size());
}
std::string PlayerPrefsUserFTUERepository::GetFirstMatchId(const std::string& userId) { return Read(*_prefs, userId).firstMatchId.ValueOr(""); }

void UserFTUEService::AddFirstMatchId(const std::string& userId, const std::string& matchId) {
    if (_repository->GetFirstMatchId(userId).empty()) _repository->AddFirstMatchId(userId, matchId);
}
bool UserFTUEService::HasFtue(const std::string& userId, const std::string& matchId) {
    return _repository->GetFirstMatchId(userId) == matchId || _repository->GetSeenQuestionIdsCount(userId) <= QuestionsLimit;
}
void UserFTUEService::AddQuestionSeenId(const std::string& userId, const std::string& matchId, const std::string& questionId) {
    if (_repository->GetFirstMatchId(userId) != matchId) _repository->AddSeenQuestionId(userId, questionId);
}

}  // namespace Vandrel::Board
