#include "platform/draw/Page.h"

#include <SDL_image.h>

#include <algorithm>
#include <chrono>
#include <vector>
#ifdef __GLIBC__
#include <malloc.h>
#endif

#include "platform/base/Log.h"

namespace {
constexpr size_t MaxBytes = 80 << 20, MaxBytesDuringPreload = 40 << 20;  // of all atlas pages together
// Pages drawn this recently are never freed. While a scene loads, these are the pages of the loading screen.
constexpr int RecentFrames = 10, RecentFramesDuringPreload = 2;

std::vector<Page*> loadedPages;
uint64_t currentFrame = 1;
uint64_t lastFreeingFrame = 0;  // the last frame in which a page was freed
}

Page::Surface Page::Load() const {
    Surface surface(IMG_Load(file.c_str()), SDL_FreeSurface);
    if (!surface || surface->format->format == SDL_PIXELFORMAT_RGBA32) return surface;
    return {SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface};
}

const Texture& Page::GetTexture() {
    lastNeededFrame = currentFrame;
    if (texture) return texture;
    Surface surface = loading.valid() ? loading.get() : Load();  // get() waits if Preload is still at work
    if (surface) {
        texture = Texture(surface->w, surface->h, surface->pixels);
    } else {
        LogError(file.string() + " is missing or damaged");
        texture = Texture({1, 1, std::vector<uint8_t>(4)});  // transparent; saves reading the file in every frame
    }
    if (std::ranges::find(loadedPages, this) == loadedPages.end()) loadedPages.push_back(this);
    return texture;
}

bool Page::Preload(int keepFrames) {
    // A frame in the future, so that FreeOldest keeps the page until then.
    lastNeededFrame = std::max(lastNeededFrame, currentFrame + static_cast<uint64_t>(keepFrames));
    if (texture) return true;
    if (!loading.valid()) loading = std::async(std::launch::async, [this] { return Load(); });
    return loading.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

void Page::FreeOldest(int recentFrames, size_t maxBytes) {
    size_t bytes = 0;
    for (Page* page : loadedPages) bytes += page->texture.Bytes();
    while (bytes > maxBytes) {
        auto oldest = std::ranges::min_element(loadedPages, {}, &Page::lastNeededFrame);
        if ((*oldest)->lastNeededFrame + static_cast<uint64_t>(recentFrames) > currentFrame)
            break;  // the other pages were needed even later
        bytes -= (*oldest)->texture.Bytes();
        (*oldest)->texture = {};
        loadedPages.erase(oldest);
        lastFreeingFrame = currentFrame;
    }
}

void Page::FreeUndrawn() { FreeOldest(RecentFramesDuringPreload, MaxBytesDuringPreload); }

void Page::EndFrame() {
    FreeOldest(RecentFrames, MaxBytes);
#ifdef __GLIBC__
    // Returns freed memory to the system. That takes as long as a whole frame, so it happens only once, a
    // while after pages were last freed.
    constexpr int TrimDelayFrames = 120;
    if (currentFrame == lastFreeingFrame + TrimDelayFrames) malloc_trim(0);
#endif
    ++currentFrame;
}
