#pragma once

namespace Vandrel {

// Whether the last frame left the picture before it on the screen, for its own ones are still being read.
bool PicturesAreRead();

// Milliseconds of the last frame in which its own thread had nothing to do but wait for the others that paint.
double WaitedForPainters();

}  // namespace Vandrel
