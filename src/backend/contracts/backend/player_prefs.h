#pragma once

#include "streams/observable.h"

namespace Vandrel {

class IPlayerIdentity;

// Small values that stay on the device. A bool is stored as 1 or 0; only 1 reads as true.
class IPlayerPrefs {
public:
    virtual ~IPlayerPrefs() = default;

    void Set(const std::string& key, int value);
    void Set(const std::string& key, float value);
    void Set(const std::string& key, const std::string& value);
    void Set(const std::string& key, const char* value) { Set(key, std::string(value)); }
    void Set(const std::string& key, bool value) { Set(key, value ? 1 : 0); }
    bool GetBool(const std::string& key, bool defaultValue) const;
    std::string GetString(const std::string& key, const std::string& defaultValue) const;
    int GetInt(const std::string& key, int defaultValue) const;
    float GetFloat(const std::string& key, float defaultValue) const;
    bool HasKey(const std::string& key) const;
    void Delete(const std::string& key);
    void ForceSet(const std::string& key, const std::string& value);  // on disk when it returns

protected:
    virtual std::string KeyFor(const std::string& key) const = 0;
};

// One item once all that this step of the main queue notes is on disk, as a whole; an error while nothing can be written.
// What is sent or paid after it finds each of its notes again, whenever the program ends.
Observable<Unit> WhenNoted();

class ILocalPlayerPrefs : public IPlayerPrefs {};
class IUserPlayerPrefs : public IPlayerPrefs {};

// Shared by all who play on this device.
class LocalPlayerPrefsRepository final : public ILocalPlayerPrefs {
protected:
    std::string KeyFor(const std::string& key) const override { return key; }
};

// Each player's own. While nobody is logged in, or the player has no name yet, the key is the device's.
class UserPlayerPrefsRepository final : public IUserPlayerPrefs {
public:
    explicit UserPlayerPrefsRepository(std::shared_ptr<IPlayerIdentity> player) : _player(std::move(player)) {}

protected:
    std::string KeyFor(const std::string& key) const override;

private:
    std::shared_ptr<IPlayerIdentity> _player;
};

// The board's flags.
class ILocalStorage {
public:
    virtual ~ILocalStorage() = default;
    virtual void Set(const std::string& key, bool value) = 0;
    virtual bool Get(const std::string& key, bool defaultValue) const = 0;
};

class LocalPlayerPrefs final : public ILocalStorage {
public:
    void Set(const std::string& key, bool value) override;
    bool Get(const std::string& key, bool defaultValue) const override;
};

}  // namespace Vandrel
