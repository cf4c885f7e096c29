#pragma once

#include "backend/web_client.h"

namespace Vandrel {

namespace Logging {
class ILogger;
}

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

}  // namespace Vandrel
