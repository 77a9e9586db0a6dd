// One sheet of the atlases. It is read when something on it is drawn, or ahead of that in the background; the sheets
// drawn longest ago are freed when all together take too much room.
#pragma once
#include <filesystem>
#include <future>
#include <memory>

#include "platform/draw/Texture.h"

struct SDL_Surface;

class Page {
  public:
    explicit Page(std::filesystem::path picture) : file(std::move(picture)) {}

    const Texture& Ready();  // at once: waits if it must
    bool IsReady() const { return static_cast<bool>(texture); }
    bool ReadAhead();  // in the background; true when Ready will not wait for the disk

    static void FreeOldest();  // after each frame

  private:
    using Surface = std::shared_ptr<SDL_Surface>;  // not Pixels: each copy of a sheet takes a while
    Surface Read() const;

    std::filesystem::path file;
    Texture texture;
    std::future<Surface> coming;
    uint64_t lastDrawn = 0;
};
