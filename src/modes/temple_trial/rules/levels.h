#pragma once

#include "temple_trial/trial.h"

namespace Vandrel {
class ILocalPlayerPrefs;
}

namespace Vandrel::Modes::TempleTrial {

// The day's five doors, kept on the device. Each change is written at once.
class LocalLevelService {
public:
    LocalLevelService(std::shared_ptr<ILocalPlayerPrefs> prefs, std::string userId, TempleTrialConfiguration configuration)
        : _prefs(std::move(prefs)), _userId(std::move(userId)), _configuration(std::move(configuration)) {}

    std::vector<Level> GetAll() const;  // none: the day hasn't begun, or can't be read
    Level Get(int levelId) const { return GetAll().at(std::size_t(levelId)); }
    Maybe<Level> Current() const;  // the one to play, or to wait for
    int CompletedLevels() const;
    bool IsComplete() const;
    bool IsLastLevel(int levelId) const { return levelId + 1 == int(GetAll().size()); }

    void Reset();  // a new day
    void MarkAsComplete(int levelId);
    void MarkAsLost(int levelId);  // never one that is won
    void MarkAsUnlock(int levelId);
    void BuyBack(int levelId);  // or waited for: open again, as at first

    // The offer to go on within a game.
    void IncrementSecondChancePrice(int levelId);
    void ClearSecondChancePrice(int levelId);
    void AvailableVideoRewardForLevel(int levelId);
    void DisableVideoRewardForLevel(int levelId);

private:
    std::string Key() const { return "TAMBER.LEVELS" + _userId; }
    void Set(const std::vector<Level>& levels);
    void Change(int levelId, const std::function<void(Level&)>& change);

    std::shared_ptr<ILocalPlayerPrefs> _prefs;
    std::string _userId;
    TempleTrialConfiguration _configuration;
};

}  // namespace Vandrel::Modes::TempleTrial
