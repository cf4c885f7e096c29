#pragma once

#include "foundation/accessor.h"

// Links from outside that open a place of the game: "marvola://shop/purchase?productId=coins_1".
namespace Vandrel::Device {

class DeeplinkInfo {
public:
    explicit DeeplinkInfo(const std::string& link);  // std::invalid_argument for what is no whole address

    std::string StrippedUri() const { return _scheme + "://" + _host + _path; }
    const std::string& AbsoluteUri() const { return _whole; }
    const std::string& Scheme() const { return _scheme; }  // in small letters, like the host
    const std::string& Host() const { return _host; }
    const std::string& Path() const { return _path; }
    // Decoded; std::invalid_argument when a key comes twice.
    std::map<std::string, std::string> QueryParams() const;
    // The first one of that name, whatever else is there: links that people pass on grow tails. Empty: there is none.
    std::string QueryParam(const std::string& key) const;

private:
    std::vector<std::pair<std::string, std::string>> Query() const;
    std::string _whole, _scheme, _host, _path, _query;
};

struct DeeplinkActionBinding {
    std::string Uri;  // without a query
    std::function<void(const DeeplinkInfo& link, bool force)> Callback;
};

// A feature's place that links lead to.
class IDeeplinkHandler {
public:
    virtual ~IDeeplinkHandler() = default;
    virtual DeeplinkActionBinding DeeplinkMatcher() = 0;
};

class UriAlreadyExistsException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

class IDeeplinkService {
public:
    virtual ~IDeeplinkService() = default;
    virtual void Register(const std::shared_ptr<IDeeplinkHandler>& handler) = 0;  // throws UriAlreadyExistsException
    // Nothing happens when nobody has registered the link.
    virtual void ExecuteActionFor(const std::string& uri, bool force) = 0;
};

// Brings the links that the system hands over to the service.
class IDeepLinkListenerFactory {
public:
    virtual ~IDeepLinkListenerFactory() = default;
    virtual void CreateFor(const std::shared_ptr<IDeeplinkService>& service) = 0;  // once the player sees the home screen
};

// Notifications that the player opened, and where they lead.
class IDeepLinkNotificationsService {
public:
    virtual ~IDeepLinkNotificationsService() = default;
    virtual void TryToMatchNotification(std::function<void()> fallback) = 0;  // runs the fallback when none is waiting
};

}  // namespace Vandrel::Device

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Device::IDeeplinkService> DeeplinkService{"ServiceProvider.DeeplinkService"};
inline constexpr Accessor<Device::IDeepLinkNotificationsService> DeepLinkNotificationsService{"ServiceProvider.DeepLinkNotificationsService"};
}  // namespace Vandrel::ServiceProvider
