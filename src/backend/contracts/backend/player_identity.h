#pragma once

namespace Vandrel {

// What the access to the backends asks about the player. The accounts answer it.
class IPlayerIdentity {
public:
    virtual ~IPlayerIdentity() = default;
    virtual std::string UserId() const = 0;       // empty: nobody is logged in, or the player has no name yet
    virtual std::string AccessToken() const = 0;  // empty: none
    virtual bool AccountIsNew() const = 0;        // this login created it
};

}  // namespace Vandrel
