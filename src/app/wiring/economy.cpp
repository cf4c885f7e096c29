#include <cstdio>

#include "backend/accessors.h"
#include "backend/platform_services.h"
#include "backend/web_client.h"
#include "board/player.h"
#include "commands.h"
#include "economy/amount_text.h"
#include "economy/lives.h"
#include "economy/register.h"
#include "economy/rewards.h"
#include "economy/user_resources.h"
#include "engine/tour.h"
#include "users/user_account.h"
#include "wiring.h"

namespace Vandrel::Economy {
namespace {

using Words = std::vector<std::string>;

std::string gateSays;
bool chestDismissed = false;

// earn coins 50, spend lives 5: by the road that the game's own changes take
Tour::Command Changing(ResourceEventOperation operation) {
    return [operation](const Words& words) {
        ServiceProvider::UserResources()->ModifyResource({{{words.at(1), std::stoll(words.at(2)), Nothing}}, operation, "tour", "tour"});
        return true;
    };
}

// chest CHEST_L coins 90 lives 1: the popup of a reward; `dismissed` waits until it was claimed
bool ShowChest(const Words& words) {
    Reward reward{words.at(1), {}};
    for (std::size_t i = 2; i + 1 < words.size(); i += 2) reward.resources.push_back({words[i], std::stoi(words[i + 1])});
    chestDismissed = false;
    const auto popup = Shell::NavigationService::GetOrCreateInstance<LevelCompletedRewardView>();
    popup->WithReward(reward)
        .WithSource("match_won")
        .WithReferral("gameplay")
        .WithMultiplyReward(true)
        .WithModifyingResources(true)
        .WithDismissCallback([](bool) { chestDismissed = true; });
    Shell::Navigate(popup, {.type = Shell::NavigationType::OVERLAY});
    return true;
}

// gate: asks whether a level may start; `gate yes` waits for that answer
bool AskGate(const Words& words) {
    if (words.size() > 1) return gateSays == words[1];
    gateSays.clear();
    ServiceProvider::TryToPurchaseLives()->Execute(1, 1).Subscribe(ForTheProcess, [](bool mayPlay) { gateSays = mayPlay ? "yes" : "no"; });
    return true;
}

using Amounts = std::map<std::string, std::int64_t>;

// As the server has them, past everything that the game remembers.
Observable<Amounts> Ledger() {
    const auto platform = ServiceProvider::PlatformServices();
    return platform->WebClient()
        ->Get(platform->ApiUrl() + "/games/:gameId/users/:userId/resources")
        ->ReplacePathParam("gameId", platform->GameId())
        ->ReplacePathParam("userId", ServiceProvider::PlatformUserAccountServiceAdapter()->GetUserId().Value)
        ->Send()
        .Select([](const HttpWebResponse& response) {
            Amounts amounts;
            for (const JsonObject& one : response.BodyAsJsonObject().GetJsonArray("user_resources").Objects())
                amounts[one.GetString("name")] = one.GetLong("amount");
            return amounts;
        });
}

Observable<Amounts> Believed() {
    return ServiceProvider::UserResources()->GetUserResources().Select([](const std::vector<QlvUserResource>& all) {
        Amounts amounts;
        for (const QlvUserResource& one : all) amounts[one.Name] = one.Amount;
        return amounts;
    });
}

// ledger coins 200 lives 1: waits until the server has these amounts; `ledger`: those that the game believes in
bool LedgerHas(const Words& words) {
    static bool asking = false;
    static Amounts believed, there;
    for (std::size_t i = 1; i + 1 < words.size(); i += 2) believed[words[i]] = std::stoll(words[i + 1]);
    const bool agree =
        !there.empty() && std::all_of(believed.begin(), believed.end(), [](const auto& one) { return there[one.first] == one.second; });
    if (agree) {
        believed.clear();
        there.clear();
        return true;
    }
    if (std::exchange(asking, true)) return false;
    const bool told = words.size() > 1;
    (told ? Observable<Amounts>::Return(believed) : Believed())
        .SelectMany([](const Amounts& amounts) {
            believed = amounts;
            return Ledger();
        })
        .Finally([] { asking = false; })
        .Subscribe(ForTheProcess, [](const Amounts& now) { there = now; });
    return false;
}

// twice "Buy": two taps in one frame
bool TapTwice(const Words& words) { return Tour::Tap(words.at(1)) && (Tour::Tap(words.at(1)), true); }

// books: at home, the counter must show what the server's books say; on the first level there is none yet. Prints all that the player
// owns, for whoever compares it over time.
bool CompareBooks(const Words&) {
    static Maybe<Amounts> owned;
    static Subscription asking;
    const int won = ServiceProvider::PlayerGateway()->Get().HighestLevelCompleted;
    if (owned && (won < 1 || Tour::Sees(AmountText((*owned)["coins"])))) {
        const auto has = [](const char* what) { return static_cast<long long>((*owned)[what]); };
        std::printf("books: %d levels won, %lld coins, %lld lives, %lld bombs, %lld magic answers\n", won, has("coins"), has("lives"),
                    has("bombPowerUp"), has("rightAnswerPowerUp"));
        std::fflush(stdout);
        owned = Nothing;
        return true;
    }
    if (asking.Active()) return false;
    // What is still on its way to the server is settled first: on a busy machine the question may overtake it.
    asking = Believed().SelectMany([](const Amounts&) { return Ledger(); }).OrLog().Subscribe(ForTheProcess, [](const Amounts& now) { owned = now; });
    return false;
}

const Wiring economy("economy", [] {
    RegisterEconomy();
    Tour::AddCommand("earn", Changing(ResourceEventOperation::Increment));
    Tour::AddCommand("spend", Changing(ResourceEventOperation::Decrement));
    Tour::AddCommand("chest", ShowChest);
    Tour::AddCommand("dismissed", [](const Words&) { return chestDismissed; });
    Tour::AddCommand("gate", AskGate);
    Tour::AddCommand("ledger", LedgerHas);
    Tour::AddCommand("twice", TapTwice);
    Tour::AddCommand("books", CompareBooks);
    // An idol that was found introduces itself.
    AddWayOn([] { return Tour::Tap("IdolAcquirePopup/Next") || Tour::Tap("IdolTutorialPopup/Go"); });
});

}  // namespace
}  // namespace Vandrel::Economy
