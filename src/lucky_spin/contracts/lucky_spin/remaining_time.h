#pragma once

#include "foundation/accessor.h"

namespace Vandrel::LuckySpin {

class ISpinRemainingTimeService {
public:
    virtual ~ISpinRemainingTimeService() = default;
    virtual int GetRemainingSeconds() = 0;  // until the next spin for a video; 0: there is one
};

}  // namespace Vandrel::LuckySpin

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<LuckySpin::ISpinRemainingTimeService> SpinRemainingTimeService{"ServiceProvider.SpinRemainingTimeService"};
}
