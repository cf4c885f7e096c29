#include "core/gateway.h"

#include "backend/platform_services.h"
#include "backend/web_client.h"
#include "users/user_account.h"

namespace Vandrel::LuckySpin {
namespace {

Prize PrizeIn(const JsonObject& from) { return {from.GetString("type"), from.GetInt("amount")}; }

std::vector<WheelSlot> SlotsIn(const HttpWebResponse& response) {
    std::vector<WheelSlot> slots;
    for (const JsonObject& one : response.BodyAsJsonObject().GetJsonArray("rewards").Objects()) slots.push_back({one.GetInt("slotId"), PrizeIn(one)});
    return slots;
}

RewardObtained RewardIn(const HttpWebResponse& response) {
    const JsonObject from = response.BodyAsJsonObject();
    RewardObtained obtained{from.GetInt("slotId"), {}};
    for (const JsonObject& one : from.GetJsonArray("rewards").Objects()) obtained.Rewards.push_back(PrizeIn(one));
    return obtained;
}

}  // namespace

std::shared_ptr<HttpWebRequest> LuckySpinGateway::Get(const std::string& what) const {
    return _platform->WebClient()
        ->Get(_platform->ApiUrl() + "/games/:gameId/users/:userId/lucky-spin/v1/" + what)
        ->ReplacePathParam("gameId", _platform->GameId())
        ->ReplacePathParam("userId", _account->GetUserId().Value);
}

Observable<std::vector<WheelSlot>> LuckySpinGateway::RetrieveConfiguration() const {
    return Get("roulette-config")->Send().SelectMany(ParseWith(SlotsIn));
}

Observable<RewardObtained> LuckySpinGateway::ObtainReward(const std::string& id) const {
    return Get("reward")->PutHeaders("Jxv-Request-Id", id)->Send().SelectMany(ParseWith(RewardIn));
}

}  // namespace Vandrel::LuckySpin
