#include "spare/traffic_logger.h"

#include "foundation/spare/logger.h"

namespace Vandrel {

WebClientLogger::WebClientLogger(std::shared_ptr<Logging::ILogger> applicationLogger) : _applicationILogger(std::move(applicationLogger)) {}
void WebClientLogger::Write(const std::string& tag, const std::string& message) { _applicationILogger->Debug(tag, message); }

std::shared_ptr<IWebClientLogger> CreateWebClientLogger() {
    const Logging::SeveritySettings generic{"Generic"};
    const Logging::LoggerSettings settings{{true, "[{TIMESTAMP}] [{SEVERITY}] [{LOG_TAG}]: {MESSAGE}"}, generic, generic, generic};
    return std::make_shared<WebClientLogger>(Logging::UnityLoggerBuilder::Create().WithSettings(settings).Build("Vandrel::WebClient"));
}

}  // namespace Vandrel
