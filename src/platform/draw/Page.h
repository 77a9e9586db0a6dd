// A page of a texture atlas. It is loaded when something on it is drawn, or earlier in the background. If all
// pages together need too much memory, the least recently drawn ones are freed.
#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <future>
#include <memory>
#include <string>
#include <utility>

#include "platform/draw/Texture.h"

struct SDL_Surface;

class Page {
  public:
    explicit Page(std::filesystem::path pictureFile) : file(std::move(pictureFile)) {}

    const Texture& GetTexture();  // loads the page now if it isn't loaded yet, which may delay the frame
    // Only GetTexture uploads the page to the graphics card; Preload just reads the file.
    bool IsUploaded() const { return static_cast<bool>(texture); }
    // Loads the page in the background. Returns true once drawing no longer has to wait for the disk. The
    // page stays in memory for at least `keepFrames`, even if it is not drawn.
    bool Preload(int keepFrames = 0);

    static void EndFrame();     // call it after every frame; frees pages if they need too much memory
    static void FreeUndrawn();  // frees more than EndFrame, so that Pictures::Preload has room for new pages

    // Remembers that the scene has shown this page. When the scene is loaded again, Pictures::Preload includes the
    // page, so that popups, which are not in the scene yet, open without waiting for their pictures.
    void MarkShownIn(const std::string& scene) { sceneBits |= BitOf(scene); }
    bool WasShownIn(const std::string& scene) const { return sceneBits & BitOf(scene); }

  private:
    using Surface = std::shared_ptr<SDL_Surface>;  // the file's pixels; converting them to `Pixels` would be slow
    Surface Load() const;
    // Frees the least recently drawn pages until all together need at most `maxBytes`, but keeps those drawn
    // in the last `recentFrames`.
    static void FreeOldest(int recentFrames, size_t maxBytes);
    // Two scenes may share a bit; then a few pages are preloaded for nothing.
    static uint64_t BitOf(const std::string& scene) { return 1ull << std::hash<std::string>()(scene) % 64; }

    std::filesystem::path file;
    Texture texture;
    std::future<Surface> loading;
    uint64_t lastNeededFrame = 0;  // frame number; it lies in the future while Preload keeps the page
    uint64_t sceneBits = 0;        // one for each scene that has shown the page
};
