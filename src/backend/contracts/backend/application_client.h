#pragma once

#include "backend/web_client.h"
#include "streams/subject.h"

namespace Vandrel {

class IPlayerIdentity;
class IRegionService;

class AccessTokenNotFoundException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Puts the platform, the version, the country and the player's token on every request that hasn't its own.
class WebClientRequestProxy final : public IRequestProxy {
public:
    WebClientRequestProxy(std::shared_ptr<IPlayerIdentity> player, std::shared_ptr<IRegionService> regionService);
    Observable<std::shared_ptr<HttpWebRequest>> Proxy(const std::shared_ptr<HttpWebRequest>& request) override;

private:
    std::shared_ptr<IPlayerIdentity> _player;
    std::shared_ptr<IRegionService> _regionService;
};

using RenewSession = std::function<Observable<Unit>()>;  // gives the player a new token

// Sends again, up to three times in all, what a server was too busy for or failed at; never what it refused, but for a
// token that counts no longer: the player gets a new one and plays on. Tells when a server wants a newer version of the game.
class WebClientResponseProxy final : public IResponseProxy {
public:
    WebClientResponseProxy(std::shared_ptr<IPlayerIdentity> player, RenewSession renewSession, std::function<void()> onForcedUpdate)
        : _player(std::move(player)), _renewSession(std::move(renewSession)), _onForcedUpdate(std::move(onForcedUpdate)) {}
    Observable<HttpWebResponse> Proxy(const std::shared_ptr<HttpWebRequest>& request, const HttpWebResponse& response) override;

private:
    Observable<HttpWebResponse> WithNewToken(const std::shared_ptr<HttpWebRequest>& request, const HttpWebResponse& refusal);
    Observable<Unit> Renewed();

    std::shared_ptr<IPlayerIdentity> _player;
    RenewSession _renewSession;
    Maybe<ReplaySubject<Unit>> _renewal;  // under way, for all who wait for it
    std::function<void()> _onForcedUpdate;
    Lifetime _life;
};

// The client for all requests of the game.
std::shared_ptr<IWebClient> MakeApplicationWebClient(std::shared_ptr<IPlayerIdentity> player, std::shared_ptr<IRegionService> regionService,
                                                     std::function<void()> onForcedUpdate, RenewSession renewSession = nullptr);

// For servers that still answer with missions in their older form: a definition's description becomes its title, and
// its title the name.
HttpWebResponse HandleMissions(HttpWebResponse response);

}  // namespace Vandrel
