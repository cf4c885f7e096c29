/*
 * Keeps preferences and secrets in two separate stores, each with its own file, and reads them by
 * exact type. Getters and setters work on memory; the files are written by Save, by
 * KeepPreferences, or when Open turns to another folder and first flushes the old one. With an
 * empty folder both stores live in memory alone.
 */
#include "engine/preferences.h"

#include "system/stored_values.h"
#include "system/system.h"

namespace Vandrel {

namespace {

// Never destroyed: whoever runs late in the program's end may still ask.
StoredValues& Values() {
    static StoredValues& values = *new StoredValues;
    return values;
}
StoredValues& Hidden() {
    static StoredValues& values = *new StoredValues;
    return values;
}

template <class T>
T Read(const StoredValues& values, const std::string& key, const T& byDefault) {
    // Types aren't converted: after SetInt("speed", 3), GetFloat("speed", 1) finds an int,
    // get_if<float> gives null and the result is 1.
    const StoredValues::Value* found = values.Find(key);
    const T* value = found ? std::get_if<T>(found) : nullptr;
    return value ? *value : byDefault;
}

}  // namespace

std::string Preferences::GetString(const std::string& key, const std::string& byDefault) { return Read(Values(), key, byDefault); }
int Preferences::GetInt(const std::string& key, int byDefault) { return Read(Values(), key, byDefault); }
float Preferences::GetFloat(const std::string& key, float byDefault) { return Read(Values(), key, byDefault); }
void Preferences::SetString(const std::string& key, const std::string& value) { Values().Set(key, value); }
void Preferences::SetInt(const std::string& key, int value) { Values().Set(key, value); }
void Preferences::SetFloat(const std::string& key, float value) { Values().Set(key, value); }
bool Preferences::Has(const std::string& key) { return Values().Find(key); }
void Preferences::Delete(const std::string& key) { Values().Delete(key); }

bool Preferences::Save() {
    // True also tries again what an earlier write failed to store.
    Hidden().Flush(true);
    return Values().Flush(true);
}

void Preferences::Open(const std::string& folder) {
    Values().Open(folder.empty() ? "" : folder + "/preferences", StoredValues::Keep::Once);
    // Kept twice: a damaged or missing file is replaced by its sealed copy on opening.
    Hidden().Open(folder.empty() ? "" : folder + "/secrets", StoredValues::Keep::Twice);
}

std::string Secrets::Get(const std::string& key) { return Read(Hidden(), key, std::string()); }
void Secrets::Set(const std::string& key, const std::string& value) { Hidden().Set(key, value); }
void Secrets::Delete(const std::string& key) { Hidden().Delete(key); }

void System::KeepPreferences() {
    // False writes new changes but doesn't repeat a failed write, so a full disk isn't tried and
    // logged on every call.
    Values().Flush(false);
    Hidden().Flush(false);
}

}  // namespace Vandrel
