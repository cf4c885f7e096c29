#include "items/listener.h"

#include "analytics/event_tagger.h"
#include "backend/player_prefs.h"
#include "items/events.h"
#include "items/pawn_skins.h"
#include "shell/messages.h"

namespace Vandrel::Collectibles {

CollectiblesEventListener::CollectiblesEventListener(Parts parts) : _parts(std::move(parts)) {
    _parts.items->OnWorn().Subscribe(_life, [this](const CollectibleService::Worn& worn) {
        if (worn.Type == CollectibleTypes::Pawn) PawnSkinService(_parts.prefs).Save(worn.ID);
    });
    _parts.items->OnItemEquipped().Subscribe(_life, [this](const CollectibleItem& item) { Equipped(item); });
    _parts.items->OnItemsFetched().Subscribe(_life, [this](const CollectibleService::Items& items) {
        _parts.news->Take(items);
        for (const auto& [type, collection] : items) _parts.tagger->SetUserProperty("unlocked_" + type + "_count", collection.UnlockedCount);
    });
}

void CollectiblesEventListener::Equipped(const CollectibleItem& item) {
    if (item.Type == CollectibleTypes::Frame) {
        _parts.profiles->Clear(_parts.currentUser());
        MessageBroker::Default().Publish(Shell::AccountChanged());  // who shows the player does so anew
    }
    _parts.tagger->SetUserProperty("equipped_" + item.Type, item.ID);
    _parts.notifyEvent->Execute(CollectiblesEvents::CollectibleEquipped(item.Type, item.ID));
}

}  // namespace Vandrel::Collectibles
