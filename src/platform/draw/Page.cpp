#include "platform/draw/Page.h"

#include "platform/base/Log.h"

namespace {
constexpr size_t MostBytes = 384 << 20;

std::vector<Page*> loaded;
uint64_t frame = 1;
}

std::optional<Pixels> Page::Read() const { return LoadPicture(file); }

const Texture& Page::Ready() {
    lastDrawn = frame;
    if (texture) return texture;
    std::optional<Pixels> pixels = coming.valid() ? coming.get() : Read();
    if (!pixels) {
        LogError(file.string() + " is missing or damaged");
        pixels = Pixels{1, 1, std::vector<uint8_t>(4)};  // nothing shows, and nobody asks again
    }
    texture = Texture(*pixels, true);
    if (std::ranges::find(loaded, this) == loaded.end()) loaded.push_back(this);
    return texture;
}

bool Page::ReadAhead() {
    if (texture) return true;
    if (!coming.valid()) coming = std::async(std::launch::async, [this] { return Read(); });
    if (coming.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return false;
    Ready();
    return true;
}

void Page::FreeOldest() {
    size_t bytes = 0;
    for (Page* page : loaded) bytes += page->texture.Bytes();
    while (bytes > MostBytes) {
        auto oldest = std::ranges::min_element(loaded, {}, &Page::lastDrawn);
        if ((*oldest)->lastDrawn + 60 > frame) break;  // all of it is in use
        bytes -= (*oldest)->texture.Bytes();
        (*oldest)->texture = {};
        loaded.erase(oldest);
    }
    ++frame;
}
