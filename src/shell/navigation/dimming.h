#pragma once

#include "engine/object.h"
#include "streams/observable.h"

namespace Vandrel::Shell {

// The one dimmed background that all popups share. It lies right behind the newest popup that asked for it, catches
// what is tapped beside it, and goes when the last one releases it.
class Dimming {
public:
    static Observable<Unit> Behind(Ref<SceneObject> popup);
    static Observable<Unit> Release(Ref<SceneObject> popup);
};

}  // namespace Vandrel::Shell
