// One page of the texture atlases. It is loaded when something on it is drawn, or earlier in the background.
// When all pages together need too much memory, those not drawn for the longest time are freed.
#pragma once
#include <filesystem>
#include <future>
#include <memory>

#include "platform/draw/Texture.h"

struct SDL_Surface;

class Page {
  public:
    explicit Page(std::filesystem::path picture) : file(std::move(picture)) {}

    const Texture& GetTexture();  // loads the texture now if necessary
    bool IsReady() const { return static_cast<bool>(texture); }
    // Loads in the background. Returns true once drawing no longer has to wait for the disk. The page then
    // stays in memory for `frames` frames, even if it is not drawn.
    bool ReadAhead(int frames = 0);

    static void EndFrame();
    static void FreePreviousScene();  // frees the previous scene's pages early, to make room for the next ones

    // Remembers which scenes have shown this page. They load it in advance next time, so that their windows
    // open without waiting for pictures.
    void MarkShownIn(const std::string& scene) { scenes |= Mark(scene); }
    bool WasShownIn(const std::string& scene) const { return scenes & Mark(scene); }

  private:
    using Surface = std::shared_ptr<SDL_Surface>;  // not Pixels, because copying a page is slow
    Surface Read() const;
    // Frees pages that were not drawn for `unusedFrames`, until all together need at most `maxBytes`.
    static void FreeOldest(int unusedFrames, size_t maxBytes);
    static uint64_t Mark(const std::string& scene) { return 1ull << std::hash<std::string>()(scene) % 64; }

    std::filesystem::path file;
    Texture texture;
    std::future<Surface> coming;
    uint64_t lastDrawn = 0;
    uint64_t scenes = 0;
};
