#pragma once

#include "idols/idol.h"
#include "streams/observable.h"

namespace Vandrel::Idols {

// The idols' screens. Each answers once it has gone.
class IIdolsNavigator {
public:
    virtual ~IIdolsNavigator() = default;
    virtual Observable<Unit> NavigateToIdolUsagePopup(const Idol& before, const std::string& tile) = 0;  // as Hex::ICoreGameplayIdolGateway names it
    virtual Observable<Unit> NavigateToIdolRechargePopup() = 0;
    virtual Observable<Unit> NavigateToIdolAcquirePopup() = 0;
    virtual Observable<Unit> NavigateToIdolTutorial() = 0;
};

}  // namespace Vandrel::Idols
