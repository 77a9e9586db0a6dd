// A texture on the graphics card, freed with this object. If the OpenGL context is lost, the texture
// converts to false, like an empty one, and its owner has to create it again.
#pragma once
#include <cstdint>
#include <memory>
#include <utility>

#include "platform/base/Vec2.h"
#include "platform/device/PictureFile.h"

class Texture {
  public:
    Texture() = default;
    // `rgba` has its rows from the top and its colours premultiplied with alpha. If null, the content is undefined.
    Texture(int width, int height, const void* rgba);
    explicit Texture(const Pixels& premultiplied)
        : Texture(premultiplied.width, premultiplied.height, premultiplied.rgba.data()) {}
    Texture(Texture&& other) noexcept { *this = std::move(other); }
    Texture& operator=(Texture&& other) noexcept;
    ~Texture();

    explicit operator bool() const { return id != 0 && context == currentContext; }
    Vec2 Size() const { return size; }  // pixels
    size_t Bytes() const {              // including its mipmaps
        return static_cast<size_t>(size.x * size.y) * 4 + (nextMipmap ? nextMipmap->Bytes() : 0);
    }

    // Binds the texture for the next triangles. Mip level 1 has half the size, level 2 a quarter, and so on. Each
    // mipmap is a texture of its own, made on first use, because most textures never need one. Only a few are made
    // per frame, because many are needed for just a moment, while a picture grows as it appears. If the mipmap for
    // this level is missing, the next larger one is bound.
    void Bind(int mipLevel) const;
    static void BeginFrame() { mipmapBudget = MaxNewMipmapsPerFrame; }
    // Whether some mipmaps were missing in the last frame. The window then draws another frame, which makes more.
    static bool LacksMipmaps() { return mipmapBudget < 0; }

    static void OnContextLost() { ++currentContext; }
    static uint64_t CreatedCount() { return createdCount; }  // including textures that have been freed

  private:
    Texture MakeMipmap() const;  // half the size; leaves the scissor test on, as Renderer needs it

    static constexpr int MaxNewMipmapsPerFrame = 6;
    // How many mipmaps may still be made in this frame; negative if more were needed.
    static inline int mipmapBudget = MaxNewMipmapsPerFrame;

    uint32_t id = 0;
    Vec2 size;
    int context = 0;                              // the value of `currentContext` when it was created
    mutable std::unique_ptr<Texture> nextMipmap;  // half the size
    static inline int currentContext = 1;         // counts the OpenGL contexts
    static inline uint64_t createdCount = 0;
};
