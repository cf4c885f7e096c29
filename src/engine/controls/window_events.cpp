#include <SDL.h>

#include "controls/hands.h"
#include "engine/application.h"
#include "graphics/drawing.h"
#include "system/system.h"

namespace Vandrel {

namespace {

// What a hand on the window does. A touch screen tells the first finger as a mouse too, and that is the one we take.
void TakeKey(const SDL_KeyboardEvent& event) {
    static const std::map<SDL_Keycode, Key> keys{
        {SDLK_RETURN, Key::Enter},  {SDLK_KP_ENTER, Key::Enter}, {SDLK_TAB, Key::Tab},     {SDLK_BACKSPACE, Key::Backspace},
        {SDLK_DELETE, Key::Delete}, {SDLK_LEFT, Key::Left},      {SDLK_RIGHT, Key::Right}, {SDLK_HOME, Key::Home},
        {SDLK_END, Key::End},       {SDLK_UP, Key::Up},          {SDLK_DOWN, Key::Down},   {SDLK_ESCAPE, Key::Back},
        {SDLK_AC_BACK, Key::Back}};
    const SDL_Keycode code = event.keysym.sym;
    const bool control = event.keysym.mod & KMOD_CTRL;
    if (code == SDLK_F11 && !event.repeat) return Drawing::ToggleFullScreen();
    if (control && code == SDLK_a) return Input::Press(Key::SelectAll);
    if (control && code == SDLK_v) {
        char* text = SDL_GetClipboardText();
        Input::Type(text ? text : "");
        SDL_free(text);
        return;
    }
    const auto key = keys.find(code);
    if (key == keys.end() || (event.repeat && (key->second == Key::Back || key->second == Key::Enter))) return;
    Input::Press(key->second, event.keysym.mod & KMOD_SHIFT);
}

void TakeWindow(const SDL_WindowEvent& event) {
    switch (event.event) {
        case SDL_WINDOWEVENT_MINIMIZED:
        case SDL_WINDOWEVENT_HIDDEN: return System::SetPaused(true);
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_MAXIMIZED:
        case SDL_WINDOWEVENT_FOCUS_GAINED:
        case SDL_WINDOWEVENT_SHOWN: return System::SetPaused(false);
        case SDL_WINDOWEVENT_EXPOSED: return Drawing::RepaintAll();
        default: return;
    }
}

}  // namespace

bool Hands::WaitForWindow(int milliseconds) { return SDL_WaitEventTimeout(nullptr, milliseconds); }

void Hands::TakeFromWindow() {
    const auto world = [](int x, int y) { return Drawing::WorldAt({float(x), float(y)}); };
    SDL_Event event;
    bool held = false;  // the key that writes next: in a field it goes on writing, elsewhere it would press button after button
    while (SDL_PollEvent(&event)) {
        switch (event.type) {
            case SDL_MOUSEBUTTONDOWN:
                if (event.button.button == SDL_BUTTON_LEFT) Input::PointerDown(world(event.button.x, event.button.y));
                break;
            case SDL_MOUSEBUTTONUP:
                if (event.button.button == SDL_BUTTON_LEFT) Input::PointerUp(world(event.button.x, event.button.y));
                break;
            case SDL_MOUSEMOTION:  // a finger doesn't hover
                if (event.motion.which != SDL_TOUCH_MOUSEID || event.motion.state != 0) Input::PointerMove(world(event.motion.x, event.motion.y));
                break;
            case SDL_MOUSEWHEEL: Input::Wheel(world(event.wheel.mouseX, event.wheel.mouseY), {event.wheel.preciseX, event.wheel.preciseY}); break;
            case SDL_KEYDOWN:
                held = event.key.repeat;
                TakeKey(event.key);
                break;
            case SDL_TEXTINPUT:
                if (!held || _focused) Input::Type(event.text.text);
                break;
            case SDL_WINDOWEVENT: TakeWindow(event.window); break;
            case SDL_APP_LOWMEMORY: System::TellLowMemory(); break;
            case SDL_QUIT: Application::Quit(); break;
            default: break;
        }
    }
    ShowCursor();
}

void Hands::ShowCursor() const {
    static SDL_Cursor* const arrow = SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_ARROW);
    static SDL_Cursor* const hand = SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_HAND);
    SDL_Cursor* const wanted = _over ? hand : arrow;
    if (wanted && SDL_GetCursor() != wanted) SDL_SetCursor(wanted);
}

}  // namespace Vandrel
