#pragma once

#include "audio/audio.h"
#include "sdk/service.h"
#include "streams/broker.h"

namespace Vandrel {
class IGameSettingsService;
class INotifyEvent;
class IUserPlayerPrefs;
namespace Board {
class IPlayerGateway;
}
namespace Device {
class IAdConsent;
}
namespace Economy {
class IUserResources;
}
namespace Users {
class IUserAccountService;
}
}  // namespace Vandrel

namespace Vandrel::Ads {

// Counts what a player has watched, and tells analytics of the first ones.
class IAdsServiceNotifier {
public:
    virtual ~IAdsServiceNotifier() = default;
    virtual void NotifyInterstitialShown() = 0;
    virtual void NotifyVideoRewardShown() = 0;
};

class AdsServiceNotifier final : public IAdsServiceNotifier {
public:
    AdsServiceNotifier(std::shared_ptr<IUserPlayerPrefs> userPlayerPrefs, std::shared_ptr<Users::IUserAccountService> userAccountService,
                       std::shared_ptr<INotifyEvent> notifyEvent, std::shared_ptr<Device::IAdConsent> consent)
        : _userPlayerPrefs(std::move(userPlayerPrefs)), _userAccountService(std::move(userAccountService)), _notifyEvent(std::move(notifyEvent)),
          _consent(std::move(consent)) {}
    void NotifyInterstitialShown() override;
    void NotifyVideoRewardShown() override;

private:
    void Count(const char* what, const std::map<int, const char*>& milestones);
    std::shared_ptr<IUserPlayerPrefs> _userPlayerPrefs;
    std::shared_ptr<Users::IUserAccountService> _userAccountService;
    std::shared_ptr<INotifyEvent> _notifyEvent;
    std::shared_ptr<Device::IAdConsent> _consent;
};

// How long the player is still without advertisements, in seconds.
class AdsUserResourceGateway {
public:
    virtual ~AdsUserResourceGateway() = default;
    virtual Observable<int> GetCurrentAmount() = 0;
};

class AdsUserResourceAdapter final : public AdsUserResourceGateway {
public:
    explicit AdsUserResourceAdapter(std::shared_ptr<Economy::IUserResources> userResources) : _userResources(std::move(userResources)) {}
    Observable<int> GetCurrentAmount() override;

private:
    std::shared_ptr<Economy::IUserResources> _userResources;
};

class AdsProvider final : public IAdsProvider {
public:
    AdsProvider(std::shared_ptr<AdsService> adsService, std::shared_ptr<Audio::IAudioContext> audioContext, std::function<AdsConfig()> createConfig,
                std::shared_ptr<IAdsServiceNotifier> adsServiceNotifier, std::shared_ptr<AdsUserResourceGateway> userResources,
                MessageBroker eventBus)
        : _adsService(std::move(adsService)), _audioContext(std::move(audioContext)), _createConfig(std::move(createConfig)),
          _adsServiceNotifier(std::move(adsServiceNotifier)), _userResources(std::move(userResources)), _eventBus(std::move(eventBus)) {}

    Observable<Unit> ShowInterstitial() override;
    void Hide(const std::string& spaceId) override;
    bool IsAvailable(const std::string& spaceId) override;
    Observable<bool> Show(const std::string& spaceId, const std::string& placement) override;
    Observable<Unit> Initialize() override;
    double UnlimitedNoAdsThreshold() override { return 365. * 24 * 60 * 60; }
    Observable<AdSpaceEvent> OnEvent(const std::string& spaceId) override { return _adsService->OnEvent(spaceId); }

private:
    void Preload(const AdsConfig& config);
    Observable<bool> ShowAdSpace(const std::string& spaceId, const std::string& placement);
    void Announce(const std::string& spaceId, AdSpaceType type);
    void Ended(const std::string& spaceId, AdSpaceType type, int number);

    std::shared_ptr<AdsService> _adsService;
    std::shared_ptr<Audio::IAudioContext> _audioContext;
    std::function<AdsConfig()> _createConfig;
    std::shared_ptr<IAdsServiceNotifier> _adsServiceNotifier;
    std::shared_ptr<AdsUserResourceGateway> _userResources;
    MessageBroker _eventBus;
    std::map<std::string, AdSpaceType> _spaceTypes;
    AdSpaceEnabler _spaceEnabler;
    int _shown = 0;  // advertisements that filled the screen, in this run
    bool _adsModuleInitialized = false;
    Disposer _start;
    Lifetime _life;
};

// Beginners see no interstitials, and a banner that comes late for a screen that doesn't want it goes again.
class SinglePlayerAdsProvider final : public IAdsProvider {
public:
    SinglePlayerAdsProvider(std::shared_ptr<IAdsProvider> adsProvider, std::shared_ptr<IGameSettingsService> settings,
                            std::function<std::shared_ptr<Board::IPlayerGateway>()> playerGateway)
        : _adsProvider(std::move(adsProvider)), _settings(std::move(settings)), _playerGateway(std::move(playerGateway)) {}

    Observable<Unit> ShowInterstitial() override;
    void Hide(const std::string& spaceId) override;
    bool IsAvailable(const std::string& spaceId) override { return _adsProvider->IsAvailable(spaceId); }
    Observable<bool> Show(const std::string& spaceId, const std::string& placement) override;
    Observable<Unit> Initialize() override { return _adsProvider->Initialize(); }
    double UnlimitedNoAdsThreshold() override { return _adsProvider->UnlimitedNoAdsThreshold(); }
    Observable<AdSpaceEvent> OnEvent(const std::string& spaceId) override { return _adsProvider->OnEvent(spaceId); }

private:
    std::shared_ptr<IAdsProvider> _adsProvider;
    std::shared_ptr<IGameSettingsService> _settings;
    std::function<std::shared_ptr<Board::IPlayerGateway>()> _playerGateway;  // the board comes after the advertisements
    bool _shouldCloseDashboardBanner = false;
    Lifetime _life;
};

}  // namespace Vandrel::Ads
