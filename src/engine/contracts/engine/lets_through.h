#pragma once

#include "engine/component.h"

namespace Vandrel {

// What is still to be seen, but gone for the player: taps and the back key reach what lies beneath the object and all in
// it. The second tap of a double one does not, see Hands::IsEcho.
class LetsThrough final : public Component {};

}  // namespace Vandrel
