/*
 * Answers for the album of collectibles while nothing provides one: questions get an empty or
 * locked result, opening it does nothing, and putting an item on fails.
 */
#include "wiring.h"

#include "collectibles/items.h"
#include "foundation/wiring.h"

namespace Vandrel {
namespace {

// The album is empty and nothing can be put on.
using namespace Collectibles;

struct NoItems final : ICollectibleService {
    Observable<std::string> GetEquippedItem(const std::string&, const std::string&) override { return Observable<std::string>::Return(""); }
    Observable<std::map<std::string, ItemCollection>> GetAvailableItems(const std::string&) override {
        // One empty map and then the end, so that a screen that waits for the list gets its
        // answer.
        return Observable<std::map<std::string, ItemCollection>>::Return({});
    }
    Observable<Unit> EquipItem(const CollectibleItem& item, const std::string&) override {
        // The error travels in the stream, so it reaches the subscriber's error handler and isn't
        // thrown at the caller.
        return Observable<Unit>::Throw(std::logic_error("there is no album to take " + item.ID + " from"));
    }
    Observable<PreviewStatus> GetItemStatus(const CollectibleItem&, const std::string&) override {
        // Locked for any item, which agrees with EquipItem refusing them.
        return Observable<PreviewStatus>::Return(PreviewStatus::Locked);
    }
};
struct NoAlbum final : IOpenCollectibles {
    void Execute(const std::string&, const Maybe<std::string>&) override {}
};

const Neutral collectibles([] {
    Fallback<NoItems>(ServiceProvider::CollectibleService);
    Fallback<NoAlbum>(ActionsProvider::OpenCollectibles);
});

}  // namespace
}  // namespace Vandrel
