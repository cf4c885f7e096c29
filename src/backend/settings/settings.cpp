#include "backend/settings.h"

#include "engine/application.h"
#include "foundation/application_settings.h"
#include "foundation/properties.h"

namespace Vandrel {
namespace {

template <class T, class F>
T Lookup(const Maybe<T>& override, F read, T defaultValue) {
    if (override) return *override;
    try {
        return read();
    } catch (const std::exception&) {
        return defaultValue;
    }
}

}  // namespace

std::string QlvSettings::GetStringOrDefault(const std::string& id, const std::string& defaultValue) {
    return Lookup(
        LocalProperties::GetString(id), [&] { return UnityApplicationSettings::GetString(id); }, defaultValue);
}
bool QlvSettings::GetBoolOrDefault(const std::string& id, bool defaultValue) {
    return Lookup(
        LocalProperties::GetBool(id), [&] { return UnityApplicationSettings::GetBool(id); }, defaultValue);
}
int QlvSettings::GetIntOrDefault(const std::string& id, int defaultValue) {
    return Lookup(
        LocalProperties::GetInt(id), [&] { return UnityApplicationSettings::GetInt(id); }, defaultValue);
}
float QlvSettings::GetFloatOrDefault(const std::string& id, float defaultValue) {
    return Lookup(
        LocalProperties::GetFloat(id), [&] { return UnityApplicationSettings::GetFloat(id); }, defaultValue);
}

const Market Market::KestovaStore{"kestova", "KestovaStore", false};
const Market Market::GoogleStore{"android", "GooglePlay", true};
const Market Market::AppleStore{"ios", "AppleAppStore", true};
const Market Market::AmazonStore{"amazon", "AmazonApps", true};
const Market Market::None{"none", "NoneStore", false};

std::string MarketSettings::AppUrl() { return "market://details?id=" + Application::Identifier(); }

std::string ApplicationSettings::ServicesUrl() const { return UnityApplicationSettings::GetString("UrlPrefix") + GetString("GameID"); }
std::string ApplicationSettings::AmplitudeId() const { return UnityApplicationSettings::GetString("AmplitudeId"); }
std::string ApplicationSettings::DynamicLink() const { return UnityApplicationSettings::GetString("DynamicLink"); }
std::string ApplicationSettings::AppStoreId() const { return UnityApplicationSettings::GetString("IOSAppId"); }
std::string ApplicationSettings::DeeplinkScheme() const { return UnityApplicationSettings::GetString("DeeplinkScheme"); }
std::string ApplicationSettings::PickAPrizeConfigVersion() const { return GetString("PickAPrizeConfigVersion", ""); }

std::string ApplicationSettings::GetString(const std::string& id, const std::string& defaultValue) {
    return Lookup(
        Maybe<std::string>(), [&] { return UnityApplicationSettings::GetString(id); }, defaultValue);
}
std::string ApplicationSettings::GetStringConsideringEnvironment(const std::string& id) { return UnityApplicationSettings::GetString(id); }

}  // namespace Vandrel
