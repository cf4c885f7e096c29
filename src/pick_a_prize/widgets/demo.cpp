#include "widgets/demo.h"

#include "backend/bearer_proxy.h"
#include "backend/platform_services.h"
#include "core/events.h"
#include "engine/log.h"
#include "engine/object.h"

namespace Vandrel::PickAPrize {

void DemoConfiguration::InitUser(std::string userId, std::string accessToken) {
    _userId = std::move(userId);
    _accessToken = std::move(accessToken);
}

std::shared_ptr<PlatformServices> DemoConfiguration::MakePlatformServices() const {
    return std::make_shared<PlatformServices>(
        _url, _gameId, std::make_shared<ReactiveWebClient>(WebClientHooks{{std::make_shared<BearerProxy>(_accessToken)}, nullptr, nullptr, nullptr}));
}

void DemoUnityHomeScreen::OnCreated() {
    _pickAPrizeButton->Clicked().Subscribe(*this, [this] { _pickAPrizeScreen->SetActive(true); });
    Merge(Receive<Exit>().AsUnit(), Receive<PickAPrizeRewardPopUpClosed>().AsUnit(), Receive<GameFailed>().AsUnit()).Subscribe(*this, [this] {
        _pickAPrizeScreen->SetActive(false);
    });
    Receive<GameFailed>().Subscribe(*this, [](const GameFailed& failed) { LogStreamError("pick a prize", failed.Error); });
    Receive<StageReached>().Subscribe(*this, [](const StageReached& stage) {
        const JsonValue told = JsonValue::Object({{"StageType", stage.StageType}, {"StageNumber", stage.StageNumber}});
        Log(Severity::Info, "StageReached: " + told.ToText());
    });
}

}  // namespace Vandrel::PickAPrize
