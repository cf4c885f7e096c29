#include "shared/shared_accounts.h"

#include "foundation/numbers.h"

namespace Vandrel::Users {
namespace {

void AddOrReplace(std::vector<SharedAccount>& accounts, const SharedAccount& account) {
    if (account.GameId.empty()) throw std::invalid_argument("GameId cannot be null or empty");
    for (SharedAccount& one : accounts) {
        if (Lowered(one.GameId) != Lowered(account.GameId)) continue;
        one = account;
        return;
    }
    accounts.push_back(account);
}

}  // namespace

PlatformUrlEnvironmentService::PlatformUrlEnvironmentService(const std::string& url) : _url(url) {
    const std::size_t scheme = url.find("://");
    if (scheme == url.npos || scheme == 0 || scheme + 3 == url.size() || url.find_first_of(" \t\r\n") != url.npos) throw InvalidUrlException(url);
}

bool PlatformUrlEnvironmentService::IsProduction() const {
    for (const char* marker : {"-staging", "-stg", "proxy", "dev"})
        if (_url.find(marker) != _url.npos) return false;
    return true;
}

std::vector<SharedAccount> SharedAccountsService::GetSharedAccounts() const {
    std::vector<SharedAccount> accounts;
    const std::string text = _storage->GetAccountsAsJson();
    if (text.empty()) return accounts;
    for (const JsonObject& account : JsonObject::FromJson(text).GetJsonArray("accounts").Objects()) {
        const JsonObject user = account.GetJsonObject("user");
        const JsonObject tokens = user.GetJsonObject("tokens");
        SharedAccount read{account.GetString("gameId"),
                           user.GetString("id"),
                           Credentials(tokens.GetString("accessToken"), tokens.GetString("refreshToken")),
                           user.GetJsonObject("profile").GetString("name"),
                           {}};
        for (const JsonObject& identity : user.GetJsonArray("identities").Objects())
            read.Identities.push_back({identity.GetString("provider"), identity.GetString("providerUserId"), identity.GetJsonObject("metadata")});
        AddOrReplace(accounts, read);
    }
    return accounts;
}

void SharedAccountsService::Share(const SharedAccount& account) const {
    auto accounts = GetSharedAccounts();
    AddOrReplace(accounts, account);
    Save(accounts);
}

void SharedAccountsService::Save(const std::vector<SharedAccount>& accounts) const {
    const JsonArray list = JsonArray::Create();
    for (const SharedAccount& account : accounts) {
        const JsonArray identities = JsonArray::Create();
        for (const SharedIdentity& identity : account.Identities)
            identities.Add(JsonObject::Create()
                               .Add("provider", identity.Provider)
                               .Add("providerUserId", identity.ProviderUserId)
                               .Add("metadata", identity.Metadata ? identity.Metadata : JsonObject::Create()));
        const JsonObject user =
            JsonObject::Create()
                .Add("id", account.UserId)
                .Add("tokens",
                     JsonObject::Create().Add("accessToken", account.Credentials.AccessToken).Add("refreshToken", account.Credentials.RefreshToken))
                .Add("profile", JsonObject::Create().Add("name", account.UserName))
                .Add("identities", identities);
        list.Add(JsonObject::Create().Add("gameId", account.GameId).Add("user", user));
    }
    _storage->SaveAccounts(JsonObject::Create().Add("accounts", list).ToString());
}

}  // namespace Vandrel::Users
