#pragma once

#include "backend/player_prefs.h"
#include "items/collectible_widget.h"

namespace Vandrel::Collectibles {

// The pawn that the player wears, kept on the device: a board begins with it at once.
class PawnSkinService final : public IPawnSkinGateway {
public:
    explicit PawnSkinService(std::shared_ptr<IPlayerPrefs> prefs) : _prefs(std::move(prefs)) {}
    std::string GetPawnSkinIdForCurrentUser() override {
        const std::string id = _prefs->GetString(Key, "");
        return id.empty() ? DefaultPawn : id;
    }
    void Save(const std::string& id) { _prefs->Set(Key, id); }

private:
    static constexpr const char* Key = "selected_pawn_skin";
    std::shared_ptr<IPlayerPrefs> _prefs;
};

}  // namespace Vandrel::Collectibles
