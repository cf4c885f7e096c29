#include "data/completed_missions.h"

#include "backend/player_prefs.h"
#include "data/missions_backend.h"
#include "foundation/numbers.h"

namespace Vandrel::Missions {
namespace {

constexpr const char* key = "missions";

std::set<std::string> Titles(const std::string& text) {
    std::set<std::string> titles;
    for (const std::string& title : Split(text, ','))
        if (!title.empty()) titles.insert(title);
    return titles;
}

}  // namespace

Observable<Unit> CompletedCustomMissionsService::Init() {
    return Observable<Unit>::Defer([this] {
               if (!_alsoOnServer()) return Observable<Unit>::Return({});
               return _backend->GetCompletedCustomMissions().Do([this](const std::string& text) {
                   std::set<std::string> all = Get();
                   all.merge(Titles(text));
                   Save(all);
               }).AsUnit();
           })
        .BoundTo(_life);
}

std::set<std::string> CompletedCustomMissionsService::Get() const { return Titles(_prefs->GetString(key, "")); }

void CompletedCustomMissionsService::Add(const std::string& mission) {
    std::set<std::string> all = Get();
    if (!all.insert(mission).second) return;
    Save(all);
    if (_alsoOnServer()) _backend->SetCompletedMissions(all);
}

void CompletedCustomMissionsService::Save(const std::set<std::string>& missions) {
    std::string text;
    for (const std::string& mission : missions) text += (text.empty() ? "" : ",") + mission;
    _prefs->Set(key, text);
}

}  // namespace Vandrel::Missions
