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

Observable<std::string> NewPrefs::FullKey(const std::string& key, bool perUser) const {
    if (!perUser) return Observable<std::string>::Return("general/" + key);
    return _getUserId.Select([key](const std::string& userId) { return "user/" + userId + "/" + key; });
}

namespace {

template <class T, class F>
Observable<Maybe<T>> ReadWhenKnown(const Observable<std::string>& key, F read) {
    return key.Select([read](const std::string& key) { return Preferences::Has(key) ? Maybe<T>(read(key)) : Maybe<T>(); });
}

}  // namespace

void NewPrefs::SetInt(const std::string& key, int value, bool perUser) const {
    FullKey(key, perUser).Subscribe(ForTheProcess, [value](const std::string& key) { Preferences::SetInt(key, value); });
}
void NewPrefs::SetString(const std::string& key, const std::string& value, bool perUser) const {
    FullKey(key, perUser).Subscribe(ForTheProcess, [value](const std::string& key) { Preferences::SetString(key, value); });
}
void NewPrefs::SetFloat(const std::string& key, float value, bool perUser) const {
    FullKey(key, perUser).Subscribe(ForTheProcess, [value](const std::string& key) { Preferences::SetFloat(key, value); });
}
void NewPrefs::Delete(const std::string& key, bool perUser) const {
    FullKey(key, perUser).Subscribe(ForTheProcess, [](const std::string& key) { Preferences::Delete(key); });
}
Observable<Maybe<int>> NewPrefs::GetInt(const std::string& key, bool perUser) const {
    return ReadWhenKnown<int>(FullKey(key, perUser), [](const std::string& key) { return Preferences::GetInt(key); });
}
Observable<Maybe<std::string>> NewPrefs::GetString(const std::string& key, bool perUser) const {
    return ReadWhenKnown<std::string>(FullKey(key, perUser), [](const std::string& key) { return Preferences::GetString(key); });
}
Observable<Maybe<float>> NewPrefs::GetFloat(const std::string& key, bool perUser) const {
    return ReadWhenKnown<float>(FullKey(key, perUser), [](const std::string& key) { return Preferences::GetFloat(key); });
}
Observable<Maybe<bool>> NewPrefs::GetBool(const std::string& key, bool perUser) const {
    return ReadWhenKnown<bool>(FullKey(key, perUser), [](const std::string& key) { return Preferences::GetInt(key) == 1; });
}
Observable<bool> NewPrefs::HasKey(const std::string& key, bool perUser) const { return FullKey(key, perUser).Select(Preferences::Has); }
void NewPrefs::Save() const { Preferences::Save(); }

}  // namespace Vandrel
