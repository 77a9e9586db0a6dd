#include "platform/device/Window.h"

#include <SDL.h>
#include <SDL_image.h>
#include <epoxy/gl.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>
#ifdef __GLIBC__
#include <malloc.h>
#endif

#include "platform/base/Log.h"
#include "platform/debug/DebugWindow.h"
#include "platform/device/Device.h"
#include "platform/draw/Painter.h"
#include "platform/draw/Renderer.h"
#include "platform/scene/Stage.h"

namespace {
constexpr Vec2 MinCanvas{1280, 720}, MaxCanvas{1600, 960};  // restaurants are drawn only up to this size
const Color Background = Color::FromHex("#2b0f24");         // dark plum

void StartVideo() {
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        throw std::runtime_error(std::string("no display: ") + SDL_GetError());
    if (!std::getenv("SDL_VIDEODRIVER") && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen")
        // SDL fell back to "offscreen", where nobody would see the game.
        throw std::runtime_error("no display; without one, only --screenshot FILE.png works");
}

// The room that the desktop has for a window below its title bar; none without a display.
std::optional<Vec2> DesktopRoom() {
    constexpr int TitleBarHeight = 40;
    SDL_Rect desktop{};
    std::string_view driver = SDL_GetCurrentVideoDriver();
    if (driver == "offscreen" || driver == "dummy" || SDL_GetDisplayUsableBounds(0, &desktop) != 0) return {};
    return Vec2{static_cast<float>(desktop.w), static_cast<float>(desktop.h - TitleBarHeight)};
}

// Whether a window stays black, flickers or is slow mostly depends on these.
void LogGraphics() {
    auto toText = [](const void* text) {  // null if the driver has failed
        return std::string(text ? static_cast<const char*>(text) : "unknown");
    };
    SDL_version sdl{};
    SDL_GetVersion(&sdl);
    const bool forcesEgl = SDL_GetHintBoolean(SDL_HINT_VIDEO_X11_FORCE_EGL, SDL_FALSE);
    Log("drawing with " + toText(glGetString(GL_RENDERER)) + ", version " + toText(glGetString(GL_VERSION)) +
        ", SDL " + std::to_string(sdl.major) + "." + std::to_string(sdl.minor) + "." + std::to_string(sdl.patch) +
        " on " + toText(SDL_GetCurrentVideoDriver()) + (forcesEgl ? " with EGL" : ""));
}
}

Window& TheWindow() {
    static Window window;
    return window;
}

Window::Window() : painter(std::make_unique<Painter>()), lastPainter(std::make_unique<Painter>()) {}
Window::~Window() = default;  // the system frees the window and the context when the program ends

Vec2 Window::InitialSize(Vec2 requested, std::optional<Vec2> room) {
    // On a 4K screen, the default size would look tiny.
    const float enlargement = room ? std::max(1.0f, room->y / 1080) : 1;
    if (requested.x <= 0) requested.x = 1280 * enlargement;
    if (requested.y <= 0) requested.y = 720 * enlargement;
    if (!room) return requested;
    return requested * std::min({1.0f, room->x / requested.x, room->y / requested.y});
}

void Window::Open(int width, int height, bool isFullScreen) {
    if (window) {
        SDL_SetWindowSize(window, width, height);
        return UpdateViewport();
    }
#ifdef __GLIBC__
    // Freed atlas pages should return their memory to the system. Unless the mmap threshold is fixed, glibc
    // raises it when an atlas page is freed, and keeps the memory of all later ones. Smaller blocks, which every
    // frame needs, stay in the heap: requesting them from the system each time would take longer than drawing.
    mallopt(M_MMAP_THRESHOLD, 1 << 18);
    mallopt(M_TRIM_THRESHOLD, 8 << 20);
    mallopt(M_ARENA_MAX, 1);  // otherwise, threads get heaps of their own, which keep freed memory, too
#endif
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // otherwise a touch would also arrive as a click
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_VIDEO_HIGHDPI_DISABLED, "0");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");  // a game that was put aside must not drain the battery
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");   // the click that focuses the window also counts
    SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");  // HandleCloseRequest() decides
    // X2Go has such an old GLX that using it would end the game with an error. EGL works there, too.
    if (std::getenv("X2GO_SESSION")) SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
    StartVideo();
    Vec2 size = InitialSize({static_cast<float>(width), static_cast<float>(height)}, DesktopRoom());
    width = static_cast<int>(size.x);
    height = static_cast<int>(size.y);
    auto createWindow = [&](int profile, int major, int minor) {
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // unused, and software drivers are faster without it
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, profile);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, major);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, minor);
        const int screenFlag = isFullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0;
        window =
            SDL_CreateWindow("Skillet Legend", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                             SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | screenFlag);
        if (window && (glContext = SDL_GL_CreateContext(window))) return true;
        if (window) SDL_DestroyWindow(std::exchange(window, nullptr));
        return false;
    };
    // SDL and the driver notice changed settings only when they start.
    auto restartAndCreateWindow = [&] {
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        StartVideo();
        return createWindow(SDL_GL_CONTEXT_PROFILE_ES, 3, 0);
    };
    if (!createWindow(SDL_GL_CONTEXT_PROFILE_CORE, 3, 3) && !createWindow(SDL_GL_CONTEXT_PROFILE_ES, 3, 0)) {
        // Some remote desktops, such as TightVNC, lack GLX, but EGL works there.
        SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
        if (!restartAndCreateWindow()) {
            const std::string problem =
                std::string("found neither OpenGL 3.3 nor OpenGL ES 3.0: ") + SDL_GetError();
            // The graphics chip may be too old. Mesa can draw without it.
            setenv("LIBGL_ALWAYS_SOFTWARE", "1", /*overwrite=*/1);
            if (!restartAndCreateWindow()) throw std::runtime_error(problem);
            LogWarning(problem + "; drawing without the graphics chip");
        }
    }
    SDL_SetWindowMinimumSize(window, 640, 360);  // half the smallest canvas
    SDL_Surface* icon = IMG_Load((TheDevice().AssetFolder() / "icon.png").c_str());
    SDL_SetWindowIcon(window, icon);  // null, if the file is missing, keeps the system's default icon
    SDL_FreeSurface(icon);
    InitRenderer();
    LogGraphics();
}

