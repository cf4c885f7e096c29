#include "session/user_repository.h"

#include "engine/log.h"
#include "engine/preferences.h"
#include "foundation/json_record.h"

namespace Vandrel::Users {
namespace {

const char* const UserKey = "Vandrel.Platform.User";
const char* const PreviousUserKey = "Vandrel.Platform.PreviousUser";

struct StoredCredentials {
    std::string accessToken, refreshToken;
    void Fields(JsonFields& f) { f("accessToken", accessToken)("refreshToken", refreshToken); }
};
struct StoredProfile {
    Profile value;
    void Fields(JsonFields& f) {
        f("name", value.Name)("birthDate", value.BirthDate)("pictureUrl", value.PictureUrl)("gender", value.Gender)("country", value.Country);
    }
};
struct StoredIdentity {
    Identity value;
    void Fields(JsonFields& f) { f("id", value.Id)("provider", value.Provider); }
};
struct StoredUser {
    std::string id;
    StoredCredentials credentials;
    StoredProfile profile;
    bool isNew = false;
    std::vector<StoredIdentity> identities;
    DateTime createdDate;
    bool isNewVandrelId = false;
    bool isAuthenticated = false;  // for others who read the record
    void Fields(JsonFields& f) {
        f("id", id)("credentials", credentials)("profile", profile)("isNew", isNew)("identities", identities);
        f("createdDate", createdDate)("isNewVandrelId", isNewVandrelId)("isAuthenticated", isAuthenticated);
    }
};

std::string Written(const User& user) {
    StoredUser stored{user.Id,
                      {user.Credentials.AccessToken, user.Credentials.RefreshToken},
                      {user.Profile},
                      user.IsNew,
                      {},
                      user.CreatedDate,
                      user.IsNewVandrelId,
                      user.IsAuthenticated()};
    for (const Identity& identity : user.Identities) stored.identities.push_back({identity});
    return ToJson(stored).ToText();
}

User Read(const std::string& text) {
    const auto stored = FromJson<StoredUser>(text);
    User user{stored.id,
              Credentials(stored.credentials.accessToken, stored.credentials.refreshToken),
              stored.profile.value,
              stored.isNew,
              {},
              stored.createdDate,
              stored.isNewVandrelId};
    for (const StoredIdentity& identity : stored.identities) user.Identities.push_back(identity.value);
    return user;
}

Maybe<User> Load(const char* key) {
    // Earlier versions kept the record in clear among the preferences.
    if (Preferences::Has(key)) {
        if (Secrets::Get(key).empty()) Secrets::Set(key, Preferences::GetString(key));
        Preferences::Delete(key);
    }
    const std::string text = Secrets::Get(key);
    if (text.empty()) return Nothing;
    try {
        return Read(text);
    } catch (const std::exception&) {
        // Neither the text nor the error, which may quote it: there are tokens in it.
        Log(Severity::Error, std::string("The stored record ") + key + " can't be read and counts as absent");
        return Nothing;
    }
}

}  // namespace

PlayerPrefsUserRepository::PlayerPrefsUserRepository() : _user(Load(UserKey)), _previousUser(Load(PreviousUserKey)) {}

void PlayerPrefsUserRepository::Put(const User& user) {
    _user = user;
    Secrets::Set(UserKey, Written(user));
}

void PlayerPrefsUserRepository::PutPreviousUser(const User& user) {
    _previousUser = user;
    Secrets::Set(PreviousUserKey, Written(user));
}

}  // namespace Vandrel::Users
