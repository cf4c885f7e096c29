#pragma once

#include "trivia/question_service.h"
#include "users/profiles.h"

namespace Vandrel::Users {

// Remembers the pictures of the players seen last.
class ProfilePictureService final : public IProfilePictureService {
public:
    explicit ProfilePictureService(std::shared_ptr<Trivia::IImageService> images) : _images(std::move(images)) {}
    Observable<Sprite> Get(const std::string& avatarUrl, const std::string& userId) override;

private:
    using Seen = std::vector<std::pair<std::string, Sprite>>;  // by user id, oldest first
    std::shared_ptr<Trivia::IImageService> _images;
    std::shared_ptr<Seen> _seen = std::make_shared<Seen>();
};

// One of the game's own pictures, always the same for the same player.
Sprite PictureFor(const std::string& userId);

}  // namespace Vandrel::Users
