#pragma once

#include "economy/lives.h"

namespace Vandrel {
class IWebClient;
namespace Users {
class IUserAccountService;
}
}  // namespace Vandrel

namespace Vandrel::Economy {

class IUserResources;

constexpr int MaxLives = 5;
constexpr int SecondsPerLife = 1800;

// In universal time, so that the change to summer time neither gives nor takes lives.
class SystemClock final : public IClock {
public:
    DateTime Now() override;
};

struct MemoryUserLives {
    std::shared_ptr<UserLive> Record;  // none before the first load
};

class ILivesApi {
public:
    virtual ~ILivesApi() = default;
    virtual Observable<Unit> Consume() = 0;
    virtual Observable<std::shared_ptr<UserLive>> GetLives() = 0;
};

class BackendUserLivesApi final : public ILivesApi {
public:
    BackendUserLivesApi(std::shared_ptr<Users::IUserAccountService> account, std::shared_ptr<IWebClient> webClient)
        : _account(std::move(account)), _webClient(std::move(webClient)) {}
    Observable<Unit> Consume() override;  // never fails
    Observable<std::shared_ptr<UserLive>> GetLives() override;

private:
    std::shared_ptr<Users::IUserAccountService> _account;
    std::shared_ptr<IWebClient> _webClient;
};

// Full lives, without a backend.
class StubLivesApi final : public ILivesApi {
public:
    bool ConsumedLive = false;
    Observable<Unit> Consume() override;
    Observable<std::shared_ptr<UserLive>> GetLives() override;
};

// Loads the lives anew whenever the player's resource "lives" may have changed.
class UserLivesService final : public IUserLivesService {
public:
    UserLivesService(std::shared_ptr<MemoryUserLives> lives, std::shared_ptr<ILivesApi> api, const Observable<Unit>& livesModified);
    std::shared_ptr<UserLive> Get() override;
    Observable<Unit> LoadLives() override;

private:
    std::shared_ptr<MemoryUserLives> _lives;
    std::shared_ptr<ILivesApi> _api;
    Lifetime _life;
};

}  // namespace Vandrel::Economy
