#pragma once

namespace Vandrel {

// Whether the last frame left the picture before it on the screen, for its own ones are still being read.
bool PicturesAreRead();

}  // namespace Vandrel
