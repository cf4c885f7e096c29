#pragma once

namespace Vandrel {

// What templates may name of texts, and the checks of the tables. Doing it again does no harm.
void RegisterTexts();

}  // namespace Vandrel
