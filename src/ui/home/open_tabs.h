#pragma once

#include "backend/player_prefs.h"

namespace Vandrel::Ui {

// Which of the home screen's tabs are open to the player: from their level on, or once something has led there.
class OpenTabs {
public:
    OpenTabs(std::function<int()> playerLevel, std::shared_ptr<IUserPlayerPrefs> prefs)
        : _playerLevel(std::move(playerLevel)), _prefs(std::move(prefs)) {}

    bool IsOpen(const std::string& tab, int level) const { return level <= 1 || _playerLevel() >= level || Known(tab) != Closed; }
    bool IsNew(const std::string& tab, int level) const { return level > 1 && IsOpen(tab, level) && Known(tab) != Visited; }
    void Open(const std::string& tab) {
        if (Known(tab) == Closed) Become(tab, Opened);
    }
    void Visit(const std::string& tab) { Become(tab, Visited); }

private:
    enum Stage { Closed, Opened, Visited };  // as far as it is known without the player's level
    Stage Known(const std::string& tab) const { return Stage(_prefs->GetInt("home_tab_" + tab, Closed)); }
    void Become(const std::string& tab, Stage stage) {
        if (Known(tab) != stage) _prefs->Set("home_tab_" + tab, int(stage));
    }

    std::function<int()> _playerLevel;
    std::shared_ptr<IUserPlayerPrefs> _prefs;
};

}  // namespace Vandrel::Ui
