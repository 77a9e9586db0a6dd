#include "platform/device/Window.h"

#include <SDL.h>
#include <epoxy/gl.h>
#ifdef __GLIBC__
#include <malloc.h>
#endif

#include <stdexcept>

#include "platform/debug/DebugWindow.h"
#include "platform/device/Device.h"
#include "platform/draw/Painter.h"
#include "platform/draw/Renderer.h"
#include "platform/scene/Stage.h"

namespace {
constexpr Vec2 MinCanvas{1280, 720}, MaxCanvas{1600, 960};  // canvas units; nothing is drawn beyond them
const Color Background = Color::Hex("#2b0f24");             // plum, like all shadows in the drawings

// Shrinks the wanted size if the desktop has no room for it and the title bar. Without a screen, where
// screenshots are taken, any size fits.
Vec2 FitScreen(Vec2 wanted) {
    constexpr float TitleBarHeight = 40;
    SDL_Rect room{};
    std::string_view driver = SDL_GetCurrentVideoDriver();
    if (driver == "offscreen" || driver == "dummy" || SDL_GetDisplayUsableBounds(0, &room) != 0)
        return wanted;
    return wanted * std::min({1.0f, static_cast<float>(room.w) / wanted.x,
                              (static_cast<float>(room.h) - TitleBarHeight) / wanted.y});
}
}

Window& TheWindow() {
    static Window window;
    return window;
}

Window::Window() : painter(std::make_unique<Painter>()), before(std::make_unique<Painter>()) {}
Window::~Window() = default;  // the system frees the window and its graphics when the program ends

void Window::Open(int width, int height) {
    if (window) return SDL_SetWindowSize(window, width, height), Measure();
#ifdef __GLIBC__
    // Freed atlas pages should return their memory to the system. Without a fixed threshold, the allocator
    // raises it with each freed page and then keeps them all. The smaller blocks that every frame needs stay
    // in the heap, because requesting them from the system each time takes longer than drawing.
    mallopt(M_MMAP_THRESHOLD, 1 << 18);
    mallopt(M_TRIM_THRESHOLD, 8 << 20);
    mallopt(M_ARENA_MAX, 1);
#endif
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_VIDEO_HIGHDPI_DISABLED, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // the click that focuses the window also counts
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        throw std::runtime_error(std::string("no screen: ") + SDL_GetError());
    if (!std::getenv("SDL_VIDEODRIVER") && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen")
        throw std::runtime_error("no screen");  // the game would run where nobody sees it
    Vec2 size = FitScreen({static_cast<float>(width), static_cast<float>(height)});
    width = static_cast<int>(size.x), height = static_cast<int>(size.y);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // unused, and software drivers are faster without it
    auto create = [&](int profile, int major, int minor) {
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, profile);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, major);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, minor);
        window = SDL_CreateWindow("Skillet Legend", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width,
                                  height, SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
        if (window && (graphics = SDL_GL_CreateContext(window))) return true;
        if (window) SDL_DestroyWindow(std::exchange(window, nullptr));
        return false;
    };
    if (!create(SDL_GL_CONTEXT_PROFILE_CORE, 3, 3) && !create(SDL_GL_CONTEXT_PROFILE_ES, 3, 0))
        throw std::runtime_error(std::string("no OpenGL 3.3 here: ") + SDL_GetError());
    SDL_SetWindowMinimumSize(window, 640, 360);
    MakeGraphics();
}

void Window::MakeGraphics() {
    hasVsync = SDL_GL_SetSwapInterval(-1) == 0 || SDL_GL_SetSwapInterval(1) == 0;
    renderer = std::make_unique<Renderer>();
    Measure();
}

void Window::RecreateContext() {
    if (!window) return;
    debugWindow.reset();
    Texture::ContextLost();
    SDL_GL_DeleteContext(graphics);
    graphics = SDL_GL_CreateContext(window);
    if (!graphics)
        throw std::runtime_error(std::string("the graphics card does not come back: ") + SDL_GetError());
    MakeGraphics();
}

