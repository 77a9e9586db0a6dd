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
    // In the background; true when Ready will not wait for the disk. Stays for so many frames, drawn or not.
    bool ReadAhead(int frames = 0);

    static void EndFrame();
    static void FreeCovered();  // those of the scene before, at once: the next ones need their room

    // What a scene showed before, it will show again: its windows then open without waiting for their pictures.
    void ShownIn(const std::string& scene) { scenes |= Mark(scene); }
    bool WasShownIn(const std::string& scene) const { return scenes & Mark(scene); }

  private:
    using Surface = std::shared_ptr<SDL_Surface>;  // not Pixels: each copy of a sheet takes a while
    Surface Read() const;
    static void FreeOldest(int unused, size_t most);  // not drawn for so many frames, while all take more than that
    static uint64_t Mark(const std::string& scene) { return 1ull << std::hash<std::string>()(scene) % 64; }

    std::filesystem::path file;
    Texture texture;
    std::future<Surface> coming;
    uint64_t lastDrawn = 0;
    uint64_t scenes = 0;
};
