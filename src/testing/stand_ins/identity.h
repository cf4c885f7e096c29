#pragma once

#include "backend/player_identity.h"

namespace Vandrel {

// Whoever a test says is playing.
struct Somebody final : IPlayerIdentity {
    explicit Somebody(std::string id = "", std::string token = "") : id(std::move(id)), token(std::move(token)) {}
    std::string id, token;
    bool isNew = false;
    std::string UserId() const override { return id; }
    std::string AccessToken() const override { return token; }
    bool AccountIsNew() const override { return isNew; }
};

}  // namespace Vandrel
