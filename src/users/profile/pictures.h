#pragma once

#include "trivia/question_service.h"
#include "users/profiles.h"

namespace Vandrel {
class IPlayerIdentity;
}

namespace Vandrel::Users {

// Players keep the picture with which they were first seen, as long as it can be had.
class ProfilePictureService final : public IProfilePictureService {
public:
    ProfilePictureService(std::shared_ptr<Trivia::IImageService> images, std::shared_ptr<IPlayerIdentity> player)
        : _images(std::move(images)), _player(std::move(player)) {}
    Observable<Sprite> Get(const std::string& avatarUrl, const std::string& userId, const Sprite& otherwise = {}) override;

private:
    // Addresses, not pictures: those that nothing shows any more make room for others.
    struct Seen {
        std::vector<std::pair<std::string, std::string>> players;  // by user id, the last one seen at the end
        void Remember(const std::string& userId, const std::string& address);
    };
    std::shared_ptr<Trivia::IImageService> _images;
    std::shared_ptr<IPlayerIdentity> _player;
    std::shared_ptr<Seen> _seen = std::make_shared<Seen>();
};

// One of the game's six animals, always the same for the same player. Whoever plays here is the cat.
Sprite PictureFor(const std::string& userId);

}  // namespace Vandrel::Users
