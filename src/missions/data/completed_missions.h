#pragma once

#include "streams/observable.h"

namespace Vandrel {
class IUserPlayerPrefs;
}

namespace Vandrel::Missions {

class MissionsBackend;

// The titles of missions that come once and were claimed. The device keeps them, and the server for other devices.
class CompletedCustomMissionsService {
public:
    CompletedCustomMissionsService(std::shared_ptr<IUserPlayerPrefs> prefs, std::shared_ptr<MissionsBackend> backend, std::function<bool()> alsoOnServer)
        : _prefs(std::move(prefs)), _backend(std::move(backend)), _alsoOnServer(std::move(alsoOnServer)) {}

    Observable<Unit> Init();  // adds what the server knows; without it the device's own hold
    std::set<std::string> Get() const;
    void Add(const std::string& mission);

private:
    void Save(const std::set<std::string>& missions);

    std::shared_ptr<IUserPlayerPrefs> _prefs;
    std::shared_ptr<MissionsBackend> _backend;
    std::function<bool()> _alsoOnServer;
    Lifetime _life;
};

}  // namespace Vandrel::Missions
