#pragma once

#include "shared/shared_accounts.h"

namespace Vandrel::Users {

// A file that only its owner can read, since there are tokens in it: accounts.json, and accounts-test.json for test versions.
class FileSharedStorage final : public ISharedStorageService {
public:
    FileSharedStorage(const std::string& folder, bool isProductionEnvironment)
        : _path(folder + (isProductionEnvironment ? "/accounts.json" : "/accounts-test.json")) {}
    std::string GetAccountsAsJson() override;
    void SaveAccounts(const std::string& accountsJson) override;  // throws where it can't

private:
    std::string _path;
};

// The one that the maker's games on this machine share, in the player's folder; none where nothing is kept.
std::shared_ptr<ISharedStorageService> SharedStorage(const std::string& folder, const std::string& platformUrl);

}  // namespace Vandrel::Users
