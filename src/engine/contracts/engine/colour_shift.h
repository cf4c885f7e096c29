#pragma once

#include "engine/component.h"

namespace Vandrel {

// Beside a graphic: changes the colours of its pixels, whatever they show.
class ColourShift : public Component {
public:
    float Hue = Field("hue", &Hue, 0.0f);                       // degrees round the colour circle
    float Brightness = Field("brightness", &Brightness, 0.0f);  // -1: black, 1: white
    float Contrast = Field("contrast", &Contrast, 1.0f);        // 0: middle grey
    float Saturation = Field("saturation", &Saturation, 1.0f);  // 0: grey
};

}  // namespace Vandrel
