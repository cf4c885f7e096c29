// The lucky spin: the server says what is on the wheel and where it stops. Its game pays for a spin, and books the prize once
// the wheel has stopped; it names each spin by a request id, so that one whose answer got lost is drawn once.
#include "features/lucky_spin/wheel.h"

namespace Vandrel::Server {

namespace {

JsonValue Told(const PrizeWheel::Slot& slot) { return JsonValue::Object({{"amount", slot.amount}, {"type", NameOf(slot.resource)}}); }

}  // namespace

void LuckySpinFeature(Registration& server) {
    const auto wheel = std::make_shared<PrizeWheel>(server.ReadAsset("Server/lucky_spin.json"));
    server.Get("/platform/games/:game/users/:user/lucky-spin/v1/roulette-config", Access::Owner, [wheel](Call&) {
        JsonValue rewards = JsonValue::Array();
        for (const PrizeWheel::Slot& slot : wheel->Slots()) {
            JsonValue reward = Told(slot);
            reward.Set("slotId", std::int64_t(rewards.Size() + 1));
            rewards.Append(reward);
        }
        return Reply::Json(JsonValue::Object({{"rewards", rewards}}));
    });
    server.Get("/platform/games/:game/users/:user/lucky-spin/v1/reward", Access::Owner, [wheel](Call& call) {
        std::mt19937 chance = call.Chance();
        const std::string luck = call.Luck();
        const std::size_t slot = luck.empty() ? wheel->Draw(chance) : wheel->Find(luck);
        JsonValue rewards = JsonValue::Array();
        rewards.Append(Told(wheel->Slots()[slot]));
        return Reply::Json(JsonValue::Object({{"slotId", std::int64_t(slot + 1)}, {"rewards", rewards}}));
    });
}

}  // namespace Vandrel::Server
