// The part of Window that handles events from the system: touches, keys, and changes of the window itself.
#include <SDL.h>

#include <memory>
#include <utility>

#include "platform/debug/DebugWindow.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/device/Window.h"
#include "platform/draw/Painter.h"
#include "platform/draw/Renderer.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/TextInput.h"

Vec2 Window::FractionToCanvas(float x, float y) const {
    Vec2 pixel = Vec2{x, 1 - y} * windowPixels - viewport.origin;  // with y up
    return Vec2{pixel.x / viewport.size.x - 0.5f, pixel.y / viewport.size.y - 0.5f} * TheDevice().canvasSize;
}

bool Window::HandleEvents() {
    SDL_Event event;
    bool hadEvents = false;
    for (; SDL_PollEvent(&event); hadEvents = true) HandleEvent(event);
    SwitchTextInput();
    ReportTextField();
    return hadEvents;
}

// Input methods, for example for Japanese, are only active while a text field has the focus.
void Window::SwitchTextInput() {
    const bool isNeeded = TheInput().focusedInput || debugWindow;
    if (isNeeded == SDL_IsTextInputActive()) return;
    if (isNeeded) SDL_StartTextInput();
    else SDL_StopTextInput();
}

// Input methods show their suggestions right below the text field, and an on-screen keyboard should not cover it. The
// field moves while its popup opens.
void Window::ReportTextField() {
    if (!TheInput().focusedInput) return;
    const Node& field = TheInput().focusedInput->node();
    int width = 0;  // in SDL's units, which are larger than pixels if Wayland enlarges the desktop
    SDL_GetWindowSize(window, &width, nullptr);
    const float unitsPerPixel = static_cast<float>(width) / windowPixels.x;
    const Vec2 corner = ToPixels({field.ToCanvas() * field.Bounds().origin, {}}).origin * unitsPerPixel;
    if (std::exchange(textFieldCorner, corner) == corner) return;
    const SDL_Rect area{static_cast<int>(corner.x), static_cast<int>(corner.y), 1, 1};  // Wayland forgets empty ones
    SDL_SetTextInputRect(&area);
}

void Window::WaitForPlayer() {
    if (inBackground) return;
    SetInBackground(true);
    waitsForPlayer = true;
}

void Window::SetInBackground(bool isInBackground) {
    waitsForPlayer = false;
    if (std::exchange(inBackground, isInBackground) == isInBackground) return;
    if (isInBackground) TheInput().CancelTouches();
    // All handlers are called, even if one throws.
    for (auto& handler : TheDevice().onBackgroundChange)
        Stage::CallAndLogErrors(nullptr, [&] { handler(isInBackground); });
}

void Window::Close() {
    SetInBackground(true);
    TheDevice().Quit();
}

void Window::HandleCloseRequest() {
    if (waitsForPlayer) SetInBackground(false);  // the player is back
    bool staysOpen = false;
    if (!inBackground && TheDevice().keepsWindowOpen)
        Stage::CallAndLogErrors(nullptr, [&] { staysOpen = TheDevice().keepsWindowOpen(); });
    if (!staysOpen) Close();
}

static void Paste() {
    SDL_FlushEvent(SDL_TEXTINPUT);  // with a Cyrillic layout, Ctrl+V also sends a letter
    char* text = SDL_GetClipboardText();
    TheInput().Type(text);
    SDL_free(text);
}

void Window::HandleEvent(const SDL_Event& event) {
    auto mousePosition = [this](int x, int y) {
        int width = 1, height = 1;
        SDL_GetWindowSize(window, &width, &height);
        return FractionToCanvas(static_cast<float>(x) / static_cast<float>(width),
                                static_cast<float>(y) / static_cast<float>(height));
    };
    auto fingerNumber = [](const SDL_TouchFingerEvent& touch) {  // at least 1, because the mouse counts as finger 0
        return static_cast<int>(touch.fingerId % 1000) + 1;  // SDL's IDs may not fit into an int
    };
    const bool isFromPlayer = event.type == SDL_MOUSEMOTION || event.type == SDL_MOUSEBUTTONDOWN ||
                              event.type == SDL_KEYDOWN || event.type == SDL_FINGERDOWN;
    if (waitsForPlayer && isFromPlayer) SetInBackground(false);
    if (debugWindow && debugWindow->HandleEvent(event)) return;
    Input& input = TheInput();
    switch (event.type) {
        case SDL_QUIT: return Close();  // the system ends the game, for example with SIGTERM
        case SDL_WINDOWEVENT:
            needsRedraw = true;
            switch (event.window.event) {
                case SDL_WINDOWEVENT_SIZE_CHANGED: return UpdateViewport();
                // Minimising takes the focus away, but a window that reappears doesn't always get it back.
                case SDL_WINDOWEVENT_FOCUS_LOST: return SetInBackground(true);
                case SDL_WINDOWEVENT_FOCUS_GAINED: return SetInBackground(false);
                case SDL_WINDOWEVENT_CLOSE: return HandleCloseRequest();
                default: return;
            }
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button == SDL_BUTTON_LEFT)
                input.Down(mousePosition(event.button.x, event.button.y));
            return;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT)
                input.Up(mousePosition(event.button.x, event.button.y));
            return;
        case SDL_MOUSEMOTION:
            if (event.motion.state & SDL_BUTTON_LMASK)
                input.Move(mousePosition(event.motion.x, event.motion.y));
            return;
        case SDL_MOUSEWHEEL:
            if (inBackground) return;  // otherwise, lists would jump when the player comes back
            return input.Wheel(mousePosition(event.wheel.mouseX, event.wheel.mouseY),
                               {-event.wheel.preciseX, event.wheel.preciseY});
        case SDL_FINGERDOWN:
            return input.Down(FractionToCanvas(event.tfinger.x, event.tfinger.y), fingerNumber(event.tfinger));
        case SDL_FINGERMOTION:
            return input.Move(FractionToCanvas(event.tfinger.x, event.tfinger.y), fingerNumber(event.tfinger));
        case SDL_FINGERUP:
            return input.Up(FractionToCanvas(event.tfinger.x, event.tfinger.y), fingerNumber(event.tfinger));
        case SDL_TEXTINPUT: return input.Type(event.text.text);
        case SDL_TEXTEDITING:      // from an input method that is still composing the text
            textFieldCorner = {};  // is reported again: SDL passes nothing on while the window has no focus
            return input.Type(event.edit.text, /*isFinished=*/false);
        case SDL_KEYDOWN:
            // A held key erases more text, but Esc and F11 would switch back and forth.
            if (event.key.repeat && event.key.keysym.sym != SDLK_BACKSPACE) return;
            if (event.key.keysym.mod & KMOD_CTRL &&
                (event.key.keysym.sym == SDLK_v || event.key.keysym.scancode == SDL_SCANCODE_V))
                return Paste();
            return HandleKey(event.key.keysym.sym);
        default: return;
    }
}

void Window::HandleKey(int key) {
    switch (key) {
        case SDLK_ESCAPE:
        case SDLK_AC_BACK: return TheInput().Press(Input::Key::Back);
        case SDLK_RETURN:
        case SDLK_KP_ENTER: return TheInput().Press(Input::Key::Enter);
        case SDLK_BACKSPACE: return TheInput().Press(Input::Key::Backspace);
        case SDLK_F1:
            if (!TheSettings().testerTools) return;
            if (!debugWindow) debugWindow = std::make_unique<DebugWindow>(window, glContext);
            debugWindow->shown = !debugWindow->shown;
            return;
        case SDLK_F11:
            SDL_SetWindowFullscreen(window, IsFullScreen() ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
            return;
        default: return;
    }
}
