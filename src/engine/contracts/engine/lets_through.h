#pragma once

#include "engine/component.h"

namespace Vandrel {

// What is still to be seen, but gone for the player: input reaches what lies beneath the object and all in it.
class LetsThrough final : public Component {};

}  // namespace Vandrel
