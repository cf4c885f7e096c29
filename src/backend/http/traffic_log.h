#pragma once

#include "backend/web_client.h"

namespace Vandrel {

// Tells a client's logger what is sent and received, without tokens, passwords and mail addresses. Composes nothing
// when there is no logger.
class TrafficLog {
public:
    TrafficLog(std::shared_ptr<IWebClientLogger> logger, std::shared_ptr<HttpWebRequest> request)
        : _logger(std::move(logger)), _request(std::move(request)) {}
    void Request() const;
    void Response(const HttpWebResponse& response) const;
    void NotReached() const;

private:
    void Write(const std::string& text) const;
    std::string Head() const;  // "GET -> URL"
    std::shared_ptr<IWebClientLogger> _logger;
    std::shared_ptr<HttpWebRequest> _request;
};

}  // namespace Vandrel
