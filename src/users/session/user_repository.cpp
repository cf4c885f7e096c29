#include "session/user_repository.h"

#include "engine/log.h"
#include "engine/preferences.h"
#include "foundation/json_record.h"
#include "users/user_account.h"

namespace Vandrel::Users {
namespace {

const char* const UserKey = "Vandrel.Platform.User";
const char* const PreviousUserKey = "Vandrel.Platform.PreviousUser";
const char* const GuestKey = "Vandrel.Platform.Guest";
const char* const SeparateKey = "Vandrel.Platform.SeparateServers";

std::string KeyOf(const char* key, const std::string& server) { return server.empty() ? key : key + (" " + server); }

// Earlier versions had one record for all servers. Nobody knows whose it was, so the first server that is met keeps it, and
// so does the one inside the program.
void SeparateServers(const std::string& server) {
    if (!Secrets::Get(SeparateKey).empty()) return;
    Secrets::Set(SeparateKey, "yes");
    if (server.empty()) return;
    for (const char* key : {UserKey, PreviousUserKey}) Secrets::Set(KeyOf(key, server), Secrets::Get(key));
}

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

// Earlier versions kept the records in clear among the preferences.
void Hide() {
    for (const char* key : {UserKey, PreviousUserKey}) {
        if (!Preferences::Has(key)) continue;
        if (Secrets::Get(key).empty()) Secrets::Set(key, Preferences::GetString(key));
        Preferences::Delete(key);
    }
}

Maybe<User> Load(const std::string& key) {
    const std::string text = Secrets::Get(key);
    if (text.empty()) return Nothing;
    try {
        return Read(text);
    } catch (const std::exception&) {
        // Neither the text nor the error, which may quote it: there are tokens in it.
        Log(Severity::Error, "The stored record " + key + " can't be read and counts as absent");
        Secrets::Set(key + ".unreadable", text);  // the next player's takes its place
        return Nothing;
    }
}

}  // namespace

PlayerPrefsUserRepository::PlayerPrefsUserRepository(const std::string& server) : _server(server) {
    Hide();
    SeparateServers(server);
    _user = Load(KeyOf(UserKey, server));
    _previousUser = Load(KeyOf(PreviousUserKey, server));
}

void PlayerPrefsUserRepository::Put(const User& user) {
    _user = user;
    Secrets::Set(KeyOf(UserKey, _server), Written(user));
    const auto email = user.GetIdentityFor(IdentityProviders::Email);
    if (email && UserEmail{email->Id}.IsGuest()) Secrets::Set(KeyOf(GuestKey, _server), email->Id);
}

void PlayerPrefsUserRepository::PutPreviousUser(const User& user) {
    _previousUser = user;
    Secrets::Set(KeyOf(PreviousUserKey, _server), Written(user));
}

std::string PlayerPrefsUserRepository::LastGuest() { return Secrets::Get(KeyOf(GuestKey, _server)); }

}  // namespace Vandrel::Users
