#pragma once

#include "engine/geometry.h"

namespace Vandrel::UiEffects {

// Cuts a polygon without crossing edges into triangles: three indices each. One that crosses itself gives what could be cut.
std::vector<int> Triangulate(const std::vector<Vec2>& corners);

}  // namespace Vandrel::UiEffects
