#pragma once

#include "economy/lives.h"
#include "economy/user_resources.h"

namespace Vandrel {
class IGameSettingsService;
class INotifyEvent;
class IUserPlayerPrefs;
namespace Ads {
class IAdsProvider;
}
namespace Audio {
class IAudioContext;
}
namespace Ui {
class IMessagePopup;
}
}  // namespace Vandrel

namespace Vandrel::Economy {

// Always, or for a time after the account was made.
class HasInfiniteLives final : public IHasInfiniteLives {
public:
    static constexpr const char* StartKey = "InfiniteLivesStartTime";  // universal time, "yyyy-MM-dd HH:mm:ss"
    HasInfiniteLives(std::shared_ptr<IGameSettingsService> settings, std::shared_ptr<IUserPlayerPrefs> prefs)
        : _settings(std::move(settings)), _prefs(std::move(prefs)) {}
    bool Execute() override;

private:
    std::shared_ptr<IGameSettingsService> _settings;
    std::shared_ptr<IUserPlayerPrefs> _prefs;
};

class LevelIsFree final : public IHasInfiniteLives {
public:
    LevelIsFree(std::shared_ptr<IHasInfiniteLives> now, std::shared_ptr<IUserPlayerPrefs> prefs) : _now(std::move(now)), _prefs(std::move(prefs)) {}
    bool Execute() override;

private:
    std::shared_ptr<IHasInfiniteLives> _now;  // for a level that an earlier version began
    std::shared_ptr<IUserPlayerPrefs> _prefs;
};

// Lives among the player's resources: who has one may play.
class NoMoreLivesUserResources {
public:
    NoMoreLivesUserResources(std::shared_ptr<IUserResources> resources, std::shared_ptr<IGameSettingsService> settings)
        : _resources(std::move(resources)), _settings(std::move(settings)) {}

    int ExtraLifePrice() const;  // coins
    Observable<bool> HasLivesToPlay() const;
    Observable<DateTime> NextLifeAt() const;
    Observable<bool> CanAffordLivePurchase(int extraLifePrice) const;
    // The coins go and the life comes in one step; done when both are so.
    Observable<Unit> BuyOneLife(int extraLifePrice) const;
    Observable<Unit> AddLifeForVideo() const;  // earned: it comes even if the backend can't be reached now

private:
    std::shared_ptr<IUserResources> _resources;
    std::shared_ptr<IGameSettingsService> _settings;
};

class AdsNoMoreLives {
public:
    AdsNoMoreLives(std::shared_ptr<Ads::IAdsProvider> ads, std::shared_ptr<IGameSettingsService> settings,
                   std::shared_ptr<Audio::IAudioContext> audio, std::shared_ptr<INotifyEvent> notifyEvent,
                   std::shared_ptr<Ui::IMessagePopup> messages)
        : _ads(std::move(ads)), _settings(std::move(settings)), _audio(std::move(audio)), _notifyEvent(std::move(notifyEvent)),
          _messages(std::move(messages)) {}
    bool IsNoMoreLivesAvailable() const;
    Observable<bool> ShowVideoReward() const;  // a message says so when there is no video

private:
    std::shared_ptr<Ads::IAdsProvider> _ads;
    std::shared_ptr<IGameSettingsService> _settings;
    std::shared_ptr<Audio::IAudioContext> _audio;
    std::shared_ptr<INotifyEvent> _notifyEvent;
    std::shared_ptr<Ui::IMessagePopup> _messages;
};

// Whether the player may start a level.
class ValidateUserLives {
public:
    ValidateUserLives(std::shared_ptr<IHasInfiniteLives> infinite, std::shared_ptr<NoMoreLivesUserResources> lives,
                      std::shared_ptr<IUserLivesService> lastKnown)
        : _infinite(std::move(infinite)), _lives(std::move(lives)), _lastKnown(std::move(lastKnown)) {}
    Observable<bool> Invoke();

private:
    std::shared_ptr<IHasInfiniteLives> _infinite;
    std::shared_ptr<NoMoreLivesUserResources> _lives;
    std::shared_ptr<IUserLivesService> _lastKnown;
};

class TryToPurchaseLives final : public ITryToPurchaseLives {
public:
    // Opens the popup and answers with what became of it.
    using Popup = std::function<Observable<bool>(DateTime nextLife)>;
    TryToPurchaseLives(std::shared_ptr<ValidateUserLives> validator, Popup popup, std::shared_ptr<NoMoreLivesUserResources> lives,
                       std::shared_ptr<INotifyEvent> notifyEvent)
        : _validator(std::move(validator)), _popup(std::move(popup)), _lives(std::move(lives)), _notifyEvent(std::move(notifyEvent)) {}
    Observable<bool> Execute(int boardId, int levelId) override;

private:
    std::shared_ptr<ValidateUserLives> _validator;
    Popup _popup;
    std::shared_ptr<NoMoreLivesUserResources> _lives;
    std::shared_ptr<INotifyEvent> _notifyEvent;
};

}  // namespace Vandrel::Economy
