#pragma once

#include "analytics/user_properties.h"

namespace Vandrel {
class IGameSettingsService;
class ILocalPlayerPrefs;
class IRegionService;
class IUserPlayerPrefs;
class IWebClient;
namespace Economy {
class IUserLivesService;
class IUserResources;
}  // namespace Economy
namespace Users {
class IUserAccountService;
}
}  // namespace Vandrel

namespace Vandrel::Analytics {

class IEventTagger;

class SharedPreferencesUserPropertiesRepository final : public IUserPropertiesRepository {
public:
    SharedPreferencesUserPropertiesRepository(std::shared_ptr<IUserPlayerPrefs> userPlayerPrefs, std::shared_ptr<ILocalPlayerPrefs> devicePrefs)
        : _userPlayerPrefs(std::move(userPlayerPrefs)), _devicePrefs(std::move(devicePrefs)) {}
    void Put(const std::string& key, const JsonValue& value) override;
    Maybe<JsonValue> Get(const std::string& key) override;
    void Forget(const std::string& userId) override;

private:
    JsonValue Bag(const std::string& key) const;
    std::shared_ptr<IUserPlayerPrefs> _userPlayerPrefs;
    std::shared_ptr<ILocalPlayerPrefs> _devicePrefs;
};

// What the backend knows of the player for reports, by name. An empty map when it can't be asked.
class BackendUserPropertiesApi {
public:
    using Facts = std::vector<std::pair<std::string, std::string>>;
    BackendUserPropertiesApi(std::shared_ptr<Users::IUserAccountService> userAccountService, std::shared_ptr<IWebClient> webClient)
        : _userAccountService(std::move(userAccountService)), _webClient(std::move(webClient)) {}
    Observable<Facts> Get();

private:
    std::shared_ptr<Users::IUserAccountService> _userAccountService;
    std::shared_ptr<IWebClient> _webClient;
};

// In which environment the game runs.
class SetUserProperties final : public IStoreUserProperties {
public:
    explicit SetUserProperties(std::shared_ptr<IEventTagger> eventTagger) : _eventTagger(std::move(eventTagger)) {}
    Observable<Unit> Execute() override;

private:
    std::shared_ptr<IEventTagger> _eventTagger;
};

// The backend's facts as tags, which advertisements are chosen by too.
class StoreBIUserProperties final : public IStoreUserProperties {
public:
    StoreBIUserProperties(std::shared_ptr<BackendUserPropertiesApi> gateway, std::shared_ptr<IEventTagger> eventTagger,
                          std::shared_ptr<IUserPropertiesRepository> repository)
        : _gateway(std::move(gateway)), _eventTagger(std::move(eventTagger)), _repository(std::move(repository)) {}
    Observable<Unit> Execute() override;
    static std::string ToBiTagsString(const BackendUserPropertiesApi::Facts& facts);

private:
    std::shared_ptr<BackendUserPropertiesApi> _gateway;
    std::shared_ptr<IEventTagger> _eventTagger;
    std::shared_ptr<IUserPropertiesRepository> _repository;
};

// Measures new players' value where the remote settings ask for it; once in a run.
class InstallConversionValue final : public IStoreUserProperties {
public:
    InstallConversionValue(std::shared_ptr<IEventTagger> eventTagger, std::shared_ptr<IGameSettingsService> settings,
                           std::shared_ptr<IRegionService> region, std::shared_ptr<IUserPlayerPrefs> userPlayerPrefs, std::function<bool()> mayCount)
        : _eventTagger(std::move(eventTagger)), _settings(std::move(settings)), _region(std::move(region)),
          _userPlayerPrefs(std::move(userPlayerPrefs)), _mayCount(std::move(mayCount)) {}
    Observable<Unit> Execute() override;

private:
    void Install();
    std::shared_ptr<IEventTagger> _eventTagger;
    std::shared_ptr<IGameSettingsService> _settings;
    std::shared_ptr<IRegionService> _region;
    std::shared_ptr<IUserPlayerPrefs> _userPlayerPrefs;
    std::function<bool()> _mayCount;
    bool _installed = false;
    Lifetime _life;
};

// Tells analytics what a part of the player's state is now.
class ITagAction {
public:
    virtual ~ITagAction() = default;
    virtual void Execute() = 0;
};

class TagDaysSinceInstall final : public ITagAction {
public:
    TagDaysSinceInstall(std::shared_ptr<IEventTagger> eventTagger, std::shared_ptr<IUserPropertiesRepository> repository)
        : _eventTagger(std::move(eventTagger)), _repository(std::move(repository)) {}
    void Execute() override;

private:
    std::shared_ptr<IEventTagger> _eventTagger;
    std::shared_ptr<IUserPropertiesRepository> _repository;
};

// One property whose value is asked for at each run: languages, the region.
class TagText final : public ITagAction {
public:
    TagText(std::shared_ptr<IEventTagger> eventTagger, const char* key, std::function<std::string()> value)
        : _eventTagger(std::move(eventTagger)), _key(key), _value(std::move(value)) {}
    void Execute() override;

private:
    std::shared_ptr<IEventTagger> _eventTagger;
    const char* _key;
    std::function<std::string()> _value;
};

// Who the player is, since when, and what he has.
class TagUserProperties final : public ITagAction {
public:
    TagUserProperties(std::shared_ptr<IEventTagger> eventTagger, std::shared_ptr<Users::IUserAccountService> userAccountService,
                      std::shared_ptr<Economy::IUserResources> resources, std::shared_ptr<Economy::IUserLivesService> userLives,
                      std::shared_ptr<IUserPropertiesRepository> repository, std::shared_ptr<ITagAction> tagRegion)
        : _eventTagger(std::move(eventTagger)), _userAccountService(std::move(userAccountService)), _resources(std::move(resources)),
          _userLives(std::move(userLives)), _repository(std::move(repository)), _tagRegion(std::move(tagRegion)) {}
    void Execute() override;

private:
    std::shared_ptr<IEventTagger> _eventTagger;
    std::shared_ptr<Users::IUserAccountService> _userAccountService;
    std::shared_ptr<Economy::IUserResources> _resources;
    std::shared_ptr<Economy::IUserLivesService> _userLives;
    std::shared_ptr<IUserPropertiesRepository> _repository;
    std::shared_ptr<ITagAction> _tagRegion;
    Lifetime _life;
};

}  // namespace Vandrel::Analytics
