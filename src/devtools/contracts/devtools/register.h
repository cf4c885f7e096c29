#pragma once

#include <functional>

namespace Vandrel::Devtools {

// The classes that templates name, and what the feature provides; called by its wiring. forgetUser: whoever is logged in
// isn't any more, without asking his server.
void RegisterDevtools(const std::function<void()>& forgetUser = [] {});

}  // namespace Vandrel::Devtools
