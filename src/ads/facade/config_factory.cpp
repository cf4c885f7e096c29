#include "facade/config_factory.h"

#include "analytics/event_tagger.h"
#include "analytics/switches.h"
#include "analytics/user_properties.h"
#include "backend/game_settings.h"
#include "backend/settings.h"
#include "device/ad_consent.h"
#include "engine/application.h"
#include "foundation/numbers.h"
#include "users/user_account.h"

namespace Vandrel::Ads {
namespace {

// To the one analytics service that wants them.
class AmplitudeTracker final : public ExternalAdTracker {
public:
    explicit AmplitudeTracker(std::shared_ptr<Analytics::IAmplitudeClient> client) : _client(std::move(client)) {}
    void Track(const std::string& name, const EventParameters& properties) override { _client->LogEvent(name, Analytics::ToProperties(properties)); }
    void SetUserProperties(const EventParameters& properties) override { _client->SetUserProperties(Analytics::ToProperties(properties)); }

private:
    std::shared_ptr<Analytics::IAmplitudeClient> _client;
};

// To all of them.
class EventTaggerTracker final : public ExternalAdTracker {
public:
    explicit EventTaggerTracker(std::shared_ptr<Analytics::IEventTagger> tagger) : _tagger(std::move(tagger)) {}
    void Track(const std::string& name, const EventParameters& properties) override { _tagger->TagEvent(name, Analytics::ToProperties(properties)); }
    void SetUserProperties(const EventParameters& properties) override { _tagger->SetUserProperties(Analytics::ToProperties(properties)); }

private:
    std::shared_ptr<Analytics::IEventTagger> _tagger;
};

// Hands on what the player lets anybody count.
class AllowedTracker final : public ExternalAdTracker {
public:
    AllowedTracker(std::shared_ptr<ExternalAdTracker> to, std::shared_ptr<Device::IAdConsent> consent)
        : _to(std::move(to)), _consent(std::move(consent)) {}
    void Track(const std::string& name, const EventParameters& properties) override {
        if (_consent->Allowed().CountingAds) _to->Track(name, properties);
    }
    void SetUserProperties(const EventParameters& properties) override {
        if (_consent->Allowed().CountingAds) _to->SetUserProperties(properties);
    }

private:
    std::shared_ptr<ExternalAdTracker> _to;
    std::shared_ptr<Device::IAdConsent> _consent;
};

// Commas part them; whatever can't be read is no tag.
std::set<std::string> TagsOf(Analytics::IUserPropertiesRepository& repository) try {
    const Maybe<JsonValue> stored = repository.Get(Analytics::UserPropertyKeys::BI_TAGS);
    if (!stored || stored->AsString().empty()) return {};
    const std::vector<std::string> tags = Split(stored->AsString(), ',');
    return {tags.begin(), tags.end()};
} catch (const std::exception&) {
    return {};
}

}  // namespace

// Whoever measures what new players are worth must hear what advertisements brought, and hears it from the hub alone.
std::shared_ptr<ExternalAdTracker> AdsConfigFactory::CreateTracker() const {
    if (Switches::ConversionValue(*_parts.Settings) || Switches::StoreProfitShare(*_parts.Settings) != 0)
        return std::make_shared<EventTaggerTracker>(_parts.Tagger);
    return std::make_shared<AmplitudeTracker>(_parts.Amplitude);
}

void AdsConfigFactory::PlayerLikes(const std::string& category) const {
    if (_parts.Consent->Allowed().AdsThatSuit) *_liked = category;
}

AdsConfig AdsConfigFactory::CreateConfig() const {
    AdsConfig config;
    config.facebookAppId = QlvSettings::GetStringOrDefault("FacebookAppId");
    config.apsKey = QlvSettings::GetStringOrDefault("ApsKey");
    config.isDebug = Application::DevelopmentBuild();
    config.gameId = QlvSettings::GetStringOrDefault("GameID");
    config.tracker = std::make_shared<AllowedTracker>(CreateTracker(), _parts.Consent);
    config.userIdSupplier = [account = _parts.Account, consent = _parts.Consent] {
        return consent->Allowed().AdsThatSuit ? account->GetUserId().Value : "";
    };
    config.adTagsSupplier = [repository = _parts.UserProperties, consent = _parts.Consent, liked = _liked] {
        if (!consent->Allowed().AdsThatSuit) return std::set<std::string>();
        std::set<std::string> tags = TagsOf(*repository);
        if (!liked->empty()) tags.insert(*liked);
        return tags;
    };
    config.spaceEnabler = [settings = _parts.Settings](AdSpaceType type) {
        return type != AdSpaceType::BANNER || settings->GetBool("banners_enabled", true);
    };
    return config;
}

}  // namespace Vandrel::Ads
