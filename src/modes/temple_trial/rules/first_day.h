#pragma once

namespace Vandrel {
class ILocalPlayerPrefs;
class ITimeProvider;
}  // namespace Vandrel

namespace Vandrel::Modes::TempleTrial {

// The player's first day with the mode.
class FtueService {
public:
    FtueService(std::shared_ptr<ILocalPlayerPrefs> prefs, std::shared_ptr<ITimeProvider> time, std::string userId, bool isEnabled)
        : _prefs(std::move(prefs)), _time(std::move(time)), _key("TAMBER.FTUE" + userId), _isEnabled(isEnabled) {}
    void SetAsSeen();  // the first time counts
    bool IsActive() const;

private:
    std::shared_ptr<ILocalPlayerPrefs> _prefs;
    std::shared_ptr<ITimeProvider> _time;
    std::string _key;
    bool _isEnabled;
};

}  // namespace Vandrel::Modes::TempleTrial
