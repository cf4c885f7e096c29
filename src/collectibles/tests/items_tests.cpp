#include "backend/accessors.h"
#include "backend/player_identity.h"
#include "backend/player_prefs.h"
#include "backend/settings.h"
#include "backend/web_client.h"
#include "collectibles/items.h"
#include "collectibles/pawn_skin.h"
#include "collectibles/register.h"
#include "foundation/event.h"
#include "foundation/json_object.h"
#include "items/album_news.h"
#include "items/listener.h"
#include "logged_in_player.h"
#include "spare/pawn_actions.h"
#include "stand_ins/tagger.h"
#include "trivia/question_service.h"
#include "users/profiles.h"

namespace Vandrel::Collectibles {
namespace {

struct NoImages final : Trivia::IImageService {
    Observable<Sprite> LoadImage(const std::string& url) override { return Observable<Sprite>::Throw(Trivia::ImageDownloadException(url)); }
};

struct Collecting : LoggedInPlayer {
    std::shared_ptr<CollectibleService> items;
    std::shared_ptr<AlbumNews> news;
    std::unique_ptr<CollectiblesEventListener> listener;

    Collecting() : LoggedInPlayer(RegisterCollectibles) {
        ServiceProvider::ImageService.Provide([] { return std::make_shared<NoImages>(); });
        Begin();
    }
    void Begin() {
        items = std::dynamic_pointer_cast<CollectibleService>(ServiceProvider::CollectibleService());
        news = std::make_shared<AlbumNews>(ServiceProvider::UserPlayerPrefs());
        listener = std::make_unique<CollectiblesEventListener>(
            CollectiblesEventListener::Parts{items, news, ServiceProvider::ProfileService(), ServiceProvider::UserPlayerPrefs(),
                                             std::make_shared<Analytics::DeafTagger>(), EventsProvider::NotifyEvent(), Me});
    }
    static std::string Me() { return ServiceProvider::PlayerIdentity()->UserId(); }

    void Win(int level) {
        Get(ServiceProvider::WebClient()
                ->Post(ApplicationSettings::GetString("BackendUrl") + "/users/:userId/winLevel/v4")
                ->ReplacePathParam("userId", Me())
                ->Send(JsonObject::Create().Add("currentLevel", std::to_string(level))));
    }
    CollectibleItem Find(const std::string& id) {
        auto collections = Get(items->GetAvailableItems(Me()));
        for (const CollectibleItem& item : collections[CollectibleTypes::GetTypeFromString(id)].Items)
            if (item.ID == id) return item;
        throw std::runtime_error("no " + id);
    }
    std::string Worn(const std::string& type) { return Get(items->GetEquippedItem(type, Me())); }
    std::string OnBoard() { return ServiceProvider::PawnSkinGateway()->GetPawnSkinIdForCurrentUser(); }
};

TEST_F(Collecting, WhatLevelsGiveIsWornAndKept) {
    EXPECT_FALSE(Find("pawn_gull").IsUnlocked());
    EXPECT_EQ(news->Count("pawn"), 0) << "what everybody has is no news";
    for (int level = 1; level <= 10; ++level) Win(level);
    EXPECT_TRUE(Find("pawn_gull").IsUnlocked());
    EXPECT_EQ(news->Count("pawn"), 1);
    EXPECT_EQ(news->Count("frame"), 1);
    EXPECT_EQ(Get(ActionsProvider::GetUserPawns()->Execute()), (Skins{"pawn_pemrick_default", "pawn_gull"}));
    news->LookAt("pawn_gull");
    EXPECT_EQ(news->Count("pawn"), 0);

    const auto frame = [&] { return Get(ServiceProvider::ProfileService()->Get(Me())).EquippedFrameID; };
    EXPECT_EQ(frame(), "frame_default");
    Get(items->EquipItem(Find("frame_rope"), Me()));
    EXPECT_EQ(frame(), "frame_rope") << "others see the new one, though the profile was read before";
    EXPECT_EQ(Worn("pawn"), "pawn_pemrick_default");
    Get(items->EquipItem(Find("pawn_gull"), Me()));
    EXPECT_EQ(OnBoard(), "pawn_gull");

    RestartGame();
    Begin();
    EXPECT_EQ(OnBoard(), "pawn_gull");
    EXPECT_EQ(Worn("pawn"), "pawn_gull");
    EXPECT_EQ(Worn("frame"), "frame_rope");

    LogIn("Ben");
    items->Forget();
    EXPECT_EQ(Worn("pawn"), "pawn_pemrick_default");
    EXPECT_EQ(OnBoard(), "pawn_pemrick_default");
    EXPECT_FALSE(Find("pawn_gull").IsUnlocked());
}

TEST_F(Collecting, APieceThatNobodyCanLookAtIsNoNews) {
    news->Take({{"pawn", {2, {{"pawn_gull", "pawn", 1}, {"pawn_of_tomorrow", "pawn", 1}}}}, {"roulette", {1, {{"roulette-Candy", "roulette", 1}}}}});
    EXPECT_EQ(news->Count("pawn"), 1);
    EXPECT_EQ(news->Count("roulette"), 1);
}

TEST_F(Collecting, WhatIsRefusedComesOffAgain) {
    std::vector<std::string> seen;
    EXPECT_EQ(Worn("pawn"), "pawn_pemrick_default");
    items->OnWorn().Subscribe(life, [&](const CollectibleService::Worn& worn) { seen.push_back(worn.ID); });
    Get(items->EquipItem(Find("pawn_gull"), Me()));
    EXPECT_NE(error, "");
    EXPECT_EQ(seen, (std::vector<std::string>{"pawn_gull", "pawn_pemrick_default"}));
    EXPECT_EQ(OnBoard(), "pawn_pemrick_default");

    // One after the other, before the first answer.
    const CollectibleItem first = Find("pawn_gull"), second = Find("pawn_ghost");
    items->EquipItem(first, Me()).OrLog().Subscribe(life);
    Get(items->EquipItem(second, Me()));
    EXPECT_NE(error, "");
    EXPECT_EQ(Worn("pawn"), "pawn_pemrick_default") << "what was refused before it came back";
}

}  // namespace
}  // namespace Vandrel::Collectibles
