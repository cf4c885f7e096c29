#include "wiring.h"

#include "collectibles/items.h"
#include "collectibles/topics.h"
#include "foundation/wiring.h"

namespace Vandrel {
namespace {

// The album is empty and nothing can be put on; there are no topics to choose from.
using namespace Collectibles;

struct NoItems final : ICollectibleService {
    Observable<std::string> GetEquippedItem(const std::string&, const std::string&) override { return Observable<std::string>::Return(""); }
    Observable<std::map<std::string, ItemCollection>> GetAvailableItems(const std::string&) override {
        return Observable<std::map<std::string, ItemCollection>>::Return({});
    }
    Observable<Unit> EquipItem(const CollectibleItem& item, const std::string&) override {
        return Observable<Unit>::Throw(std::logic_error("there is no album to take " + item.ID + " from"));
    }
    Observable<PreviewStatus> GetItemStatus(const CollectibleItem&, const std::string&) override {
        return Observable<PreviewStatus>::Return(PreviewStatus::Locked);
    }
};
struct NoAlbum final : IOpenCollectibles {
    void Execute(const std::string&, const Maybe<std::string>&) override {}
};
struct EmptyPool final : ITopicPoolStrategy {
    std::vector<TopicDefinition> GetRandomTopics(int) override { return {}; }
    Maybe<TopicDefinition> GetFavoriteTopic() override { return Nothing; }
    void SetTopics(const std::vector<TopicDefinition>&) override {}
};
struct NoTopics final : ITopicsService {
    using Pool = std::shared_ptr<ITopicPoolStrategy>;
    Observable<Unit> Initialize() override { return Observable<Unit>::Return({}); }
    Observable<Pool> GetTopicPool() override { return Observable<Pool>::Return(std::make_shared<EmptyPool>()); }
};

const Neutral collectibles([] {
    Fallback<NoItems>(ServiceProvider::CollectibleService);
    Fallback<NoAlbum>(ActionsProvider::OpenCollectibles);
    Fallback<NoTopics>(ServiceProvider::GetTopicsService);
});

}  // namespace
}  // namespace Vandrel
