// What chests hold. Asking for an event's reward credits nothing: the client shows the chest, then books what was in it.
// Publishing the event credits the reward here.
#include "features/levels/levels.h"

#include <charconv>

namespace Vandrel::Server {

namespace {

constexpr const char *SmallestChest = "CHEST_S", *BonusChest = "BONUS_LEVEL_CHEST";

class Rewards {
public:
    explicit Rewards(const Registration& server) : _rewards(server.ReadAsset("Server/rewards.json")), _levels(server) {
        for (const JsonMember& reward : _rewards.Members()) {
            if (ThingsIn(reward.value).size() > 3) throw reward.value.Wrong(reward.key + " holds more than three things");
        }
        for (const char* always : {SmallestChest, BonusChest}) _rewards.At(always);
        for (std::int64_t level = 1; level <= _levels.Last(); ++level) {
            const std::string& chest = _levels.Find(level)->chest;
            if (!chest.empty() && chest != "BONUS_LEVEL" && !_rewards.Has(chest)) {
                throw _rewards.Wrong("there is no " + chest + ", which level " + std::to_string(level) + " pays");
            }
        }
    }

    std::string NameFor(Call& call, const std::string& event) const {
        if (event == "BONUS_LEVEL") return BonusChest;
        if (event != "QUESTION_REWARD") throw Refusal(404, "nothing is paid for this event");
        if (const std::string text = call.Query("level"); !text.empty()) {
            std::int64_t level = 0;  // also of what is no number
            std::from_chars(text.data(), text.data() + text.size(), level);
            return ChestOf(level).value_or(SmallestChest);
        }
        // Older clients don't name the level: it is the one that was just won, or the next if that report is still on the way.
        const std::int64_t won = Progress::LastReported(call);
        return ChestOf(won).value_or(ChestOf(won + 1).value_or(SmallestChest));
    }

    std::optional<std::string> ChestOf(std::int64_t level) const {
        const LevelRow* row = _levels.Find(level);
        return row && _rewards.Has(row->chest) ? std::optional(row->chest) : std::nullopt;
    }

    Reply Describe(const std::string& name) const {
        JsonValue resources = JsonValue::Array();
        for (const JsonMember& item : _rewards.At(name).Members()) {
            resources.Append(JsonValue::Object({{"resourceId", item.key}, {"quantity", item.value}}));
        }
        return Reply::Json(JsonValue::Object({{"reward", JsonValue::Object({{"name", name}, {"resources", resources}})}}));
    }

    void Credit(Call& call, const std::string& name) const { call.Balances().Apply(ThingsIn(_rewards.At(name))); }

private:
    JsonValue _rewards;
    LevelTable _levels;
};

}  // namespace

void RewardsFeature(Registration& server) {
    auto rewards = std::make_shared<Rewards>(server);
    server.Get("/platform/games/:game/event-reward/:event", Access::Player,
               [rewards](Call& call) { return rewards->Describe(rewards->NameFor(call, call.Path("event"))); });
    server.Post("/platform/games/:game/users/:user/event-rewards/publish", Access::Owner, [rewards](Call& call) {
        const std::string name = rewards->NameFor(call, call.Body().String("event"));
        rewards->Credit(call, name);
        return rewards->Describe(name);
    });
}

}  // namespace Vandrel::Server
