#pragma once

#include "economy/amount_text.h"
#include "streams/observable.h"
#include "streams/time.h"

namespace Vandrel::Economy {

std::string MinutesText(int seconds);         // 545: "09:05", 7500: "125:00"
Observable<int> SecondsUntil(DateTime when);  // whole seconds, rounded up, down to 1; then it completes

}  // namespace Vandrel::Economy
