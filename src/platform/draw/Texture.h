// Pixels on the graphics card. They go with their owner; when the graphics context was lost, it reads as empty and
// whoever made it makes it again.
#pragma once
#include <cstdint>
#include <memory>
#include <utility>

#include "platform/base/Vec2.h"
#include "platform/device/PictureFile.h"

class Texture {
  public:
    Texture() = default;
    Texture(int width, int height, const void* rgba);  // rows from the top, colours multiplied by their opacity
    explicit Texture(const Pixels& premultiplied)
        : Texture(premultiplied.width, premultiplied.height, premultiplied.rgba.data()) {}
    Texture(Texture&& other) noexcept { *this = std::move(other); }
    Texture& operator=(Texture&& other) noexcept;
    ~Texture();

    explicit operator bool() const { return id != 0 && context == currentContext; }
    Vec2 Size() const { return size; }  // pixels
    size_t Bytes() const { return static_cast<size_t>(size.x * size.y) * 4 + (half ? half->Bytes() : 0); }

    // For the next triangles. Copy 1 has half the size, 2 a quarter ...; they are made when first wanted, as most sheets
    // never need them, and a few in each frame: what springs in is small for a moment only. Until then the next larger one
    // stands in.
    void Use(int copy) const;
    static void BeginFrame() { copiesLeft = CopiesAFrame; }
    static bool LacksCopies() { return copiesLeft < 0; }  // another frame will look better

    static void ContextLost() { ++currentContext; }
    static uint64_t MadeSoFar() { return made; }  // tells whether any shows something else than before

  private:
    Texture Halved() const;  // made by the graphics card, while a frame is drawn

    static constexpr int CopiesAFrame = 6;
    static inline int copiesLeft = CopiesAFrame;

    uint32_t id = 0;
    Vec2 size;
    int context = 0;
    mutable std::unique_ptr<Texture> half;  // the next copy
    static inline int currentContext = 1;
    static inline uint64_t made = 0;
};
