// A texture on the graphics card, freed with this object. When the OpenGL context is lost, the texture counts
// as empty, and its owner has to create it again.
#pragma once
#include <cstdint>
#include <memory>
#include <utility>

#include "platform/base/Vec2.h"
#include "platform/device/PictureFile.h"

class Texture {
  public:
    Texture() = default;
    Texture(int width, int height, const void* rgba);  // rows from the top, colours premultiplied
    explicit Texture(const Pixels& premultiplied)
        : Texture(premultiplied.width, premultiplied.height, premultiplied.rgba.data()) {}
    Texture(Texture&& other) noexcept { *this = std::move(other); }
    Texture& operator=(Texture&& other) noexcept;
    ~Texture();

    explicit operator bool() const { return id != 0 && context == currentContext; }
    Vec2 Size() const { return size; }  // pixels
    size_t Bytes() const {
        return static_cast<size_t>(size.x * size.y) * 4 + (nextMipmap ? nextMipmap->Bytes() : 0);
    }

    // Binds the texture for the next triangles. Mip level 1 has half the size, level 2 a quarter, and so on.
    // Mipmaps are made on first use, because most pages never need them, and only a few per frame, because
    // pictures that spring in are small for just a moment. Until then, the next larger one is used.
    void Bind(int mipLevel) const;
    static void BeginFrame() { mipmapsLeft = MipmapsPerFrame; }
    static bool LacksMipmaps() { return mipmapsLeft < 0; }  // some were missing in this frame

    static void ContextLost() { ++currentContext; }
    static uint64_t CreatedCount() { return createdCount; }  // grows with every new texture

  private:
    Texture MakeMipmap() const;  // half the size; call it only while a frame is drawn

    static constexpr int MipmapsPerFrame = 6;
    static inline int mipmapsLeft = MipmapsPerFrame;

    uint32_t id = 0;
    Vec2 size;
    int context = 0;
    mutable std::unique_ptr<Texture> nextMipmap;  // half the size
    static inline int currentContext = 1;
    static inline uint64_t createdCount = 0;
};
