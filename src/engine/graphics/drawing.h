#pragma once

#include "engine/geometry.h"

namespace Vandrel {

class Particles;
struct Spark;

// The screen: a window, or the same pixels in memory only. Everything is painted by our own rasteriser, so that both
// look alike; SDL only shows the result. Main thread only.
class Drawing {
public:
    struct Options {
        int width = 0, height = 0;  // pixels; 0: 540 x 960, or a window as suits the screen
        bool window = false;
        std::string title, icon;  // icon: a sprite
        std::string baked;        // folder of the texture pages; empty: beside the program
    };
    static void Open(const Options& options);  // throws if there is no display for a window
    static void Close();
    static bool HasWindow();
    static void Resize(int width, int height);  // headless: as if a window's corner had been dragged
    static void RaiseWindow();                  // before all others, also when it was minimised
    static void ToggleFullScreen();             // and back

    // Once a frame, after layout: takes over a changed window size, paints what changed, and shows it. Pictures that
    // aren't in memory yet are read beside the frame loop; meanwhile the old picture stays, unless `patient`.
    static void Frame(bool patient = false);
    static bool Holds();  // the old picture stayed
    // The scene as it is now, whether or not frames were drawn before.
    static void Screenshot(const std::string& pngPath);
    // How far the scene is from a picture, drawn in its size: the largest difference of a square of 8 x 8 pixels, 0..255.
    struct Difference {
        float amount = 0;
        int x = 0, y = 0;  // where
    };
    static Difference Unlike(const std::string& pngPath);

    static Vec2 StageSize();  // stage units: 1152 x 2048, and more where the shape leaves room
    static Vec2 PixelSize();
    static Colour PixelAt(int x, int y);    // as painted last; y down
    static Vec2 WorldAt(Vec2 windowPoint);  // from the coordinates of SDL's mouse and touch events

    struct Figures {
        double lastFrame = 0;   // ms spent in Frame(), showing it not counted
        double waited = 0;      // ms of it in which only other cores still painted
        int pieces = 0;         // drawn things on screen
        double painted = 0;     // share of the screen that was painted anew
        std::size_t bytes = 0;  // held by pictures, scaled copies and glyphs
    };
    static Figures LastFigures();
    static void RepaintAll();  // the next frame keeps nothing of the last one

    // Particles: their owner says what there is to draw. Called once a frame for each that is active; `type`:
    // typeid(Particles).
    using Sparks = std::function<void(const Particles&, std::vector<Spark>&)>;
    static void SetSparks(std::type_index type, Sparks collect);

private:
    struct Screen;
    friend struct Screen;
};

// One particle.
struct Spark {
    Vec2 at;  // stage units from the object's pivot
    Vec2 size;
    float rotation = 0;  // degrees, counter-clockwise
    Colour colour;
    std::string sprite;
};

}  // namespace Vandrel
