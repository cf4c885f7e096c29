#pragma once

#include "streams/observable.h"

namespace Vandrel::PickAPrize {

class IStartPickAPrize {
public:
    virtual ~IStartPickAPrize() = default;
    virtual Observable<bool> Execute(const std::string& referral) = 0;  // once it is over, played or left
};

}  // namespace Vandrel::PickAPrize
