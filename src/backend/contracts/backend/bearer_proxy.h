#pragma once

#include "backend/web_client.h"

namespace Vandrel {

// Each request carries one token, whoever is logged in: for demos and other hosts.
class BearerProxy final : public IRequestProxy {
public:
    explicit BearerProxy(std::string accessToken) : _accessToken(std::move(accessToken)) {}
    Observable<std::shared_ptr<HttpWebRequest>> Proxy(const std::shared_ptr<HttpWebRequest>& request) override {
        return Observable<std::shared_ptr<HttpWebRequest>>::Return(request->AddBearerAuthentication(_accessToken));
    }

private:
    const std::string _accessToken;
};

}  // namespace Vandrel
