#include "scene/internals.h"

namespace Vandrel {

// The engine's own classes that templates may name: each part registers its classes in a function of its own, declared
// and called here.
void RegisterGraphicsClasses();
void RegisterMotionClasses();
void RegisterControlClasses();

void RegisterEngineClasses() {
    RegisterGraphicsClasses();
    RegisterMotionClasses();
    RegisterControlClasses();
}

}  // namespace Vandrel
