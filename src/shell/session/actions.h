#pragma once

#include "shell/session.h"

namespace Vandrel {
namespace Users {
class IUserAccountService;
}
namespace Analytics {
class IAmplitudeClient;
class IEventTagger;
}  // namespace Analytics
}  // namespace Vandrel

namespace Vandrel::Shell {

class GetUserProfile final : public IGetUserProfile {
public:
    explicit GetUserProfile(std::shared_ptr<Users::IUserAccountService> userAccountService) : _userAccountService(std::move(userAccountService)) {}
    Maybe<Users::User> Execute() override;

private:
    std::shared_ptr<Users::IUserAccountService> _userAccountService;
};

class LogoutProfile final : public ILogoutProfile {
public:
    LogoutProfile(std::shared_ptr<Users::IUserAccountService> userAccountService, std::shared_ptr<Analytics::IEventTagger> eventTagger,
                  std::shared_ptr<Analytics::IAmplitudeClient> amplitude)
        : _userAccountService(std::move(userAccountService)), _eventTagger(std::move(eventTagger)), _amplitude(std::move(amplitude)) {}
    Observable<Unit> Execute() override;

private:
    std::shared_ptr<Users::IUserAccountService> _userAccountService;
    std::shared_ptr<Analytics::IEventTagger> _eventTagger;
    std::shared_ptr<Analytics::IAmplitudeClient> _amplitude;
};

class NavigateToLogin final : public INavigateToLogin {
public:
    void Execute() override;
};

class StartUpJobs final : public IStartUpJobs {
public:
    explicit StartUpJobs(std::vector<std::function<Observable<Unit>()>> jobs) : _jobs(std::move(jobs)) {}
    Observable<Unit> Execute() override;
    int Count() override { return int(_jobs.size()); }

private:
    std::vector<std::function<Observable<Unit>()>> _jobs;
};

}  // namespace Vandrel::Shell
