#include "features/collectibles/collection.h"

namespace Vandrel::Server {

void Collection::Give(const std::string& item) {
    _call.database.Run("INSERT OR IGNORE INTO collected (user, item, time) VALUES (?, ?, ?)", _call.user, item, _call.now);
}

std::vector<Collection::Item> Collection::All() const {
    std::vector<Item> items;
    for (const DatabaseRow& row : _call.database.Rows("SELECT item, time FROM collected WHERE user = ? ORDER BY time, item", _call.user))
        items.push_back({row.Text(0), row.Integer(1)});
    return items;
}

std::vector<std::string> Collection::Wheels() const {
    constexpr std::string_view wheel = "roulette-";
    std::vector<std::string> names;
    for (const Item& item : All())
        if (item.id.starts_with(wheel)) names.push_back(item.id.substr(wheel.size()));
    return names;
}

std::string Collection::Worn(const std::string& user, const std::string& type) const {
    const auto row = _call.database.Row("SELECT item FROM worn WHERE user = ? AND type = ?", user, type);
    return row ? row->Text(0) : type == "pawn" ? "pawn_pemrick_default" : "frame_default";
}

void Collection::Wear(const std::string& item, const std::string& type) {
    _call.database.Run("INSERT OR REPLACE INTO worn (user, type, item) VALUES (?, ?, ?)", _call.user, type, item);
}

}  // namespace Vandrel::Server
