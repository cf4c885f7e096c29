#pragma once

namespace Vandrel::Translation {

// English has every key that a template names; each other language has all of English, with the same placeholders.
void RegisterTextChecks();

}  // namespace Vandrel::Translation
