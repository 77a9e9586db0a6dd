// Pixels on the graphics card. They go with their owner; when the graphics context was lost, it reads as empty and
// whoever made it makes it again.
#pragma once
#include <cstdint>
#include <utility>

#include "platform/base/Vec2.h"
#include "platform/device/PictureFile.h"

class Texture {
  public:
    Texture() = default;
    Texture(const Pixels& premultiplied, bool drawnSmaller);  // with smaller copies of itself, if it will be
    Texture(Texture&& other) noexcept { *this = std::move(other); }
    Texture& operator=(Texture&& other) noexcept;
    ~Texture();

    explicit operator bool() const { return id != 0 && context == currentContext; }
    uint32_t Id() const { return id; }
    Vec2 Size() const { return size; }  // pixels
    size_t Bytes() const;

    static void ContextLost() { ++currentContext; }

  private:
    uint32_t id = 0;
    Vec2 size;
    bool smallerCopies = false;
    int context = 0;
    static inline int currentContext = 1;
};
