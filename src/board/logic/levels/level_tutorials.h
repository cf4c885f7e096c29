#pragma once

#include "backend/player_prefs.h"
#include "board/level_tutorials.h"

namespace Vandrel::Board {

class LocalStorageTutorials final : public ILevelTutorials {
public:
    explicit LocalStorageTutorials(std::shared_ptr<ILocalStorage> storage) : _storage(std::move(storage)) {}
    bool Get(LevelType levelType) override { return _storage->Get(GetKeyFor(levelType), false); }
    Observable<Unit> MarkAsSeen(LevelType levelType) override {
        return Observable<Unit>::Start([storage = _storage, levelType] { storage->Set(GetKeyFor(levelType), true); });
    }
    static std::string GetKeyFor(LevelType levelType) { return std::string("player_has_seen_level_tutorial_") + NameOf(levelType); }

private:
    std::shared_ptr<ILocalStorage> _storage;
};

}  // namespace Vandrel::Board
