#pragma once

namespace Vandrel::UiEffects {

void RegisterUiEffects();  // classes that templates may name

}  // namespace Vandrel::UiEffects
