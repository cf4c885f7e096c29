#pragma once

#include "engine/field.h"

namespace Vandrel {

// A copy, of that many pixels, of a picture that came while the game ran (see Pictures). Throws for those it was built with.
Sprite ScaledPicture(const Sprite& sprite, int width, int height);

}  // namespace Vandrel
