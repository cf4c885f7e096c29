#pragma once

#include "foundation/accessor.h"

namespace Vandrel::Ui {

// Opens the popup with settings and profile over the home screen.
class IOpenSettings {
public:
    virtual ~IOpenSettings() = default;
    virtual void Execute() = 0;
};

}  // namespace Vandrel::Ui

namespace Vandrel::ActionsProvider {
inline constexpr Accessor<Ui::IOpenSettings> OpenSettings{"ActionsProvider.OpenSettings"};
}
