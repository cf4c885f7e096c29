#pragma once

#include "engine/asset.h"
#include "engine/geometry.h"

namespace Vandrel {

// How a burst looks and flies: assets/Particles/NAME.asset. Pairs are the least and the most of what each piece gets.
class ParticleKind : public Asset {
public:
    std::vector<Sprite> sprites = Field("sprites", &sprites);
    std::vector<Colour> colours = Field("colours", &colours, std::vector<Colour>{Colour()});
    int count = Field("count", &count, 20);               // pieces of a burst
    float over = Field("over", &over, 0.0f);              // seconds in which they set out
    bool loop = Field("loop", &loop, false);              // and then again
    bool spread = Field("spread", &spread, false);        // from anywhere in the object's rectangle, not from its pivot
    Vec2 life = Field("life", &life, Vec2{0.6f, 1});      // seconds
    Vec2 speed = Field("speed", &speed, Vec2{400, 800});  // stage units a second
    Vec2 angle = Field("angle", &angle, Vec2{0, 360});    // degrees; 90 is up
    float gravity = Field("gravity", &gravity, 900.0f);   // stage units a second, a second; down
    float drag = Field("drag", &drag, 0.0f);              // how fast it slows down: 3 is much
    Vec2 size = Field("size", &size, Vec2{24, 40});       // stage units
    Vec2 tilt = Field("tilt", &tilt, Vec2{0, 360});       // degrees, at its start
    Vec2 spin = Field("spin", &spin, Vec2{-180, 180});    // degrees a second
    float grow = Field("grow", &grow, 1.0f);              // size at the end, as a share of that at the start
    float fade = Field("fade", &fade, 0.3f);              // share of its life, at the end, in which a piece goes out
    float flutter = Field("flutter", &flutter, 0.0f);     // turns a second, seen from the side, as paper does
};

}  // namespace Vandrel
