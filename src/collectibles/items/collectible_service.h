#pragma once

#include "collectibles/items.h"
#include "streams/subject.h"

namespace Vandrel {
class IWebClient;
}

namespace Vandrel::Collectibles {

// The server failed; the message is what it said.
class CollectiblesException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

class CollectiblesAdapter {
public:
    explicit CollectiblesAdapter(std::shared_ptr<IWebClient> webClient) : _webClient(std::move(webClient)) {}
    Observable<std::string> GetEquippedItem(const std::string& type, const std::string& userId) const;
    Observable<std::map<std::string, ItemCollection>> GetAvailableItems(const std::string& userId) const;
    Observable<Unit> EquipItem(const CollectibleItem& item, const std::string& userId) const;

private:
    std::shared_ptr<IWebClient> _webClient;
};

// Knows what the player wears, from the first answer on.
class CollectibleService final : public ICollectibleService {
public:
    using Items = std::map<std::string, ItemCollection>;
    struct Worn {
        std::string Type, ID;
    };

    CollectibleService(CollectiblesAdapter gateway, std::function<std::string()> currentUser)
        : _gateway(std::move(gateway)), _currentUser(std::move(currentUser)) {}

    Observable<std::string> GetEquippedItem(const std::string& type, const std::string& userId) override;
    Observable<Items> GetAvailableItems(const std::string& userId) override;
    Observable<Unit> EquipItem(const CollectibleItem& item, const std::string& userId) override;
    Observable<PreviewStatus> GetItemStatus(const CollectibleItem& item, const std::string& userId) override;

    Observable<Worn> OnWorn() const { return _worn; }                         // each time it is known or changes, also back again
    Observable<CollectibleItem> OnItemEquipped() const { return _equipped; }  // the server has it
    Observable<Items> OnItemsFetched() const { return _fetched; }             // the player's
    void Forget();                                                            // another player comes

private:
    void Wear(const std::string& type, const std::string& id);

    CollectiblesAdapter _gateway;
    std::function<std::string()> _currentUser;
    std::map<std::string, std::string> _wornByType, _savedByType;  // on the screen; at the server, as far as it's known
    Observable<Unit> _lastEnded = Observable<Unit>::Empty();       // what was put on last has got there, or was refused
    Subject<Worn> _worn;
    Subject<CollectibleItem> _equipped;
    Subject<Items> _fetched;
    Lifetime _life;
};

}  // namespace Vandrel::Collectibles
