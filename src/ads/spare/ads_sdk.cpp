#include "spare/ads_sdk.h"

#include <mutex>

#include "backend/settings.h"
#include "engine/resources.h"
#include "json/value.h"
#include "native/bekko_service.h"
#include "native/unity_spaces.h"
#include "streams/scheduler.h"

namespace Vandrel::Ads {

std::shared_ptr<AdsSdkService> AdsSdk::Instance() {
    static const auto service = std::make_shared<AdsSdkService>(std::vector<AdsSdkService::BackEnd>{
        {"bekko", [] { return std::make_shared<BekkoService>(std::make_shared<UnityAdSpaceProvider>()); }, [] { return true; }}});
    return service;
}

AdHostSupplier StagingHostSupplier() {
    return [] { return QlvSettings::GetStringOrDefault("StagingUrlPrefix"); };
}
AdHostSupplier ProxyHostSupplier(const std::string& name) {
    return [name] { return "https://" + QlvSettings::GetStringOrDefault("AdsProxyHost") + "/api/" + name; };
}

std::string GetPackageVersionFromAdvertisingSettings() {
    const Maybe<std::string> text = Resources::Text("AdvertisingSettings.json");
    if (!text) throw std::runtime_error("there is no AdvertisingSettings.json");
    return JsonValue::Parse(*text).At("version").AsString();
}

AdUserIdSupplier SafeThreadUserIdSupplier(AdUserIdSupplier idSupplier) {
    struct Cache {
        std::mutex guard;
        std::string id;
    };
    const auto cache = std::make_shared<Cache>();
    cache->id = idSupplier();
    return [cache, idSupplier = std::move(idSupplier)] {
        MainLoop::Post([cache, idSupplier] {
            const std::string id = idSupplier();
            const std::lock_guard lock(cache->guard);
            cache->id = id;
        });
        const std::lock_guard lock(cache->guard);
        return cache->id;
    };
}

}  // namespace Vandrel::Ads
