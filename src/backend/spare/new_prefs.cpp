#include "spare/new_prefs.h"

#include "engine/preferences.h"

namespace Vandrel {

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
