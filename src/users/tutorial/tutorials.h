/*
 * Keeps tutorial states in the player's preferences and lets others observe them by type. Register
 * comes before Set, as Set needs the tutorial to build its key.
 */
#pragma once

#include "backend/player_prefs.h"
#include "streams/subject.h"
#include "users/tutorial.h"
#include "users/user_account.h"

namespace Vandrel::Users {

class PlayerPrefsTutorialService final : public ITutorialService {
public:
    PlayerPrefsTutorialService(std::shared_ptr<IUserPlayerPrefs> prefs, std::shared_ptr<IUserAccountService> account)
        : _prefs(std::move(prefs)), _account(std::move(account)) {}

protected:
    void Register(std::type_index type, std::shared_ptr<ITutorial> tutorial) override;
    void Set(std::type_index type, TutorialState state) override;
    Observable<TutorialState> Observe(std::type_index type) override { return Status(type); }

private:
    // The user is looked up on each call, so feature "shop" for user "ann" gives "shop_ann".
    std::string KeyOf(const ITutorial& tutorial) const;
    // Creates the subject on first use, so observing may precede registering. It replays one
    // value, so late observers get the latest state.
    const ReplaySubject<TutorialState>& Status(std::type_index type) { return _status.try_emplace(type, 1).first->second; }

    std::map<std::type_index, std::shared_ptr<ITutorial>> _tutorials;
    std::map<std::type_index, ReplaySubject<TutorialState>> _status;
    std::shared_ptr<IUserPlayerPrefs> _prefs;
    std::shared_ptr<IUserAccountService> _account;
};

}  // namespace Vandrel::Users
