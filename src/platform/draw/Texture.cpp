#include "platform/draw/Texture.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <array>

Texture::Texture(int width, int height, const void* rgba)
    : size{static_cast<float>(width), static_cast<float>(height)}, context(currentContext) {
    ++createdCount;
    glGenTextures(1, &id);
    glBindTexture(GL_TEXTURE_2D, id);
    // Set before the texture gets its memory: the default filter uses mipmaps, so drivers would reserve memory for
    // them.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    // BGRA is only a hint to store the pixels in the byte order of the screen, which software drivers draw twice
    // as fast. The driver converts the RGBA pixels when they are uploaded below.
    if (epoxy_is_desktop_gl())
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_BGRA, GL_UNSIGNED_INT_8_8_8_8_REV, nullptr);
    else glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    if (rgba) glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, rgba);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

Texture& Texture::operator=(Texture&& other) noexcept {
    std::swap(id, other.id);  // `other` frees the old texture
    std::swap(size, other.size);
    std::swap(context, other.context);
    std::swap(nextMipmap, other.nextMipmap);
    return *this;
}

Texture::~Texture() {
    // If the texture was lost with its OpenGL context, `id` may now belong to another texture in the new context.
    if (*this) glDeleteTextures(1, &id);
}

void Texture::Bind(int mipLevel) const {
    const Texture* mipmap = this;  // the texture itself is level 0
    for (; mipLevel > 0; --mipLevel) {
        if (!mipmap->nextMipmap) {
            if (--mipmapBudget < 0) break;  // binds the larger one for now
            mipmap->nextMipmap = std::make_unique<Texture>(mipmap->MakeMipmap());
        }
        mipmap = mipmap->nextMipmap.get();
    }
    glBindTexture(GL_TEXTURE_2D, mipmap->id);
}

Texture Texture::MakeMipmap() const {
    int width = static_cast<int>(size.x), height = static_cast<int>(size.y);
    Texture smaller(std::max(1, width / 2), std::max(1, height / 2), nullptr);
    std::array<uint32_t, 2> framebuffers{};
    glGenFramebuffers(2, framebuffers.data());
    auto attach = [](GLenum target, uint32_t framebuffer, uint32_t texture) {
        glBindFramebuffer(target, framebuffer);
        glFramebufferTexture2D(target, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    };
    attach(GL_READ_FRAMEBUFFER, framebuffers[0], id);
    attach(GL_DRAW_FRAMEBUFFER, framebuffers[1], smaller.id);
    glDisable(GL_SCISSOR_TEST);  // it would clip the copy
    glBlitFramebuffer(0, 0, width, height, 0, 0, static_cast<int>(smaller.size.x),
                      static_cast<int>(smaller.size.y), GL_COLOR_BUFFER_BIT, GL_LINEAR);
    glEnable(GL_SCISSOR_TEST);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glDeleteFramebuffers(2, framebuffers.data());
    return smaller;
}
