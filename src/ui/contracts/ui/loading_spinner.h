#pragma once

#include "foundation/accessor.h"

namespace Vandrel::Ui {

// The paws that turn while something is under way, over everything else. Shown once, however often it is asked for.
class ILoadingSpinner {
public:
    virtual ~ILoadingSpinner() = default;
    virtual void Show() = 0;
    virtual void Hide() = 0;
};

}  // namespace Vandrel::Ui

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Ui::ILoadingSpinner> LoadingSpinner{"ServiceProvider.LoadingSpinner"};
}
