// The album: what there is to collect stands in Server/collectibles.json, in the album's order.
#include "features/collectibles/collection.h"
#include "features/levels/levels.h"

namespace Vandrel::Server {
namespace {

struct Piece {
    std::string id, type;
    std::optional<std::int64_t> level;  // won with it, 0 being the start; none: a feature hands it out
};

std::vector<Piece> ReadPieces(const Registration& server) {
    std::vector<Piece> pieces;
    for (const JsonValue& one : server.ReadAsset("Server/collectibles.json").Items()) {
        Piece piece;
        piece.id = one.String("id");
        piece.type = piece.id.substr(0, piece.id.find('_'));
        if (piece.type != "pawn" && piece.type != "frame") throw one.Wrong(piece.id + " is of no known kind");
        if (one.Has("level")) piece.level = one.Integer("level");
        pieces.push_back(std::move(piece));
    }
    return pieces;
}

// When the player got each piece; what levels give is handed out here, so that nobody misses what an earlier level gave.
std::map<std::string, std::int64_t> Owned(Call& call, const std::vector<Piece>& pieces) {
    Collection collection(call);
    const std::int64_t won = Progress::HighestWon(call);
    for (const Piece& piece : pieces)
        if (piece.level && *piece.level <= won) collection.Give(piece.id);
    std::map<std::string, std::int64_t> owned;
    for (const Collection::Item& item : collection.All()) owned[item.id] = item.since;
    return owned;
}

void CheckType(const std::string& type) {
    if (type != "pawn" && type != "frame") throw BadInput("there are pawns and frames");
}

}  // namespace

void CollectiblesFeature(Registration& server) {
    server.Tables(R"(
        CREATE TABLE IF NOT EXISTS collected (
            user TEXT NOT NULL, item TEXT NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (user, item)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS worn (
            user TEXT NOT NULL, type TEXT NOT NULL, item TEXT NOT NULL, PRIMARY KEY (user, type)) WITHOUT ROWID;
    )");
    const std::vector<Piece> pieces = ReadPieces(server);

    server.Get("/backend/collectibles/users/:user", Access::Owner, [pieces](Call& call) {
        const std::map<std::string, std::int64_t> owned = Owned(call, pieces);
        JsonValue pawns = JsonValue::Array(), frames = JsonValue::Array();
        for (const Piece& piece : pieces) {
            const auto since = owned.find(piece.id);
            (piece.type == "pawn" ? pawns : frames)
                .Append(JsonValue::Object({{"ID", piece.id},
                                           {"Type", piece.type},
                                           {"UtcUnlockDate", since == owned.end() ? 0 : since->second},
                                           {"UnlockLevel", piece.level.value_or(0)}}));
        }
        JsonValue wheels = JsonValue::Array();  // only those that the player has
        for (const auto& [id, since] : owned)
            if (id.starts_with("roulette-"))
                wheels.Append(JsonValue::Object({{"ID", id}, {"Type", "roulette"}, {"UtcUnlockDate", since}, {"UnlockLevel", 0}}));
        return Reply::Json(JsonValue::Object({{"pawn", pawns}, {"frame", frames}, {"roulette", wheels}}));
    });
    server.Get("/backend/collectibles/equipped/users/:user/type/:type", Access::Owner, [](Call& call) {
        CheckType(call.Path("type"));
        return Reply::Json(JsonValue::Object({{"collectible", Collection(call).Worn(call.user, call.Path("type"))}}));
    });
    // For clients that have their pawns from a list of their own; the one from the start isn't on it.
    server.Get("/backend/users/:user/pawns/configuration", Access::Owner, [pieces](Call&) {
        JsonValue pawns = JsonValue::Array();
        for (const Piece& piece : pieces)
            if (piece.type == "pawn" && piece.level != 0) pawns.Append(JsonValue::Object({{"pawn", piece.id}}));
        return Reply::Json(JsonValue::Object({{"pawns", pawns}}));
    });
    server.Put("/backend/collectibles/equip/users/:user/collectible/:item/type/:type", Access::Owner, [pieces](Call& call) {
        const std::string &item = call.Path("item"), &type = call.Path("type");
        CheckType(type);
        const auto piece = std::find_if(pieces.begin(), pieces.end(), [&](const Piece& one) { return one.id == item; });
        if (piece == pieces.end()) throw Refusal(404, "there is no such piece");
        if (piece->type != type) throw BadInput("this piece is of the other kind");
        if (!Owned(call, pieces).contains(item)) throw Refusal(409, "the player hasn't won this piece");
        Collection(call).Wear(item, type);
        return Reply();
    });
}

}  // namespace Vandrel::Server
