// What others and the analytics may know of a player.
#include "features/accounts/accounts.h"
#include "features/collectibles/collection.h"

namespace Vandrel::Server {

void ProfileFeature(Registration& server) {
    server.Get("/backend/users/:user/profile/:asked", Access::Owner, [](Call& call) {
        // The path names two users: name and frame are those of the one in :asked, not of :user.
        // An unknown one ends in 404 before the account is used.
        const auto account = Accounts(call).Get(call.Path("asked"));
        if (!account) throw Refusal(404, "no such player");
        return Reply::Json(JsonValue::Object({{"userId", account->id},
                                              {"name", account->name},
                                              {"pictureUrl", nullptr},
                                              {"frameID", Collection(call).Worn(account->id, "frame")}}));
    });
    // Answers with an empty object whoever is named; nothing is looked up.
    server.Get("/backend/users/:user/properties", Access::Owner, [](Call&) { return Reply::Json(JsonValue::Object()); });
}

}  // namespace Vandrel::Server
