#include "spare/transactions.h"

#include "board/tracker.h"

namespace Vandrel::Board {

void TrackEconomy::Execute() {
    static constexpr std::pair<const char*, std::vector<ResourceType> (*)()> kinds[] = {
        {"coins", [] { return std::vector{ResourceType::coins}; }},
        {"lives", [] { return std::vector{ResourceType::lives}; }},
        {"powerup", [] {
             return std::vector{ResourceType::bombPowerUp, ResourceType::rightAnswerPowerUp};
         }}};
    for (const TransactionType type : {TransactionType::Earn, TransactionType::Spent})
        for (const auto& [name, resources] : kinds) {
            const bool earned = type == TransactionType::Earn;
            if (!earned && std::string_view(name) == "lives") continue;
            GameEventProvider::Amounts amounts;
            const auto counted = resources();
            for (const Transaction& t : _transactions->Get())
                if (t.TransactionType == type && std::find(counted.begin(), counted.end(), t.ResourceType) != counted.end())
                    amounts[t.ResourceTransactionEvent] += t.Amount;
            if (amounts.empty()) continue;
            _notifyEvent->Execute(earned ? GameEventProvider::EconomyEarn(amounts, name, *_tracker)
                                         : GameEventProvider::EconomySpent(amounts, name, *_tracker));
        }
}

}  // namespace Vandrel::Board
