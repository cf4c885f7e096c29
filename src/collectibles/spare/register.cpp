#include "register_parts.h"

#include "backend/accessors.h"
#include "backend/platform_services.h"
#include "backend/player_identity.h"
#include "engine/resources.h"
#include "engine/scene.h"
#include "spare/friends_demos.h"
#include "users/profiles.h"

namespace Vandrel::Friends {
namespace {

std::string CurrentUser() { return ServiceProvider::PlayerIdentity()->UserId(); }

// Made-up friends have pictures of the game's own.
struct DemoPictures final : Users::IProfilePictureService {
    Observable<Sprite> Get(const std::string& address, const std::string& userId, const Sprite& otherwise) override {
        return Resources::HasSprite(address) ? Observable<Sprite>::Return({address})
                                             : ServiceProvider::ProfilePictureService()->Get(address, userId, otherwise);
    }
};

using GetService = std::function<std::shared_ptr<FriendsService>()>;

FriendsCollectionWidget::Parts FriendsOrMadeUpOnes(const GetService& service) {
    const auto get = [service](const std::string& userId, const std::vector<FriendsProvider>& providers) {
        return service()->GetFriends(userId, providers).Select([](const std::vector<Friend>& known) {
            return known.empty() ? InMemoryGetFriends() : known;
        });
    };
    return {get, std::make_shared<DemoPictures>()};
}
InviteFriendButtonWidget::Invite Invitations(const GetService& service) {
    return [service](const std::string& userId, const std::string& message) { return service()->CreateFriendInvitation(userId, message); };
}

GetService ServiceOf(const DemoConfiguration& config) {
    if (config.accessToken.empty() && config.InvitationLink().empty()) return Service;
    const auto game = ServiceProvider::PlatformServices();
    const auto platform = config.accessToken.empty() ? game : DemoUtilities::InitializePlatformServicesWith(*game, config.accessToken);
    return [service = ServiceAt(platform, config.InvitationLink())] { return service; };
}

template <class Demo>
void AddDemo(const char* name) {
    Classes::Component<Demo>(name);
    Classes::Presenter<Demo>([](const auto& demo) {
        demo->Use({CurrentUser, [](const DemoConfiguration& config) { return FriendsOrMadeUpOnes(ServiceOf(config)); },
                   [](const DemoConfiguration& config) { return Invitations(ServiceOf(config)); }});
    });
}

}  // namespace

void RegisterFriendsWidgets() {
    Classes::Component<FriendWidget>("FriendWidget");
    Classes::Component<FriendToggleSearchWidget>("FriendToggleSearchWidget");
    Classes::Component<FriendsCollectionWidget>("FriendsCollectionWidget", [](const auto& widget) { widget->Use(FriendsOrMadeUpOnes(Service)); });
    Classes::Component<InviteFriendButtonWidget>("InviteFriendButtonWidget", [](const auto& button) { button->Use(Invitations(Service)); });
    Classes::DataAsset<DemoConfiguration>("FriendsDemoConfiguration");
    AddDemo<DemoFriendsCollectionWidget>("DemoFriendsCollectionWidget");
    AddDemo<DemoFriendSearchWidget>("DemoFriendSearchWidget");
    AddDemo<DemoInviteFriendButtonWidget>("DemoInviteFriendButtonWidget");
}

}  // namespace Vandrel::Friends
