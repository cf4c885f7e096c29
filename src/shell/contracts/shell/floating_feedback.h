#pragma once

#include "foundation/accessor.h"

namespace Vandrel::Shell {

// "Not enough coins", floating up over everything. Asked for again while it floats, it starts anew.
class IFloatingFeedbackNavigator {
public:
    virtual ~IFloatingFeedbackNavigator() = default;
    virtual void Show() = 0;
};

}  // namespace Vandrel::Shell

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Shell::IFloatingFeedbackNavigator> NotEnoughCoinsFeedback{"ServiceProvider.NotEnoughCoinsFeedback"};
}
