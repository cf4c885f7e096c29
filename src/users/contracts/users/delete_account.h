#pragma once

#include "foundation/accessor.h"

namespace Vandrel::Users {

// What the help centre is told with a request, under the names it expects.
class SupportInfoProvider {
public:
    virtual ~SupportInfoProvider() = default;
    virtual std::vector<std::pair<std::string, std::string>> Get() = 0;  // "version", "os", ...
};

}  // namespace Vandrel::Users

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Users::SupportInfoProvider> SupportInfo{"ServiceProvider.SupportInfo"};
}
