#include "analytics/register.h"

#include "analytics/account_event.h"
#include "analytics/economy_events.h"
#include "backend/accessors.h"
#include "backend/game_settings.h"
#include "backend/region.h"
#include "backend/settings.h"
#include "device/ad_consent.h"
#include "device/device_information.h"
#include "economy/lives.h"
#include "economy/user_resources.h"
#include "engine/log.h"
#include "engine/program.h"
#include "engine/scene.h"
#include "foundation/wiring.h"
#include "hub/unhandled_errors.h"
#include "player/listeners.h"
#include "player/user_properties.h"
#include "services/taggers.h"
#include "shell/boot.h"
#include "shell/messages.h"
#include "spare/register.h"
#include "spare/services.h"
#include "texts/translator.h"
#include "users/user_account.h"

namespace Vandrel::Analytics {
namespace {

using std::make_shared;
using std::shared_ptr;

shared_ptr<AnalyticsRecorder> Recorder() {
    return Provider::GetOrInstanciate<AnalyticsRecorder>([] {
        const std::string& folder = Program::Started().data;
        return make_shared<AnalyticsRecorder>(folder.empty() ? "" : folder + "/analytics.jsonl");
    });
}
shared_ptr<AmplitudeTagger> Amplitude() {
    return Provider::GetOrInstanciate<AmplitudeTagger>([] { return make_shared<AmplitudeTagger>(Recorder()); });
}

bool AdsMayBeCounted() { return ServiceProvider::AdConsent()->Allowed().CountingAds; }

void ProvideHub() {
    Singleton<AmplitudeTagger>(ServiceProvider::AmplitudeClient, Amplitude);
    Singleton<EventTagger>(ServiceProvider::GetEventTagger, [] {
        const auto hub = make_shared<EventTagger>();
        Join(*hub, Amplitude());
        Join(*hub, make_shared<FirebaseTagger>(Recorder()));
        Join(*hub, make_shared<BrazeTagger>(Recorder()));
        Join(*hub, make_shared<AppsFlyerTagger>(Recorder(), [] { return ServiceProvider::AdConsent()->Allowed().AdsThatSuit; }));
        for (const char* service : {"amplitude", "firebase", "braze", "appsflyer"})
            hub->Rules().AddRule(service, [](const std::string& key) { return !key.ends_with("_impression") || AdsMayBeCounted(); });
        return hub;
    });
}

shared_ptr<TagText> TagRegion() {
    return One<TagText>([] {
        return make_shared<TagText>(ServiceProvider::GetEventTagger(), UserPropertyKeys::REGION_APP,
                                    [] { return ServiceProvider::RegionService()->GetRegion(); });
    });
}
shared_ptr<TagUserProperties> TagPlayer() {
    return One<TagUserProperties>([] {
        return make_shared<TagUserProperties>(ServiceProvider::GetEventTagger(), ServiceProvider::PlatformUserAccountServiceAdapter(),
                                              ServiceProvider::UserResources(), ServiceProvider::UserLiveService(),
                                              RepositoryProvider::UserPropertiesRepository(), TagRegion());
    });
}
void TagDevice() {
    const auto tagger = ServiceProvider::GetEventTagger();
    TagDaysSinceInstall(tagger, RepositoryProvider::UserPropertiesRepository()).Execute();
    TagText(tagger, UserPropertyKeys::LANGUAGE_DEVICE, Device::DeviceInformation::Language).Execute();
    TagText(tagger, UserPropertyKeys::LANGUAGE_APP, Translation::TranslatorProvider::GetCurrentLanguage).Execute();
    TagRegion()->Execute();
}

void ProvidePlayersProperties() {
    Singleton<IUserPropertiesRepository>(RepositoryProvider::UserPropertiesRepository, [] {
        return make_shared<SharedPreferencesUserPropertiesRepository>(ServiceProvider::UserPlayerPrefs(), ServiceProvider::LocalPlayerPrefs());
    });
    Singleton<SetUserProperties>(ActionsProvider::SetUserProperties,
                                 [] { return make_shared<SetUserProperties>(ServiceProvider::GetEventTagger()); });
    Singleton<StoreBIUserProperties>(ActionsProvider::StoreBIUserProperties, [] {
        const auto gateway =
            make_shared<BackendUserPropertiesApi>(ServiceProvider::PlatformUserAccountServiceAdapter(), ServiceProvider::WebClient());
        return make_shared<StoreBIUserProperties>(gateway, ServiceProvider::GetEventTagger(), RepositoryProvider::UserPropertiesRepository());
    });
    Singleton<InstallConversionValue>(ActionsProvider::InstallConversionValue, [] {
        return make_shared<InstallConversionValue>(ServiceProvider::GetEventTagger(), ServiceProvider::GameSettings(),
                                                   ServiceProvider::RegionService(), ServiceProvider::UserPlayerPrefs(), AdsMayBeCounted);
    });
}

void Listen() {
    using Shell::Boot, Shell::BootStep;
    Boot::At(BootStep::AccountEvents, [] {
        EventsProvider::On<AccountEvent>().Subscribe(ForTheProcess, [](const shared_ptr<const AccountEvent>& event) {
            Log(Severity::Info, "plays now: " + event->AccountId);  // for whoever reads the log of a crash
            ServiceProvider::GetEventTagger()->SetUserId(event->AccountId);
        });
    });
    Boot::At(BootStep::Analytics, [] {
        static AnalyticsEventListener listener(EventsProvider::EventObservable(), ServiceProvider::GetEventTagger(),
                                               make_shared<AnalyticKeysRepository>());
        listener.Initialize();
        if (QlvSettings::GetBoolOrDefault("TagUnhandledErrors")) TagUnhandledErrors(ServiceProvider::GetEventTagger());
    });
    Boot::At(BootStep::FirstEvents, [] {
        TagDevice();
        // Whoever logs out takes all that was known along: the next player's reports need it again.
        const auto ready = MessageBroker::Default().Receive<Shell::PlayerReadyEvent>().AsUnit();
        ready.Subscribe(ForTheProcess, TagDevice);
        const auto earnedOrSpent = ready.TakeOne().SelectMany([] { return ServiceProvider::UserResources()->OnUserResourcesRead().AsUnit(); });
        Merge(ready, earnedOrSpent).Subscribe(ForTheProcess, [] { TagPlayer()->Execute(); });
    });
}

}  // namespace

void RegisterAnalytics() {
    Classes::DataAsset<EventTaggerSettings>("EventTaggerSettings");
    Classes::DataAsset<VandrelBrazeSettings>("VandrelBrazeSettings");
    ProvideHub();
    ProvidePlayersProperties();
    Listen();
    RegisterSpare();
}

}  // namespace Vandrel::Analytics
