#include "core/gateway.h"

#include "backend/platform_services.h"
#include "backend/web_client.h"
#include "economy/wallet.h"
#include "foundation/json_record.h"
#include "users/user_account.h"

namespace Vandrel::LuckySpin {
namespace {

struct PrizeResponse {
    int slotId = 0, amount = 0;
    std::string type;
    void Fields(JsonFields& f) { f("slotId", slotId)("amount", amount)("type", type); }
    LuckySpin::Prize AsPrize() const {
        const Maybe<Economy::KvrResource> known = Economy::ParseKvrResource(type);
        return {known ? Economy::NameOf(*known) : type, amount};
    }
};
struct RewardsResponse {
    int slotId = 0;
    Maybe<std::vector<PrizeResponse>> rewards;  // an answer without any is none
    void Fields(JsonFields& f) { f("slotId", slotId)("rewards", rewards); }
};

std::vector<WheelSlot> SlotsIn(const HttpWebResponse& response) {
    const auto answer = FromJson<RewardsResponse>(response.Body);
    std::vector<WheelSlot> slots;
    for (const PrizeResponse& one : answer.rewards.Value()) slots.push_back({one.slotId, one.AsPrize()});
    return slots;
}

RewardObtained RewardIn(const HttpWebResponse& response) {
    const auto answer = FromJson<RewardsResponse>(response.Body);
    RewardObtained obtained{answer.slotId, {}};
    for (const PrizeResponse& one : answer.rewards.Value()) obtained.Rewards.push_back(one.AsPrize());
    return obtained;
}

}  // namespace

void Prize::Fields(JsonFields& f) { f("type", Type)("amount", Amount); }
void RewardObtained::Fields(JsonFields& f) { f("slotId", SlotId)("rewards", Rewards); }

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
    return Get("reward")->PutHeaders("Jxv-Request-Id", id)->Once()->Send().SelectMany(ParseWith(RewardIn));
}

}  // namespace Vandrel::LuckySpin
