#pragma once

#include "engine/geometry.h"

namespace Vandrel::UiEffects {

// Colours at equal distances from 0 to 1.
class Gradient {
public:
    explicit Gradient(std::vector<Colour> colours) : _colours(std::move(colours)) {}
    Colour At(float place) const;  // beyond its ends: the colour there

private:
    std::vector<Colour> _colours;
};

}  // namespace Vandrel::UiEffects
