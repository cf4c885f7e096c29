#pragma once

#include "board/game_events.h"
#include "board/transactions.h"

namespace Vandrel::Board {

class TransactionTracker final : public ITransactionTracker {
public:
    void Add(TransactionType type, ResourceType resource, ResourceTransactionEvent event, int amount) override {
        _transactions.push_back({type, resource, event, amount});
    }
    const std::vector<Transaction>& Get() override { return _transactions; }

private:
    std::vector<Transaction> _transactions;
};

// Sums up the transactions of a game: up to three events for what was earned, two for what was spent.
class TrackEconomy {
public:
    TrackEconomy(std::shared_ptr<INotifyEvent> notifyEvent, std::shared_ptr<ITransactionTracker> transactions,
                 std::shared_ptr<IGameplayTracker> tracker)
        : _notifyEvent(std::move(notifyEvent)), _transactions(std::move(transactions)), _tracker(std::move(tracker)) {}
    void Execute();

private:
    std::shared_ptr<INotifyEvent> _notifyEvent;
    std::shared_ptr<ITransactionTracker> _transactions;
    std::shared_ptr<IGameplayTracker> _tracker;
};

}  // namespace Vandrel::Board
