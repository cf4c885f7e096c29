#pragma once

#include "device/support.h"

namespace Vandrel {
class IFeature;
namespace Users {
class SupportInfoProvider;
}
}  // namespace Vandrel

namespace Vandrel::Device {

class OpenSupport final : public IOpenSupport {
public:
    OpenSupport(std::shared_ptr<IFeature> feature, std::shared_ptr<Users::SupportInfoProvider> info)
        : _feature(std::move(feature)), _info(std::move(info)) {}
    void Execute() override;

private:
    std::shared_ptr<IFeature> _feature;
    std::shared_ptr<Users::SupportInfoProvider> _info;
};

}  // namespace Vandrel::Device
