#pragma once

#include "engine/log.h"

namespace Vandrel::Analytics {

inline constexpr const char* ServiceFailed = "an analytics service failed: ";

// One that fails is logged and costs the others nothing. Takes a copy of the list: whoever is told may add to it.
template <class T, class F>
void TellEach(const std::vector<T> all, F tell) {
    for (const T& one : all) {
        try {
            tell(one);
        } catch (const std::exception& error) {
            Log(Severity::Error, std::string(ServiceFailed) + error.what());
        }
    }
}

}  // namespace Vandrel::Analytics
