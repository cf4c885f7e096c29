#pragma once

#include "backend/player_prefs.h"
#include "foundation/accessor.h"
#include "users/user_account.h"

namespace Vandrel::Users {

enum class FTUETutorialTypes { FirstMatch, FirstMinigame, FirstTrinket, FirstTrinketWon, FirstSelectionClassicMode, Collection, InstantMatch };
enum class FtueContentState { NEW_USER, ONGOING, COMPLETED };

// How often each player met each first-time tutorial.
class ITutorialProgressService {
public:
    virtual ~ITutorialProgressService() = default;
    virtual void Add(FTUETutorialTypes type) = 0;
    virtual int Get(FTUETutorialTypes type) = 0;
    virtual FtueContentState GetFtueContentState() = 0;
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

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Users::ITutorialProgressService> TutorialProgressService{"ServiceProvider.TutorialProgressService"};
}
