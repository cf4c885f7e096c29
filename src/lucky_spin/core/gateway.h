#pragma once

#include "streams/observable.h"

namespace Vandrel {
class HttpWebRequest;
class JsonFields;
class PlatformServices;
}  // namespace Vandrel
namespace Vandrel::Users {
class IUserAccountService;
}

namespace Vandrel::LuckySpin {

struct Prize {
    std::string Type;  // as the player's resources are named
    int Amount = 0;
    bool operator==(const Prize&) const = default;
    void Fields(JsonFields& f);
};
struct WheelSlot {
    int Id = 0;
    LuckySpin::Prize Prize;
};
struct RewardObtained {
    int SlotId = 0;
    std::vector<Prize> Rewards;
    void Fields(JsonFields& f);
};

// The server's wheel: it says what is on it, and where it stops.
class LuckySpinGateway {
public:
    LuckySpinGateway(std::shared_ptr<PlatformServices> platform, std::shared_ptr<Users::IUserAccountService> account)
        : _platform(std::move(platform)), _account(std::move(account)) {}
    Observable<std::vector<WheelSlot>> RetrieveConfiguration() const;
    // The same id gets the same answer, however often it is asked for.
    Observable<RewardObtained> ObtainReward(const std::string& id) const;

private:
    std::shared_ptr<HttpWebRequest> Get(const std::string& what) const;

    std::shared_ptr<PlatformServices> _platform;
    std::shared_ptr<Users::IUserAccountService> _account;
};

}  // namespace Vandrel::LuckySpin
