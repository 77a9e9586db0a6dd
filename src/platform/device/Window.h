// The game's window: it passes touches and keys on to Input, and draws the frames. With
// SDL_VIDEODRIVER=offscreen it draws without a display. Tests that draw nothing never open it, so they need no
// graphics driver.
#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <optional>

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

    // Only resizes an open window. Throws without a display or OpenGL.
    void Open(int width, int height, bool isFullScreen = false);
    // The size of a new window. Where `requested` is 0, it is 1280 x 720, or more on screens beyond Full HD. Shrinks the
    // window if it doesn't fit into `room`; without a display, there is no `room`, and any size fits.
    static Vec2 InitialSize(Vec2 requested, std::optional<Vec2> room);
    bool IsOpen() const { return window != nullptr; }
    bool IsFullScreen() const;
    // True while the game is minimised or waits for the player, while they use another window, and once they have closed
    // the game.
    bool IsInBackground() const { return inBackground; }
    void WaitForPlayer();  // stays in the background until the player uses the mouse, the keyboard or the touchscreen

    bool HandleEvents();  // true if there were any
    // Draws a frame; Present then shows it.
    void Draw() { DrawFrame(Redraw::Always); }
    // Returns false and draws nothing if the frame would look the same as the last one.
    bool DrawIfChanged() { return DrawFrame(Redraw::IfChanged); }
    void Present();        // shows the last drawn frame; waits for vsync if the driver supports it
    void FinishDrawing();  // waits until the driver has drawn everything; for benchmarks
    bool HasVsync() const { return hasVsync; }
    int BatchCount() const;          // in the last frame; see Renderer.h
    Rect ToPixels(Rect area) const;  // from canvas units to pixels of the window, y down
    Pixels CaptureFrame();           // draws a frame and reads its pixels back

    struct FrameTimes {              // how long the last frame took
        float stepMilliseconds = 0;  // running the steps of the game; set by the main loop
        float drawMilliseconds = 0;
    } frameTimes;

    void RecreateContext();  // for tests and benchmarks: simulates the loss of the OpenGL context

  private:
    enum class Redraw { Always, IfChanged };
    bool DrawFrame(Redraw redraw);  // false if nothing was drawn
    void InitRenderer();
    void UpdateViewport();
    void SetInBackground(bool isInBackground);
    void HandleCloseRequest();
    void Close();
    void HandleEvent(const SDL_Event& event);
    void HandleKey(int key);
    void SwitchTextInput();
    void ReportTextField();
    Vec2 FractionToCanvas(float x, float y) const;  // from fractions of the window's size, y down

    SDL_Window* window = nullptr;
    void* glContext = nullptr;
    std::unique_ptr<Painter> painter, lastPainter;  // what this frame and the last one draw
    uint64_t lastTextureCount = 0;                  // Texture::CreatedCount() after the last frame
    std::unique_ptr<Renderer> renderer;
    std::unique_ptr<DebugWindow> debugWindow;  // created when F1 is first pressed
    Vec2 textFieldCorner;                      // last reported to the system
    Vec2 windowPixels;                         // size of the window in pixels
    // The part of the window that the game fills, in pixels with y up. Very wide or tall windows have borders.
    Rect viewport;
    bool inBackground = false, waitsForPlayer = false, hasVsync = false;
    bool needsRedraw = true;  // DrawIfChanged draws the next frame even if the scene is the same
};

Window& TheWindow();

bool TakeScreenshot(const std::filesystem::path& file);  // saves a frame as PNG; opens the window if necessary
