#pragma once

#include "streams/observable.h"

namespace Vandrel {

// Values of one player ("user/ID/KEY") or of all ("general/KEY"), for those who learn only later who plays. Reads answer
// once the player is known, with nothing where there is no value.
class NewPrefs {
public:
    explicit NewPrefs(Observable<std::string> getUserId) : _getUserId(std::move(getUserId)) {}
    void SetInt(const std::string& key, int value, bool perUser = true) const;
    void SetString(const std::string& key, const std::string& value, bool perUser = true) const;
    void SetFloat(const std::string& key, float value, bool perUser = true) const;
    void SetBool(const std::string& key, bool value, bool perUser = true) const { SetInt(key, value ? 1 : 0, perUser); }
    Observable<Maybe<int>> GetInt(const std::string& key, bool perUser = true) const;
    Observable<Maybe<std::string>> GetString(const std::string& key, bool perUser = true) const;
    Observable<Maybe<float>> GetFloat(const std::string& key, bool perUser = true) const;
    Observable<Maybe<bool>> GetBool(const std::string& key, bool perUser = true) const;
    void Delete(const std::string& key, bool perUser = true) const;
    Observable<bool> HasKey(const std::string& key, bool perUser = true) const;
    void Save() const;

private:
    Observable<std::string> FullKey(const std::string& key, bool perUser) const;
    Observable<std::string> _getUserId;
};

}  // namespace Vandrel
