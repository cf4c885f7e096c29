#include "facade/config_factory.h"

#include "analytics/event_tagger.h"
#include "analytics/user_properties.h"
#include "backend/game_settings.h"
#include "backend/settings.h"
#include "engine/application.h"
#include "users/user_account.h"

namespace Vandrel::Ads {
namespace {

class EventTaggerTracker final : public ExternalAdTracker {
    void Track(const std::string& name, const EventParameters& properties) override {
        ServiceProvider::GetEventTagger()->TagEvent(name, Analytics::ToProperties(properties));
    }
    void SetUserProperties(const EventParameters& properties) override {
        ServiceProvider::GetEventTagger()->SetUserProperties(Analytics::ToProperties(properties));
    }
};

// Commas part them; whatever can't be read is no tag.
std::set<std::string> TagsOf(Analytics::IUserPropertiesRepository& repository) try {
    const Maybe<JsonValue> stored = repository.Get(Analytics::UserPropertyKeys::BI_TAGS);
    if (!stored || stored->AsString().empty()) return {};
    std::set<std::string> tags;
    std::string rest = stored->AsString();
    for (std::size_t comma; (comma = rest.find(',')) != std::string::npos; rest.erase(0, comma + 1)) tags.insert(rest.substr(0, comma));
    tags.insert(rest);
    return tags;
} catch (const std::exception&) {
    return {};
}

}  // namespace

AdsConfig AdsConfigFactory::CreateConfig() const {
    AdsConfig config;
    config.facebookAppId = QlvSettings::GetStringOrDefault("FacebookAppId");
    config.apsKey = QlvSettings::GetStringOrDefault("ApsKey");
    config.isDebug = Application::DevelopmentBuild();
    config.gameId = QlvSettings::GetStringOrDefault("GameID");
    config.tracker = std::make_shared<EventTaggerTracker>();
    config.userIdSupplier = [account = _userAccountService] { return account->GetUserId().Value; };
    config.adHostSupplier = [] { return QlvSettings::GetStringOrDefault("UrlPrefix"); };
    config.adTagsSupplier = [repository = _userPropertiesRepository] { return TagsOf(*repository); };
    config.spaceEnabler = [settings = _settings](AdSpaceType type) {
        return type != AdSpaceType::BANNER || settings->GetBool("banners_enabled", true);
    };
    config.adSpaceConfigs = BekkoSettings::GetInstance()->GetSpaces();
    return config;
}

}  // namespace Vandrel::Ads
