// The window of the game: fingers and keys go in, pictures come out. Without a screen (SDL_VIDEODRIVER=offscreen) it
// draws all the same. It is opened by whoever draws first: a game that nobody looks at needs neither window nor card.
#pragma once
#include <filesystem>
#include <memory>

#include "platform/base/Vec2.h"
#include "platform/device/PictureFile.h"

struct SDL_Window;
union SDL_Event;
class Painter;
class Renderer;
class Tester;

class Window {
  public:
    Window();
    ~Window();

    void Open(int width, int height);
    bool IsOpen() const { return window != nullptr; }
    bool IsHidden() const { return hidden; }  // minimised or covered by the system, not just without focus

    bool HandleEvents();           // true if there were any
    void Draw() { DrawIf(true); }  // the running game as it stands
    // False if the screen shows just that already: then it keeps its picture.
    bool DrawNews() { return DrawIf(false); }
    void Show();    // what was drawn; waits for the screen if it can
    void Finish();  // waits until all is really drawn, for measurements
    bool WaitsForScreen() const { return waits; }
    int Batches() const;               // sent in the last frame
    Rect OnScreen(Rect canvas) const;  // in pixels, downwards
    Pixels Photograph();               // draws and reads it back

    struct Milliseconds {
        float steps = 0, drawing = 0;  // of the last frame
    } took;

    void RenewGraphics();  // as if the system had taken the graphics card away and given it back

  private:
    bool DrawIf(bool evenTheSame);
    void MakeGraphics();
    void Measure();
    void Hide(bool now);
    void Handle(const SDL_Event& event);
    void HandleKey(int key);
    Vec2 OnCanvas(float x, float y) const;  // from parts of the window, 0 to 1, downwards

    SDL_Window* window = nullptr;
    void* graphics = nullptr;
    std::unique_ptr<Painter> painter, before;  // this frame and the last one
    uint64_t texturesBefore = 0;
    std::unique_ptr<Renderer> renderer;
    std::unique_ptr<Tester> tester;  // from the first F1 on
    Vec2 pixels;                     // of the window
    Rect onScreen;                   // the part the game fills; very wide or high windows have a rim
    bool hidden = false, waits = false, isStale = true;  // the system wants a new picture
};

Window& TheWindow();

bool Screenshot(const std::filesystem::path& file);  // a PNG of the running game; opens the window if need be
