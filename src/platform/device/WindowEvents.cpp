// Events from the system: touches, keys, and whether the window is visible.
#include <SDL.h>

#include "platform/debug/DebugWindow.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/device/Window.h"
#include "platform/draw/Painter.h"
#include "platform/draw/Renderer.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Input.h"

Vec2 Window::OnCanvas(float x, float y) const {
    Vec2 inside = Vec2{x, 1 - y} * pixels - onScreen.origin;
    return Vec2{inside.x / onScreen.size.x - 0.5f, inside.y / onScreen.size.y - 0.5f} * TheDevice().canvas;
}

bool Window::HandleEvents() {
    SDL_Event event;
    bool any = false;
    for (; SDL_PollEvent(&event); any = true) Handle(event);
    return any;
}

void Window::Hide(bool isHidden) {
    if (std::exchange(hidden, isHidden) == isHidden) return;
    if (isHidden) TheInput().CancelTouches();
    for (auto& call : TheDevice().onBackground) Stage::Guard(nullptr, [&] { call(isHidden); });
}

void Window::Handle(const SDL_Event& event) {
    auto mouse = [this](int x, int y) {
        int width = 1, height = 1;
        SDL_GetWindowSize(window, &width, &height);
        return OnCanvas(static_cast<float>(x) / static_cast<float>(width),
                        static_cast<float>(y) / static_cast<float>(height));
    };
    auto finger = [](const SDL_TouchFingerEvent& touch) { return static_cast<int>(touch.fingerId % 1000) + 1; };
    if (debugWindow && debugWindow->Handle(event)) return;
    Input& input = TheInput();
    switch (event.type) {
        case SDL_QUIT: return Hide(true), TheDevice().Quit();  // closing the window also hides it
        case SDL_WINDOWEVENT:
            isStale = true;
            if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) Measure();
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED || event.window.event == SDL_WINDOWEVENT_HIDDEN)
                Hide(true);
            if (event.window.event == SDL_WINDOWEVENT_RESTORED || event.window.event == SDL_WINDOWEVENT_SHOWN)
                Hide(false);
            return;
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button == SDL_BUTTON_LEFT) input.Down(mouse(event.button.x, event.button.y));
            return;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT) input.Up(mouse(event.button.x, event.button.y));
            return;
        case SDL_MOUSEMOTION:
            if (event.motion.state & SDL_BUTTON_LMASK) input.Move(mouse(event.motion.x, event.motion.y));
            return;
        case SDL_MOUSEWHEEL:
            return input.Wheel(mouse(event.wheel.mouseX, event.wheel.mouseY), event.wheel.preciseY);
        case SDL_FINGERDOWN:
            return input.Down(OnCanvas(event.tfinger.x, event.tfinger.y), finger(event.tfinger));
        case SDL_FINGERMOTION:
            return input.Move(OnCanvas(event.tfinger.x, event.tfinger.y), finger(event.tfinger));
        case SDL_FINGERUP: return input.Up(OnCanvas(event.tfinger.x, event.tfinger.y), finger(event.tfinger));
        case SDL_TEXTINPUT: return input.Type(event.text.text);
        case SDL_KEYDOWN: return HandleKey(event.key.keysym.sym);
        default: return;
    }
}

void Window::HandleKey(int key) {
    switch (key) {
        case SDLK_ESCAPE:
        case SDLK_AC_BACK: return TheInput().Press(Input::Key::Back);
        case SDLK_RETURN:
        case SDLK_KP_ENTER: return TheInput().Press(Input::Key::Enter);
        case SDLK_BACKSPACE: return TheInput().Press(Input::Key::Erase);
        case SDLK_F1:
            if (!TheSettings().testerTools) return;
            if (!debugWindow) debugWindow = std::make_unique<DebugWindow>(window, graphics);
            debugWindow->shown = !debugWindow->shown;
            return;
        case SDLK_F11: {
            bool isFullscreen = SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN_DESKTOP;
            SDL_SetWindowFullscreen(window, isFullscreen ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
            return;
        }
        default: return;
    }
}
