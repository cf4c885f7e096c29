#pragma once

#include "streams/observable.h"

namespace Vandrel {

class IPlayerIdentity;
class IUserPlayerPrefs;
class IWebClient;

// The test group that the player belongs to.
class ICampaignAPI {
public:
    virtual ~ICampaignAPI() = default;
    virtual Observable<std::string> Postulate() = 0;
};

class ICampaignRepository {
public:
    virtual ~ICampaignRepository() = default;
    virtual std::string Get() const = 0;
    virtual void Set(const std::string& tag) = 0;
};

class PlayerPrefsCampaignRepository final : public ICampaignRepository {
public:
    PlayerPrefsCampaignRepository(std::shared_ptr<IUserPlayerPrefs> userPlayerPrefs, std::shared_ptr<IPlayerIdentity> player)
        : _userPlayerPrefs(std::move(userPlayerPrefs)), _player(std::move(player)) {}
    std::string Get() const override;
    void Set(const std::string& tag) override;

private:
    std::string GetKey() const;
    std::shared_ptr<IUserPlayerPrefs> _userPlayerPrefs;
    std::shared_ptr<IPlayerIdentity> _player;
};

// Asks the backend; when that fails, the campaign of last time counts.
class BackendCampaignAPI final : public ICampaignAPI {
public:
    BackendCampaignAPI(std::shared_ptr<IPlayerIdentity> player, std::shared_ptr<ICampaignRepository> campaignRepository,
                       std::shared_ptr<IWebClient> webClient)
        : _player(std::move(player)), _campaignRepository(std::move(campaignRepository)), _webClient(std::move(webClient)) {}
    Observable<std::string> Postulate() override;

private:
    std::shared_ptr<IPlayerIdentity> _player;
    std::shared_ptr<ICampaignRepository> _campaignRepository;
    std::shared_ptr<IWebClient> _webClient;
};

class CampaignService {
public:
    // setUserProperty(key, value) tells the analytics services.
    CampaignService(std::shared_ptr<ICampaignAPI> campaignApi, std::function<void(const std::string&, const std::string&)> setUserProperty);
    Observable<Unit> Postulate();
    std::string Campaign() const { return *_campaign; }
    std::string Segment() const;  // its last part: of "summer-B" B

private:
    std::shared_ptr<ICampaignAPI> _campaignApi;
    std::function<void(const std::string&, const std::string&)> _setUserProperty;
    std::shared_ptr<std::string> _campaign = std::make_shared<std::string>();
};

}  // namespace Vandrel
