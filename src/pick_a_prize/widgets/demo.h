#pragma once

#include "engine/button.h"

namespace Vandrel {
class PlatformServices;
}

namespace Vandrel::PickAPrize {

class PickAPrizeGateway;

// Which server the demo plays at, and as whom; without an address at the game's own.
class DemoConfiguration final : public Component {
public:
    void InitUser(std::string userId, std::string accessToken);
    bool HasServer() const { return !_url.empty(); }
    const std::string& UserId() const { return _userId; }
    std::shared_ptr<PlatformServices> MakePlatformServices() const;
    std::shared_ptr<PickAPrizeGateway> Gateway;  // to that server, for the whole stall

private:
    std::string _url = Field("url", &_url, "");  // up to "/games"
    std::string _gameId = Field("gameId", &_gameId, "KVR");
    std::string _userId = Field("userId", &_userId, "");
    std::string _accessToken = Field("accessToken", &_accessToken, "");
};

// The stall without anybody who keeps it: a button opens it, and what it reports stands in the log.
class DemoUnityHomeScreen final : public Component {
public:
    void OnCreated() override;

private:
    Ref<Button> _pickAPrizeButton = Field("button", &_pickAPrizeButton);
    Ref<SceneObject> _pickAPrizeScreen = Field("screen", &_pickAPrizeScreen);
};

}  // namespace Vandrel::PickAPrize
