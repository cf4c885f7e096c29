// Players find one another by invitation: whoever accepts a code and whoever asked for it are friends from then on.
#include "core/secrets.h"
#include "features/accounts/accounts.h"

namespace Vandrel::Server {
namespace {

// A tick is a ten-millionth of a second, the unit of call.now, so 30 days are 25,920,000,000,000
// ticks. The LL makes the whole product 64 bits wide; it wouldn't fit into 32.
constexpr std::int64_t codesLast = 30LL * 24 * 3600 * 10'000'000;  // ticks

// Who is found by any of the providers, in the order in which they became friends.
JsonValue Friends(Call& call) {
    JsonValue friends = JsonValue::Array();
    for (const JsonValue& provider : call.Body().At("providers").Items()) {
        const std::string& name = provider.String("name");
        // These two are valid names that simply add nobody, so asking for them together with
        // "application" still works. An unknown name fails the whole request.
        if (name == "facebook" || name == "recent_interactions") continue;  // nobody is known by these here
        if (name != "application") throw BadInput("there is no such provider of friends");
        // The friend's id settles the order when two friendships have the same time, so the list
        // doesn't change between calls.
        for (const DatabaseRow& row : call.database.Rows("SELECT friend FROM friends WHERE user = ? ORDER BY time, friend", call.user)) {
            // A friend whose account isn't found is left out of the list; the row stays.
            const auto account = Accounts(call).Get(row.Text(0));
            if (account)
                friends.Append(JsonValue::Object({{"provider", name}, {"providerUserId", account->id}, {"name", account->name}, {"pictureUrl", ""}}));
        }
    }
    return friends;
}

}  // namespace

void FriendsFeature(Registration& server) {
    // A friendship is two rows, one for each direction, so the friends of a player are found by
    // the first column of the key alone.
    server.Tables(R"(
        CREATE TABLE IF NOT EXISTS friends (
            user TEXT NOT NULL, friend TEXT NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (user, friend)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS friend_invitations (code TEXT NOT NULL PRIMARY KEY, user TEXT NOT NULL, time INTEGER NOT NULL) WITHOUT ROWID;
    )");
    server.Post("/platform/games/:game/users/:user/providers/friends", Access::Owner, [](Call& call) {
        return Reply::Json(JsonValue::Object({{"friends", Friends(call)}}));
    });
    server.Post("/platform/games/:game/users/:user/friends/invite", Access::Owner, [](Call& call) {
        const std::string code = RandomToken();
        // Expired codes of all players are cleared whenever somebody makes a new one; no other
        // step removes them.
        call.database.Run("DELETE FROM friend_invitations WHERE time < ?", call.now - codesLast);
        call.database.Run("INSERT INTO friend_invitations (code, user, time) VALUES (?, ?, ?)", code, call.user, call.now);
        return Reply::Json(JsonValue::Object({{"Code", code}}));
    });
    server.Post("/platform/games/:game/users/:user/friends/accept/:code", Access::Owner, [](Call& call) {
        // The age is checked here again, because an expired row stays until the next invitation is
        // made. Accepting doesn't delete the row, so several players can use one code while it
        // lasts.
        const auto invitation =
            call.database.Row("SELECT user FROM friend_invitations WHERE code = ? AND time >= ?", call.Path("code"), call.now - codesLast);
        // An unknown code, an expired one and an inviter without an account all end in the same
        // 404.
        const auto inviter = invitation ? Accounts(call).Get(invitation->Text(0)) : std::nullopt;
        if (!inviter) throw Refusal(404, "nobody invites with this code, or no longer");
        if (inviter->id == call.user) throw Refusal(409, "this is the player's own invitation");
        // Writes both directions. OR IGNORE keeps a row that exists, with its first time, so
        // accepting again changes neither the friendship nor its place in the order.
        for (const auto& [one, other] : {std::pair(call.user, inviter->id), std::pair(inviter->id, call.user)})
            call.database.Run("INSERT OR IGNORE INTO friends (user, friend, time) VALUES (?, ?, ?)", one, other, call.now);
        return Reply::Json(JsonValue::Object(
            {{"friend",
              JsonValue::Object({{"provider", "application"}, {"providerUserId", inviter->id}, {"name", inviter->name}, {"picture", ""}})}}));
    });
}

}  // namespace Vandrel::Server
