#include "ads/ads_provider.h"
#include "another_chance/offer.h"
#include "another_chance/views.h"
#include "backend/accessors.h"
#include "backend/game_settings.h"
#include "board/config.h"
#include "board/game_events.h"
#include "board/player.h"
#include "board/stars.h"
#include "board/tile.h"
#include "board/tracker.h"
#include "economy/user_resources.h"
#include "engine/template.h"
#include "foundation/event.h"
#include "foundation/wiring.h"
#include "modes/register.h"
#include "shell/canvases.h"
#include "shell/error_popup.h"
#include "store/mini_shop.h"
#include "trivia/question_service.h"

namespace Vandrel::Modes::AnotherChance {
namespace {

// Each stands over the questions and is kept for the next time.
Ref<IAnotherChanceView> TheView() {
    static Ref<IAnotherChanceView> one, two;
    const bool isNew = ServiceProvider::GameSettings()->GetBool("new_another_chance_view_enabled", false);
    Ref<IAnotherChanceView>& view = isNew ? two : one;
    if (!view) {
        const std::string& path = isNew ? Template<"Views/AnotherChanceDoubleView"> : Template<"Views/AnotherChanceView">;
        const Ref<SceneObject> object = Instantiate(path, Shell::CanvasUtilities::GetOrInstantiatePopupCanvas());
        view = object->Get<IAnotherChanceView>();
        object->SetActive(false);
    }
    return view;
}

std::shared_ptr<InMemoryAnotherChance> Repository() {
    return One<InMemoryAnotherChance>([] { return std::make_shared<InMemoryAnotherChance>(); });
}

using Board::GameEventProvider;

void Tell(const OfferStep& step) {
    const Ref<Board::ITile> tile = ServiceProvider::CurrentTileService()->Get();
    const auto tracker = ServiceProvider::GameplayTracker();
    const GameEventProvider::AnotherChance offer{
        .Price = step.Price,
        .Type = step.Type,
        .LevelType = tile->GetLevelType(),
        .LevelNumber = tile->GetLevelNumber(),
        .QuestionId = step.QuestionId,
        .TimesPlayedLevel = RepositoryProvider::LevelTimesPlayedRepository()->Get(ServiceProvider::PlayerGateway()->Get().Level),
        .TimesShown = step.TimesShown};
    EventsProvider::NotifyEvent()->Execute(step.Kind == OfferStep::Shown      ? GameEventProvider::NavigateToAnotherChance(offer, *tracker)
                                           : step.Kind == OfferStep::Accepted ? GameEventProvider::AnotherChanceAccepted(offer, *tracker)
                                                                              : GameEventProvider::SecondAnotherChanceAccepted(offer, *tracker));
}

OfferParts Parts() {
    OfferParts parts;
    parts.repository = Repository();
    parts.ads = ServiceProvider::AdsProvider();
    parts.video = std::make_shared<HasAvailableVideoRewardForAnotherChance>(parts.ads, parts.repository, ServiceProvider::GameSettings());
    parts.resources = ServiceProvider::UserResources();
    parts.images = ServiceProvider::ImageService();
    parts.errors = ServiceProvider::ErrorPopupProvider();
    const auto config = ServiceProvider::GetConfig();
    const auto player = ServiceProvider::PlayerGateway();
    const auto notifyEvent = EventsProvider::NotifyEvent();
    parts.basePrice = [config] { return config->GetAnotherChanceBasePrice(); };
    parts.hasFreeRetry = [config, player] { return player->Get().Level <= config->GetFreeRetriesUntilLevel(); };
    parts.isUsingMiniShop = [config] { return config->IsUsingMiniShop(); };
    parts.openMiniShop = [notifyEvent] { notifyEvent->Execute(std::make_shared<Store::ShowMiniShopEvent>("gameplay")); };
    parts.tell = Tell;
    parts.tellLostPicture = [notifyEvent](const std::exception_ptr& error) { Trivia::TrackQuestionsError(*notifyEvent, error); };
    return parts;
}

}  // namespace

void RegisterAnotherChance() {
    Classes::Component<AnotherChanceView>("AnotherChanceView");
    Classes::Component<AnotherChanceDoubleView>("AnotherChanceDoubleView");
    ActionsProvider::ResetAnotherChance.Provide([] { return std::make_shared<ResetAnotherChance>(Repository()); });
    ActionsProvider::ShowAnotherChance.Provide([] { return std::make_shared<ShowAnotherChance>(TheView, Parts()); });
}

}  // namespace Vandrel::Modes::AnotherChance
