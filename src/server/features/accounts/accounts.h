#pragma once

#include "core/feature.h"

namespace Vandrel::Server {

struct Account {
    std::string id;
    std::string name;  // empty: a guest who hasn't logged in yet
    std::int64_t created = 0;
};

// Who has an account here, and by which identities it is reached. Everybody who reads or writes accounts does it here.
class Accounts {
public:
    explicit Accounts(Call& call) : _call(call) {}

    Account Create(std::string id, std::string name);
    std::optional<Account> Get(const std::string& id) const;
    std::string OwnerOf(const std::string& provider, const std::string& identity) const;  // empty when nobody's
    void Link(const std::string& id, const std::string& provider, const std::string& identity);
    void Unlink(const std::string& id, const std::string& provider, const std::string& identity);

    JsonValue Describe(const Account& account) const;  // as the "user" of login and link answers

private:
    Call& _call;
};

// An e-mail as it is stored and compared; 400 when it can't be one.
std::string ReadEmail(const std::string& text);

}  // namespace Vandrel::Server
