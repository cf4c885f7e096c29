#pragma once

#include "graphics/raster.h"

struct SDL_Renderer;
struct SDL_Texture;
struct SDL_Window;

namespace Vandrel {

// The window on the desktop. A graphics card shows the painted picture, and enlarges it where the window has more pixels.
// Where the driver would only play the card, we copy what has changed ourselves, in a tenth of the time.
class Window {
public:
    void Open(const std::string& title, int width, int height);  // 0: as suits the screen; may throw NoWindow
    void Close();
    explicit operator bool() const { return _window; }

    struct Size {
        int width = 0, height = 0;
        bool operator==(const Size&) const = default;
    };
    Size InPixels() const;
    Size InPoints() const;  // as SDL's mouse and touch events count
    void SetIcon(const Bitmap& picture);
    void Raise();             // before all others, also when it was minimised
    void ToggleFullScreen();  // and back to where it was

    // What has changed of the picture, which fills the window's middle: all its width, and so much of its height. A picture
    // that has changed as a whole brings the `ground` above and below along.
    void Show(const Bitmap& picture, const std::vector<PixelArea>& changed, int height, std::uint32_t ground);

private:
    void ShowByCard(const Bitmap& picture, const std::vector<PixelArea>& changed, const PixelArea& place, std::uint32_t ground);
    void ShowByHand(const Bitmap& picture, const std::vector<PixelArea>& changed, const PixelArea& place, std::uint32_t ground);
    SDL_Window* _window = nullptr;
    SDL_Renderer* _card = nullptr;
    SDL_Texture* _texture = nullptr;
};

}  // namespace Vandrel
