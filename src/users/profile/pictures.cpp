#include "profile/pictures.h"

#include "backend/player_identity.h"

namespace Vandrel::Users {
namespace {

constexpr std::size_t Remembered = 20;
constexpr std::array Pictures = {"art/fox", "art/frog", "art/raccoon", "art/rabbit", "art/panda", "art/bear"};

}  // namespace

Sprite PictureFor(const std::string& userId) {
    std::uint32_t hash = 2166136261u;  // the same in every run and on every machine
    for (const unsigned char c : userId) hash = (hash ^ c) * 16777619u;
    return {Pictures[hash % Pictures.size()]};
}

void ProfilePictureService::Seen::Remember(const std::string& userId, const std::string& address) {
    std::erase_if(players, [&](const auto& one) { return one.first == userId; });
    if (players.size() == Remembered) players.erase(players.begin());
    players.emplace_back(userId, address);
}

Observable<Sprite> ProfilePictureService::Get(const std::string& avatarUrl, const std::string& userId, const Sprite& otherwise) {
    const auto own = Observable<Sprite>::Return(otherwise ? otherwise : userId == _player->UserId() ? Sprite{"art/cat"} : PictureFor(userId));
    if (avatarUrl.empty()) return own;
    return Observable<Sprite>::Defer([=, images = _images, seen = _seen] {
        const auto load = [=](const std::string& address) {
            return images->LoadImage(address).Do([=] { seen->Remember(userId, address); }).Catch([] { return Observable<Sprite>::Empty(); });
        };
        for (const auto& [id, first] : seen->players)
            if (id == userId && first != avatarUrl) return load(first).SwitchIfEmpty(load(avatarUrl)).SwitchIfEmpty(own);
        return load(avatarUrl).SwitchIfEmpty(own);
    });
}

}  // namespace Vandrel::Users
