#pragma once

#include "engine/object.h"
#include "users/profiles.h"

namespace Vandrel::Users {

// As players read it: the name that somebody without an account was given comes in their own language.
std::string ShownName(const std::string& name);

// Shows a player's picture, name and frame; `use UI/PlayerAvatar` has one.
class IAvatarWidget {
public:
    virtual ~IAvatarWidget() = default;
    virtual void Load(const std::string& userId) = 0;
    virtual void ShowUserEquippedFrame(bool show) = 0;  // for the next Load
};

// The frames that players wear. An unknown id, or none, gives the plain one.
class IAvatarFrames {
public:
    virtual ~IAvatarFrames() = default;
    virtual Observable<Ref<SceneObject>> Get(const std::string& frameId, const std::string& userId) = 0;  // or nothing
};

}  // namespace Vandrel::Users

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Users::IAvatarFrames> AvatarFrames{"ServiceProvider.AvatarFrames"};
}
