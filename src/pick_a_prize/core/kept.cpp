#include "core/kept.h"

#include "backend/player_prefs.h"
#include "engine/log.h"

namespace Vandrel::PickAPrize {
namespace {

constexpr const char* boardState = "pick-a-prize-local-board-state";
constexpr const char* retries = "pick-a-prize-game-retries";
constexpr const char* wonStage = "pick-a-prize-won-by-retry";
constexpr const char* lastStageReached = "PickAPrizeLastStageReached";

}  // namespace

Maybe<LocalBoardState> BoardStateRepository::Get() const {
    const std::string text = _prefs->GetString(boardState, "");
    if (text.empty()) return Nothing;
    try {
        return FromJson<LocalBoardState>(text);
    } catch (const std::exception& error) {
        Log(Severity::Warning, std::string("what was kept of a game of prizes can't be read: ") + error.what());
        return Nothing;
    }
}
void BoardStateRepository::Save(int stageNumber, BoardState state) { _prefs->Set(boardState, ToJson(LocalBoardState{stageNumber, state}).ToText()); }
void BoardStateRepository::Delete() { _prefs->Delete(boardState); }
bool BoardStateRepository::IsLost(const Stage& stage) const {
    const auto saved = Get();
    return !stage.IsWinner && saved && saved->StageIndex == stage.Id && saved->BoardState == BoardState::PendingLose;
}

void RetriesRepository::AddRetries(int retriesToAdd) { _prefs->Set(retries, Get() + retriesToAdd); }
int RetriesRepository::Get() const { return _prefs->GetInt(retries, 0); }
void RetriesRepository::SaveWon(int stageNumber) { _prefs->Set(wonStage, stageNumber); }
bool RetriesRepository::IsWon(int stageNumber) const { return stageNumber != 0 && _prefs->GetInt(wonStage, 0) == stageNumber; }
void RetriesRepository::Delete() {
    _prefs->Delete(retries);
    _prefs->Delete(wonStage);
}

void StagesReachedRepository::BeginGame() { _prefs->Set(lastStageReached, 0); }
// A first stage after a later one is a new game's, even if its beginning was missed.
bool StagesReachedRepository::Reach(int stageNumber) {
    const int last = _prefs->GetInt(lastStageReached, 0);
    if (stageNumber == last || (stageNumber < last && stageNumber != 1)) return false;
    _prefs->Set(lastStageReached, stageNumber);
    return true;
}

}  // namespace Vandrel::PickAPrize