// The canvas is 720 high on wide windows and 1280 wide on narrow ones.
void Window::Measure() {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    pixels = {static_cast<float>(std::max(1, width)), static_cast<float>(std::max(1, height))};
    float pixelsPerUnit = std::min(pixels.x / MinCanvas.x, pixels.y / MinCanvas.y);
    Vec2 canvas{std::min(pixels.x / pixelsPerUnit, MaxCanvas.x), std::min(pixels.y / pixelsPerUnit, MaxCanvas.y)};
    Vec2 filled{std::round(canvas.x * pixelsPerUnit), std::round(canvas.y * pixelsPerUnit)};
    Vec2 border = (pixels - filled) / 2;
    onScreen = {{std::floor(border.x), std::floor(border.y)}, filled};
    TheDevice().canvas = canvas;
    TheDevice().safeArea = {canvas * -0.5f, canvas};
}

int Window::Batches() const { return renderer ? renderer->batches : 0; }

Rect Window::OnScreen(Rect canvas) const {
    float pixelsPerUnit = onScreen.size.x / TheDevice().canvas.x;
    Vec2 middle = onScreen.Centre();
    return {{middle.x + canvas.origin.x * pixelsPerUnit,
             pixels.y - middle.y - (canvas.origin.y + canvas.size.y) * pixelsPerUnit},
            canvas.size * pixelsPerUnit};
}

bool Window::DrawIf(bool always) {
    auto start = std::chrono::steady_clock::now();
    Vec2 canvas = TheDevice().canvas;
    std::swap(painter, before);
    painter->Begin(canvas, onScreen.size.x / canvas.x);
    painter->DrawTree(TheStage().Root());
    painter->MarkPagesShownIn(TheStage().SceneName());
    painter->DrawTree(TheStage().Persistent());
    const bool hasChanged =
        isStale || debugWindow || texturesBefore != Texture::MadeSoFar() || !painter->ShowsTheSameAs(*before);
    if (!hasChanged && !always) return false;

    glClearColor(Background.r, Background.g, Background.b, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    renderer->Show(*painter, onScreen);
    frameTimes.drawing =
        std::chrono::duration<float, std::milli>(std::chrono::steady_clock::now() - start).count();
    if (debugWindow && debugWindow->shown) debugWindow->Draw();
    isStale = Texture::LacksMipmaps();
    texturesBefore = Texture::MadeSoFar();
    return true;
}

void Window::Present() {
    glFlush();  // without a screen, swapping doesn't flush, and frames would pile up
    SDL_GL_SwapWindow(window);
}

void Window::Finish() {
    uint32_t pixel = 0;  // reading a pixel is the only wait that software drivers honour
    glReadPixels(0, 0, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, &pixel);
}

Pixels Window::Photograph() {
    do Draw();
    while (Texture::LacksMipmaps());
    isStale = true;  // this frame was never shown
    Pixels picture{static_cast<int>(pixels.x), static_cast<int>(pixels.y), {}};
    size_t row = static_cast<size_t>(picture.width) * 4, height = static_cast<size_t>(picture.height);
    std::vector<uint8_t> bottomUp(row * height);
    glPixelStorei(GL_PACK_ALIGNMENT, 4);
    glReadPixels(0, 0, picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE, bottomUp.data());
    for (size_t i = 3; i < bottomUp.size(); i += 4) bottomUp[i] = 255;
    for (size_t y = height; y-- > 0;)
        picture.rgba.insert(picture.rgba.end(), &bottomUp[y * row], &bottomUp[y * row] + row);
    return picture;
}

bool Screenshot(const std::filesystem::path& file) {
    if (!TheWindow().IsOpen()) TheWindow().Open(1280, 720);
    return SavePng(TheWindow().Photograph(), file);
}
