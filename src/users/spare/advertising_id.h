#pragma once

#include "backend/player_prefs.h"

namespace Vandrel::Users {

// The identifier that advertisers know this device by, where a system gives one out and the player allows it.
class IIDFARepository {
public:
    virtual ~IIDFARepository() = default;
    virtual void Set(const std::string& identifier) = 0;
    virtual std::string Get() = 0;  // empty: none
    virtual void Remove() = 0;
};

class PlayerPrefsIDFARepository final : public IIDFARepository {
public:
    explicit PlayerPrefsIDFARepository(std::shared_ptr<ILocalPlayerPrefs> device) : _device(std::move(device)) {}
    void Set(const std::string& identifier) override { _device->Set(Key, identifier); }
    std::string Get() override { return _device->GetString(Key, ""); }
    void Remove() override { _device->Delete(Key); }

private:
    static constexpr const char* Key = "Vandrel.IDFA.AdvertisignId";
    std::shared_ptr<ILocalPlayerPrefs> _device;
};

}  // namespace Vandrel::Users
