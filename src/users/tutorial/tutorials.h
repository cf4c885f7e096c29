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
    std::string KeyOf(const ITutorial& tutorial) const;
    const ReplaySubject<TutorialState>& Status(std::type_index type) { return _status.try_emplace(type, 1).first->second; }

    std::map<std::type_index, std::shared_ptr<ITutorial>> _tutorials;
    std::map<std::type_index, ReplaySubject<TutorialState>> _status;
    std::shared_ptr<IUserPlayerPrefs> _prefs;
    std::shared_ptr<IUserAccountService> _account;
};

class TutorialProgressService final : public ITutorialProgressService {
public:
    TutorialProgressService(std::shared_ptr<IUserPlayerPrefs> prefs, std::shared_ptr<IUserAccountService> account,
                            std::function<std::string()> language)
        : _prefs(std::move(prefs)), _account(std::move(account)), _language(std::move(language)) {}
    void Add(FTUETutorialTypes type) override;
    int Get(FTUETutorialTypes type) override;
    FtueContentState GetFtueContentState() override;
    void AddLostTurn();
    int GetLostTurns();
    void Clear(FTUETutorialTypes type);
    void ClearAllFTUE();
    void ClearFtueContent(const std::vector<std::string>& languages);

private:
    std::string KeyOf(const std::string& what) const;
    std::shared_ptr<IUserPlayerPrefs> _prefs;
    std::shared_ptr<IUserAccountService> _account;
    std::function<std::string()> _language;
};

// Shows a tutorial the n-th times that the player comes to it.
class FTUETutorialPhase {
public:
    FTUETutorialPhase(FTUETutorialTypes type, std::shared_ptr<ITutorialProgressService> progress, std::vector<int> showAtHits)
        : _type(type), _progress(std::move(progress)), _showAtHits(std::move(showAtHits)) {}
    void Hit() { _progress->Add(_type); }
    bool ShouldShow() const;
    bool HasShown() const;

private:
    FTUETutorialTypes _type;
    std::shared_ptr<ITutorialProgressService> _progress;
    std::vector<int> _showAtHits;
};

}  // namespace Vandrel::Users
