#pragma once

#include "backend/web_client.h"

namespace Vandrel {

class IPlayerIdentity;
class IRegionService;
namespace Logging {
class ILogger;
}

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

// Sends again, up to three times in all, what a server was too busy for or failed at; never what it refused. Tells when
// a server wants a newer version of the game.
class WebClientResponseProxy final : public IResponseProxy {
public:
    explicit WebClientResponseProxy(std::function<void()> onForcedUpdate) : _onForcedUpdate(std::move(onForcedUpdate)) {}
    Observable<HttpWebResponse> Proxy(const std::shared_ptr<HttpWebRequest>& request, const HttpWebResponse& response) override;

private:
    std::function<void()> _onForcedUpdate;
};

// The client for all requests of the game.
std::shared_ptr<IWebClient> MakeApplicationWebClient(std::shared_ptr<IPlayerIdentity> player, std::shared_ptr<IRegionService> regionService,
                                                     std::function<void()> onForcedUpdate);

// Lets a client log through an application's logger.
class WebClientLogger final : public IWebClientLogger {
public:
    explicit WebClientLogger(std::shared_ptr<Logging::ILogger> applicationLogger);
    void Write(const std::string& tag, const std::string& message) override;

private:
    std::shared_ptr<Logging::ILogger> _applicationILogger;
};

// One that tells all of a client's traffic, for whoever looks for a fault: the game's own client is silent.
std::shared_ptr<IWebClientLogger> CreateWebClientLogger();

// For servers that still answer with missions in their older form: a definition's description becomes its title, and
// its title the name.
HttpWebResponse HandleMissions(HttpWebResponse response);

}  // namespace Vandrel
