#include "spare/tutorial_progress.h"

namespace Vandrel::Users {
namespace {

// As they stand in the keys of stored counters.
constexpr std::array TypeNames = {"FirstMatch", "FirstMinigame", "FirstTrinket", "FirstTrinketWon", "FirstSelectionClassicMode",
                                  "Collection", "InstantMatch"};

std::string ShownKey(FTUETutorialTypes type) { return std::string("Vandrel.Tutorial.Shown.") + TypeNames.at(static_cast<std::size_t>(type)); }
const char* const TurnLostKey = "Vandrel.Tutorial.TurnLost";
const char* const FtueContentStateKey = ".Vandrel.Ftue.Content.State";
const char* const FtueContentKey = ".Vandrel.Ftue.Content";

}  // namespace

std::string TutorialProgressService::KeyOf(const std::string& what) const { return _account->GetUserId().Value + "." + what; }

void TutorialProgressService::Add(FTUETutorialTypes type) { _prefs->Set(KeyOf(ShownKey(type)), Get(type) + 1); }
int TutorialProgressService::Get(FTUETutorialTypes type) { return _prefs->GetInt(KeyOf(ShownKey(type)), 0); }
void TutorialProgressService::Clear(FTUETutorialTypes type) { _prefs->Set(KeyOf(ShownKey(type)), 0); }
void TutorialProgressService::ClearAllFTUE() {
    for (std::size_t type = 0; type < TypeNames.size(); ++type) Clear(static_cast<FTUETutorialTypes>(type));
}

void TutorialProgressService::AddLostTurn() { _prefs->Set(KeyOf(TurnLostKey), GetLostTurns() + 1); }
int TutorialProgressService::GetLostTurns() { return _prefs->GetInt(KeyOf(TurnLostKey), 0); }

FtueContentState TutorialProgressService::GetFtueContentState() {
    return static_cast<FtueContentState>(std::clamp(_prefs->GetInt(KeyOf(_language() + FtueContentStateKey), 0), 0, 2));
}
void TutorialProgressService::ClearFtueContent(const std::vector<std::string>& languages) {
    for (const std::string& language : languages) {
        _prefs->Set(KeyOf(language + FtueContentKey), "{}");
        _prefs->Set(KeyOf(language + FtueContentStateKey), 0);
    }
}

bool FTUETutorialPhase::ShouldShow() const { return std::ranges::count(_showAtHits, _progress->Get(_type)) > 0; }
bool FTUETutorialPhase::HasShown() const { return !_showAtHits.empty() && _progress->Get(_type) >= std::ranges::min(_showAtHits); }

}  // namespace Vandrel::Users
