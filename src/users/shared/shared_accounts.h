#pragma once

#include "foundation/json_object.h"
#include "users/user.h"

namespace Vandrel::Users {

struct SharedIdentity {
    std::string Provider, ProviderUserId;
    JsonObject Metadata;
};

// An account of one of the maker's games, left on the device for the others to offer.
struct SharedAccount {
    std::string GameId, UserId;
    Users::Credentials Credentials;
    std::string UserName;
    std::vector<SharedIdentity> Identities;
};

// Tells by its address whether the platform is the one that players use. Test versions keep a common list of their own.
class PlatformUrlEnvironmentService {
public:
    explicit PlatformUrlEnvironmentService(const std::string& url);  // throws InvalidUrlException
    bool IsProduction() const;

private:
    std::string _url;
};
struct InvalidUrlException : std::runtime_error {
    explicit InvalidUrlException(const std::string& url) : std::runtime_error("Url " + url + " is not valid") {}
};

// Where the games of one maker keep their common list, as text.
class ISharedStorageService {
public:
    virtual ~ISharedStorageService() = default;
    virtual std::string GetAccountsAsJson() = 0;  // empty: nothing is stored
    virtual void SaveAccounts(const std::string& accountsJson) = 0;
};
// For systems without such a place.
class NoSharedStorage final : public ISharedStorageService {
public:
    std::string GetAccountsAsJson() override { return ""; }
    void SaveAccounts(const std::string&) override {}
};

// At most one account a game, in the order in which the games first came; game ids are compared without regard to case.
class SharedAccountsService {
public:
    explicit SharedAccountsService(std::shared_ptr<ISharedStorageService> storage) : _storage(std::move(storage)) {}
    std::vector<SharedAccount> GetSharedAccounts() const;
    void Share(const SharedAccount& account) const;  // in place of this game's earlier one
    void ClearSharedAccounts() const { Save({}); }

private:
    void Save(const std::vector<SharedAccount>& accounts) const;
    std::shared_ptr<ISharedStorageService> _storage;
};

}  // namespace Vandrel::Users
