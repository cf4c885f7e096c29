// Makes small pictures of the category wheel's skins, to choose from:   bake_wheels SPRITES OUT
//
// Each folder of SPRITES/Roulette has the body and the hub of one skin; the built-in wheel's lie in SPRITES/art. OUT gets
// NAME.png for each, with everything on it.
#include "pixels.h"

#include <cmath>
#include <cstdio>
#include <filesystem>

namespace {

using Bake::Drawing;
using Bake::Pixels;

constexpr int Width = 500;
constexpr double Scale = Width / 1120.0, Radius = 372;  // of the circle on which the portholes stand
constexpr const char* Slots[] = {"Crown", "Geography", "Science", "History", "Sports", "Arts", "Entertainment"};

// x, y: where the drawing's own middle comes, from the middle of the wheel; up: how far that lies above the picture's.
void Put(Pixels& wheel, const Drawing& drawing, double x, double y, double up = 0) {
    const Pixels part = drawing.Paint(int(std::lround(drawing.width * Scale)), int(std::lround(drawing.height * Scale)));
    Bake::Lay(wheel, part, int(std::lround(Width / 2 + x * Scale - part.width / 2.0)),
              int(std::lround(Width / 2 + (y + up) * Scale - part.height / 2.0)));
}

void BakeWheel(const std::string& sprites, const std::string& body, const std::string& hub, const std::string& out) {
    Pixels wheel(Width, Width);
    Put(wheel, Drawing::Read(body), 0, 0);
    for (int i = 0; i < 7; ++i) {
        const double angle = i * 2 * 3.14159265 / 7;
        Put(wheel, Drawing::Read(sprites + "/Roulette/" + Slots[i] + ".svg"), Radius * std::sin(angle), -Radius * std::cos(angle));
    }
    Put(wheel, Drawing::Read(hub), 0, 0, 14);
    Bake::WritePng(out, wheel, true);
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        std::fprintf(stderr, "usage: bake_wheels SPRITES OUT\n");
        return 2;
    }
    try {
        const std::string sprites = arguments[1], out = arguments[2];
        std::filesystem::create_directories(out);
        BakeWheel(sprites, sprites + "/art/wheel-body.svg", sprites + "/art/wheel-hub.svg", out + "/Classic.png");
        for (const auto& skin : std::filesystem::directory_iterator(sprites + "/Roulette")) {
            const std::string folder = skin.path().string();
            if (skin.is_directory())
                BakeWheel(sprites, folder + "/body.svg", folder + "/hub.svg", out + "/" + skin.path().filename().string() + ".png");
        }
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
