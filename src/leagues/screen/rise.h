#pragma once

#include "engine/graphics.h"
#include "streams/observable.h"

namespace Vandrel::Leagues {

// Into its place from below, fading in. `body` fills what a layout places.
Observable<float> Rise(const Ref<CanvasGroup>& body, float delay);

}  // namespace Vandrel::Leagues