bool Window::IsFullScreen() const {
    return window && SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN_DESKTOP;
}

void Window::InitRenderer() {
    // Not adaptive vsync (-1): a screen that refreshes more than 60 times a second would tear in every frame.
    hasVsync = SDL_GL_SetSwapInterval(1) == 0;
    renderer = std::make_unique<Renderer>();
    UpdateViewport();
}

void Window::RecreateContext() {
    if (!window) return;
    debugWindow.reset();
    Texture::OnContextLost();  // marks all textures as lost, so that their owners create them again
    SDL_GL_DeleteContext(glContext);
    glContext = SDL_GL_CreateContext(window);
    if (!glContext)
        throw std::runtime_error(std::string("cannot create a new OpenGL context: ") + SDL_GetError());
    InitRenderer();
}

// The canvas is 720 high in wide windows and 1280 wide in narrow ones. In very wide or tall windows, the
// canvas ends at MaxCanvas, and the rest of the window is an empty border.
void Window::UpdateViewport() {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    windowPixels = {static_cast<float>(std::max(1, width)), static_cast<float>(std::max(1, height))};
    float pixelsPerUnit = std::min(windowPixels.x / MinCanvas.x, windowPixels.y / MinCanvas.y);
    Vec2 canvas{std::min(windowPixels.x / pixelsPerUnit, MaxCanvas.x),
                std::min(windowPixels.y / pixelsPerUnit, MaxCanvas.y)};
    Vec2 size{std::round(canvas.x * pixelsPerUnit), std::round(canvas.y * pixelsPerUnit)};
    Vec2 border = (windowPixels - size) / 2;
    viewport = {{std::floor(border.x), std::floor(border.y)}, size};
    TheDevice().canvasSize = canvas;
    TheDevice().safeArea = {canvas * -0.5f, canvas};  // all of it: desktops have no notch
}

int Window::BatchCount() const { return renderer ? renderer->batchCount : 0; }

Rect Window::ToPixels(Rect area) const {
    float pixelsPerUnit = viewport.size.x / TheDevice().canvasSize.x;
    Vec2 centre = viewport.Centre();  // the origin of the canvas
    return {{centre.x + area.origin.x * pixelsPerUnit,
             windowPixels.y - centre.y - (area.origin.y + area.size.y) * pixelsPerUnit},
            area.size * pixelsPerUnit};
}

bool Window::DrawFrame(Redraw redraw) {
    auto start = std::chrono::steady_clock::now();
    Vec2 canvas = TheDevice().canvasSize;
    std::swap(painter, lastPainter);
    painter->Begin(canvas, viewport.size.x / canvas.x);
    painter->DrawTree(TheStage().Root());
    // Remembers which atlas pages the scene shows, so that they are preloaded when it opens again. The persistent
    // nodes belong to no scene, so they are drawn afterwards.
    painter->MarkPagesShownIn(TheStage().SceneName());
    painter->DrawTree(TheStage().Persistent());
    // Once the debug window has been opened, every frame is drawn, even while the debug window is hidden.
    const bool hasChanged = needsRedraw || debugWindow || lastTextureCount != Texture::CreatedCount() ||
                            !painter->HasSameFrameAs(*lastPainter);
    if (!hasChanged && redraw == Redraw::IfChanged) return false;

    glClearColor(Background.r, Background.g, Background.b, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    renderer->Render(*painter, viewport);
    frameTimes.drawMilliseconds =
        std::chrono::duration<float, std::milli>(std::chrono::steady_clock::now() - start).count();
    if (debugWindow && debugWindow->shown) debugWindow->Draw();
    needsRedraw = Texture::LacksMipmaps();  // the next frame makes more mipmaps
    lastTextureCount = Texture::CreatedCount();
    return true;
}

void Window::Present() {
    glFlush();  // without a display, swapping doesn't flush, and frames would pile up
    SDL_GL_SwapWindow(window);
}

void Window::FinishDrawing() {
    uint32_t pixel = 0;  // reading a pixel waits until everything has been drawn
    glReadPixels(0, 0, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, &pixel);
}

Pixels Window::CaptureFrame() {
    do Draw();
    while (Texture::LacksMipmaps());  // only a few mipmaps are made per frame
    needsRedraw = true;               // because the captured frame is not presented
    Pixels picture{static_cast<int>(windowPixels.x), static_cast<int>(windowPixels.y), {}};
    size_t rowBytes = static_cast<size_t>(picture.width) * 4, height = static_cast<size_t>(picture.height);
    std::vector<uint8_t> bottomUp(rowBytes * height);
    glPixelStorei(GL_PACK_ALIGNMENT, 4);
    glReadPixels(0, 0, picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE, bottomUp.data());
    for (size_t i = 3; i < bottomUp.size(); i += 4) bottomUp[i] = 255;  // opaque
    for (size_t y = height; y-- > 0;)
        picture.rgba.insert(picture.rgba.end(), &bottomUp[y * rowBytes], &bottomUp[y * rowBytes] + rowBytes);
    return picture;
}

bool TakeScreenshot(const std::filesystem::path& file) {
    if (!TheWindow().IsOpen()) TheWindow().Open(1280, 720);
    return SavePng(TheWindow().CaptureFrame(), file);
}
