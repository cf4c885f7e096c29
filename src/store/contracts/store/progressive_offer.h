#pragma once

#include "foundation/accessor.h"
#include "streams/observable.h"

namespace Vandrel::Store {

// Whether the offer's popup is due.
class IShouldOpenProgressiveIapPopUp {
public:
    virtual ~IShouldOpenProgressiveIapPopUp() = default;
    virtual Observable<bool> Get() = 0;
};
class IOpenProgressiveIapPopUp {
public:
    virtual ~IOpenProgressiveIapPopUp() = default;
    virtual void Execute(bool isAutomatic) = 0;
};
class IHasOpenedPiapAtEnterLevelRepository {
public:
    virtual ~IHasOpenedPiapAtEnterLevelRepository() = default;
    virtual bool HasOpened() = 0;
    virtual void SetHasOpened() = 0;
};

}  // namespace Vandrel::Store

namespace Vandrel::ActionsProvider {
inline constexpr Accessor<Store::IShouldOpenProgressiveIapPopUp> ShouldOpenProgressiveIapPopUp{"ActionsProvider.ShouldOpenProgressiveIapPopUp"};
}
