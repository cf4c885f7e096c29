#include "ads/ads_provider.h"
#include "analytics/user_properties.h"
#include "backend/accessors.h"
#include "backend/campaign.h"
#include "backend/region.h"
#include "backend/remote_settings.h"
#include "board/turn.h"
#include "board/levels.h"
#include "board/stars.h"
#include "economy/lives.h"
#include "economy/wallet.h"
#include "foundation/wiring.h"
#include "shell/parts.h"
#include "users/facebook.h"
#include "wiring.h"

namespace Vandrel {
namespace {

// Before it is known who plays.
std::shared_ptr<Shell::IStartUpJobs> StartUpJobs() {
    return Shell::MakeStartUpJobs({
        [] { return ActionsProvider::InitializeFacebook()->Execute(); },
        [] { return ActionsProvider::InitializeCrashlytics()->Execute(); },
        [] { return ServiceProvider::RegionService()->InitializeRegion(); },
    });
}

// What a logged player needs before the home screen opens.
std::shared_ptr<Shell::ISyncService> Synchronisation() {
    constexpr bool required = true;
    return Shell::MakeSyncService({
        {{"the campaign", [] { return ServiceProvider::Campaign()->Postulate(); }}},
        {{"the player's settings", [] { return ServiceProvider::GameSettingsService()->Initialize(); }}},
        {{"conversion values", [] { return ActionsProvider::InstallConversionValue()->Execute(); }}},
        {
            {"what analytics knows", [] {
                 return WhenAllEnded(ActionsProvider::SetUserProperties()->Execute(), ActionsProvider::StoreBIUserProperties()->Execute());
             }},
            {"advertisements", [] { return ServiceProvider::AdsProvider()->Initialize(); }},
            {"lives", [] { return ServiceProvider::UserLiveService()->LoadLives(); }, required},
            {"levels", [] { return ActionsProvider::InitializeLevelsConfiguration()->Execute(); }, required},
            {"the wallet", [] { return ServiceProvider::WalletService()->GetWallet().AsUnit(); }, required},
        },
        {
            {"stars", [] { return ServiceProvider::LevelStarsService()->Initialize(); }},
            {"a newcomer's first coins", [] { return ActionsProvider::NotifyNewUserInitialWallet()->Execute(); }},
        },
        {{"the player's place", [] { return ActionsProvider::InitializePlayer()->Execute(); }, required}},
        {{"a chest that was never opened", [] { return ServiceProvider::RewardService()->GiveWhatIsOwed(); }}},
    });
}

const Wiring session("session", [] {
    Singleton<Shell::IStartUpJobs>(ActionsProvider::LoadJobs, StartUpJobs);
    Singleton<Shell::ISyncService>(ServiceProvider::Sync, Synchronisation);
});

}  // namespace
}  // namespace Vandrel
