#pragma once

#include "economy/power_up.h"
#include "economy/wallet.h"

namespace Vandrel::Board {

// What moves during a game on the board, and why. The names of the sources are sent as text.
enum class ResourceType { coins = 0, bombPowerUp = 1, rightAnswerPowerUp = 2, lives = 3 };
enum class TransactionType { Spent = 0, Earn = 1 };
enum class SpentSource { Unknown = 0, SecondChance, HoleSecondChance, TrapShield, DoubleValue, Bomb, MagicAnswer, TopicSelection };
enum class ResourceTransactionEvent {
    Unknown = 0,
    PassOverTileWithCoin,
    CorrectAnswer,
    PurchaseBomb,
    PurchaseMagicAnswer,
    PurchaseDoubleDice,
    PurchaseTrapShield,
    PurchaseCoins,
    PurchaseLives,
    PayTopicSelection,
    PayAnotherChance,
    UseTrapShield,
    PayTrapShield,
    UseDoubleDice,
    PayDoubleDice,
    UseBomb,
    PayBomb,
    UseMagicAnswer,
    PayMagicAnswer,
    CollectBoardChestReward
};
const char* NameOf(SpentSource source);

// Throw std::invalid_argument for what has no counterpart; sources and events have Unknown.
class EconomyParser {
public:
    static SpentSource ToSpentSource(Economy::PowerUpId powerUp);
    static ResourceTransactionEvent UsePowerUpToTransactionEventSource(Economy::PowerUpId powerUp);
    static ResourceTransactionEvent PayPowerUpToTransactionEventSource(Economy::PowerUpId powerUp);
    static ResourceType ToResourceType(Economy::PowerUpId powerUp);
    static Economy::KvrResource ToKvrResourceType(Economy::PowerUpId powerUp);
    static Economy::KvrResource ToKvrResourceType(ResourceType resource);
};

struct Transaction {
    Board::TransactionType TransactionType = Board::TransactionType::Spent;
    Board::ResourceType ResourceType = Board::ResourceType::coins;
    Board::ResourceTransactionEvent ResourceTransactionEvent = Board::ResourceTransactionEvent::Unknown;
    int Amount = 0;
    bool operator==(const Transaction&) const = default;
};

// The transactions of the game at hand, in order.
class ITransactionTracker {
public:
    virtual ~ITransactionTracker() = default;
    virtual void Add(TransactionType type, ResourceType resource, ResourceTransactionEvent event, int amount) = 0;
    virtual const std::vector<Transaction>& Get() = 0;
};

}  // namespace Vandrel::Board
