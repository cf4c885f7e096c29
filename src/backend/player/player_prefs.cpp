#include "backend/player_prefs.h"

#include "backend/http_errors.h"
#include "backend/player_identity.h"
#include "backend/web_client.h"
#include "engine/preferences.h"

namespace Vandrel {
namespace {

bool ReadFlag(const std::string& key, bool defaultValue) { return Preferences::GetInt(key, defaultValue ? 1 : 0) == 1; }

}  // namespace

void IPlayerPrefs::Set(const std::string& key, int value) { Preferences::SetInt(KeyFor(key), value); }
void IPlayerPrefs::Set(const std::string& key, float value) { Preferences::SetFloat(KeyFor(key), value); }
void IPlayerPrefs::Set(const std::string& key, const std::string& value) { Preferences::SetString(KeyFor(key), value); }
bool IPlayerPrefs::GetBool(const std::string& key, bool defaultValue) const { return ReadFlag(KeyFor(key), defaultValue); }
std::string IPlayerPrefs::GetString(const std::string& key, const std::string& defaultValue) const {
    return Preferences::GetString(KeyFor(key), defaultValue);
}
int IPlayerPrefs::GetInt(const std::string& key, int defaultValue) const { return Preferences::GetInt(KeyFor(key), defaultValue); }
float IPlayerPrefs::GetFloat(const std::string& key, float defaultValue) const { return Preferences::GetFloat(KeyFor(key), defaultValue); }
bool IPlayerPrefs::HasKey(const std::string& key) const { return Preferences::Has(KeyFor(key)); }
void IPlayerPrefs::Delete(const std::string& key) { Preferences::Delete(KeyFor(key)); }
void IPlayerPrefs::ForceSet(const std::string& key, const std::string& value) {
    Set(key, value);
    Preferences::Save();
}

Observable<Unit> WhenNoted() {
    return Observable<Unit>::Return(Unit()).ObserveOnMainThread().Do([] {
        if (!Preferences::Save()) throw HttpWebResponseError("the device's notes", {.StatusCode = 507});  // as the server says of its own
    });
}

std::string UserPlayerPrefsRepository::KeyFor(const std::string& key) const {
    const std::string userId = _player->UserId();
    return userId.empty() ? key : key + "-" + userId;
}

void LocalPlayerPrefs::Set(const std::string& key, bool value) { Preferences::SetInt(key, value ? 1 : 0); }
bool LocalPlayerPrefs::Get(const std::string& key, bool defaultValue) const { return ReadFlag(key, defaultValue); }

}  // namespace Vandrel
