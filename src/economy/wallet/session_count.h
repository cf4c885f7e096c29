/*
 * Counts sessions in the player's preferences, with no copy in memory.
 */
#pragma once

#include "backend/player_prefs.h"
#include "economy/session_count.h"

namespace Vandrel::Economy {

class SessionCountService final : public ISessionCountService {
public:
    explicit SessionCountService(std::shared_ptr<IUserPlayerPrefs> prefs) : _prefs(std::move(prefs)) {}
    // Reads, then writes; with nothing stored Get gives 0, so the first call stores 1.
    void AddOne() override { _prefs->Set("PlayerSessionNumber", Get() + 1); }
    int Get() override { return _prefs->GetInt("PlayerSessionNumber", 0); }

private:
    std::shared_ptr<IUserPlayerPrefs> _prefs;
};

}  // namespace Vandrel::Economy
