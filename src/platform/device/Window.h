// The game's window. It receives touches and keys and shows the frames. It can also draw without a screen
// (SDL_VIDEODRIVER=offscreen). It opens only when something has to be drawn, so a game that nobody watches
// needs neither a window nor a graphics card.
#pragma once
#include <filesystem>
#include <memory>

#include "platform/base/Vec2.h"
#include "platform/device/PictureFile.h"

struct SDL_Window;
union SDL_Event;
class Painter;
class Renderer;
class DebugWindow;

class Window {
  public:
    Window();
    ~Window();

    void Open(int width, int height);
    bool IsOpen() const { return window != nullptr; }
    bool IsHidden() const { return hidden; }  // minimised or covered by the system, not just without focus

    bool HandleEvents();           // true if there were any
    void Draw() { DrawIf(true); }  // the game in its current state
    // Returns false and draws nothing if the screen already shows the same picture.
    bool DrawIfChanged() { return DrawIf(false); }
    void Present();  // shows the last drawn frame; waits for the screen if possible
    void Finish();   // waits until drawing has finished, for measurements
    bool HasVsync() const { return hasVsync; }
    int Batches() const;               // in the last frame
    Rect OnScreen(Rect canvas) const;  // converts canvas units to pixels, y down
    Pixels Photograph();               // draws a frame and reads it back

    struct FrameTimes {
        float steps = 0, drawing = 0;  // of the last frame
    } frameTimes;

    void RecreateContext();  // simulates the loss of the graphics context

  private:
    bool DrawIf(bool always);
    void MakeGraphics();
    void Measure();
    void Hide(bool isHidden);
    void Handle(const SDL_Event& event);
    void HandleKey(int key);
    Vec2 OnCanvas(float x, float y) const;  // from fractions of the window size, y down

    SDL_Window* window = nullptr;
    void* graphics = nullptr;
    std::unique_ptr<Painter> painter, before;  // this frame and the last one
    uint64_t texturesBefore = 0;
    std::unique_ptr<Renderer> renderer;
    std::unique_ptr<DebugWindow> debugWindow;  // created when F1 is first pressed
    Vec2 pixels;                               // of the window
    Rect onScreen;  // the area the game fills; very wide or high windows have borders
    bool hidden = false, hasVsync = false, isStale = true;  // isStale: the system wants a new picture
};

Window& TheWindow();

bool Screenshot(const std::filesystem::path& file);  // a PNG of the running game; opens the window if need be
