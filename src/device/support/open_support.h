#pragma once

#include "device/support.h"

namespace Vandrel {
class IGameSettingsService;
namespace Users {
class SupportInfoProvider;
}
}  // namespace Vandrel

namespace Vandrel::Device {

class OpenSupport final : public IOpenSupport {
public:
    OpenSupport(std::shared_ptr<IGameSettingsService> settings, std::shared_ptr<Users::SupportInfoProvider> info)
        : _settings(std::move(settings)), _info(std::move(info)) {}
    void Execute() override;

private:
    std::shared_ptr<IGameSettingsService> _settings;
    std::shared_ptr<Users::SupportInfoProvider> _info;
};

}  // namespace Vandrel::Device
