#pragma once

#include "streams/lifetime.h"
#include "streams/observable.h"

namespace Vandrel {
class IGameSettingsService;
class IGetRemoteConfiguration;
class INotifyEvent;
namespace Shell {
class IErrorPopupProvider;
class IGetUserProfile;
class IStartUpJobs;
class ISyncService;
}  // namespace Shell
namespace Users {
class ICanShowIDFA;
class IUserAccountService;
}  // namespace Users
}  // namespace Vandrel

namespace Vandrel::Ui {

class LoadingView;

// The road from the start to the first real screen: the account, its settings, the start-up jobs; then home for a known
// player, the login for everybody else. What fails can be tried again.
class LoadingPresenter {
public:
    struct Services {
        std::shared_ptr<Shell::IStartUpJobs> startUpJobs;
        std::shared_ptr<Shell::ISyncService> sync;
        std::shared_ptr<INotifyEvent> notifyEvent;
        std::shared_ptr<Shell::IGetUserProfile> getUserProfile;
        std::shared_ptr<Shell::IErrorPopupProvider> errorPopups;
        std::shared_ptr<Users::ICanShowIDFA> canShowIdfa;
        std::shared_ptr<IGetRemoteConfiguration> getRemoteConfig;
        std::shared_ptr<Users::IUserAccountService> account;
        std::shared_ptr<IGameSettingsService> settings;
        std::function<void()> playerReady;
    };
    LoadingPresenter(LoadingView& view, Services services);

    void Start();
    void SyncAndNavigateToHome();

private:
    void OnJobsEnd();
    Observable<Unit> ShowIdfa();
    void Advance();
    void OpenErrorPopUp(std::exception_ptr error, std::function<void()> retry);
    void Tell(const std::string& screen);

    LoadingView& _view;
    Services _services;
    int _done = 0;
    Lifetime _life;
};

}  // namespace Vandrel::Ui
