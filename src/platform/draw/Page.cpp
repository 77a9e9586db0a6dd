#include "platform/draw/Page.h"

#include <SDL_image.h>
#ifdef __GLIBC__
#include <malloc.h>
#endif

#include "platform/base/Log.h"

namespace {
constexpr size_t MaxBytes = 80 << 20, MaxBytesBetweenScenes = 40 << 20;

std::vector<Page*> loaded;
uint64_t frame = 1, lastFreed = 0;
}

Page::Surface Page::Read() const {
    Surface surface(IMG_Load(file.c_str()), SDL_FreeSurface);
    if (!surface || surface->format->format == SDL_PIXELFORMAT_RGBA32) return surface;
    return {SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface};
}

const Texture& Page::GetTexture() {
    lastDrawn = frame;
    if (texture) return texture;
    Surface surface = coming.valid() ? coming.get() : Read();
    if (surface) {
        texture = Texture(surface->w, surface->h, surface->pixels);
    } else {
        LogError(file.string() + " is missing or damaged");
        texture = Texture({1, 1, std::vector<uint8_t>(4)});  // stays transparent and is not loaded again
    }
    if (std::ranges::find(loaded, this) == loaded.end()) loaded.push_back(this);
    return texture;
}

bool Page::ReadAhead(int frames) {
    lastDrawn = std::max(lastDrawn, frame + static_cast<uint64_t>(frames));
    if (texture) return true;
    if (!coming.valid()) coming = std::async(std::launch::async, [this] { return Read(); });
    return coming.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

void Page::FreeOldest(int unusedFrames, size_t maxBytes) {
    size_t bytes = 0;
    for (Page* page : loaded) bytes += page->texture.Bytes();
    while (bytes > maxBytes) {
        auto oldest = std::ranges::min_element(loaded, {}, &Page::lastDrawn);
        if ((*oldest)->lastDrawn + static_cast<uint64_t>(unusedFrames) > frame)
            break;  // all others are in use
        bytes -= (*oldest)->texture.Bytes();
        (*oldest)->texture = {};
        loaded.erase(oldest);
        lastFreed = frame;
    }
}

void Page::FreePreviousScene() { FreeOldest(2, MaxBytesBetweenScenes); }

void Page::EndFrame() {
    FreeOldest(10, MaxBytes);
#ifdef __GLIBC__
    if (frame == lastFreed + 120)
        // This takes as long as a frame, so it runs only once, when a change of scenes has settled.
        malloc_trim(0);
#endif
    ++frame;
}
