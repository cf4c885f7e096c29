#include "features/accounts/accounts.h"

#include "core/text.h"

namespace Vandrel::Server {

Account Accounts::Create(std::string id, std::string name) {
    std::mt19937 chance = _call.Chance();
    while (id.empty() || Get(id)) id = std::to_string(std::uniform_int_distribution<std::int64_t>(100'000'000'000, 999'999'999'999)(chance));
    Account account{std::move(id), std::move(name), _call.now};
    _call.database.Run("INSERT INTO accounts (id, name, created) VALUES (?, ?, ?)", account.id, account.name, account.created);
    Ledger(_call.database, _call.economy, account.id, _call.now).Open();
    return account;
}

std::optional<Account> Accounts::Get(const std::string& id) const {
    auto row = _call.database.Row("SELECT name, created FROM accounts WHERE id = ?", id);
    if (!row) return std::nullopt;
    return Account{id, row->Text(0), row->Integer(1)};
}

std::string Accounts::OwnerOf(const std::string& provider, const std::string& identity) const {
    auto row = _call.database.Row("SELECT user FROM identities WHERE provider = ? AND identity = ?", provider, identity);
    return row ? row->Text(0) : "";
}

void Accounts::Link(const std::string& id, const std::string& provider, const std::string& identity) {
    _call.database.Run("INSERT INTO identities (provider, identity, user) VALUES (?, ?, ?)", provider, identity, id);
}

void Accounts::Unlink(const std::string& id, const std::string& provider, const std::string& identity) {
    _call.database.Run("DELETE FROM identities WHERE provider = ? AND identity = ? AND user = ?", provider, identity, id);
}

JsonValue Accounts::Describe(const Account& account) const {
    JsonValue identities = JsonValue::Array();
    for (auto& row : _call.database.Rows("SELECT identity, provider FROM identities WHERE user = ? ORDER BY rowid", account.id)) {
        identities.Append(JsonValue::Object({{"providerUserId", row.Text(0)}, {"provider", row.Text(1)}}));
    }
    return JsonValue::Object({
        {"id", account.id},
        {"identities", identities},
        {"profile", JsonValue::Object({{"name", account.name.empty() ? JsonValue() : JsonValue(account.name)},
                                       {"birthDate", nullptr},
                                       {"pictureUrl", nullptr},
                                       {"gender", nullptr},
                                       {"country", nullptr}})},
    });
}

std::string ReadEmail(const std::string& text) {
    std::string email = LowerCase(text);
    const auto at = email.find('@');
    const bool fits = email.size() <= 254 && at != email.npos && at > 0 && at + 1 < email.size() && email.find('@', at + 1) == email.npos &&
                      std::none_of(email.begin(), email.end(), [](unsigned char c) { return c <= 0x20 || c == 0x7f; });
    if (!fits) throw BadInput("this is no e-mail address");
    return email;
}

}  // namespace Vandrel::Server
