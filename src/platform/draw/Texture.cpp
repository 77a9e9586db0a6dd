#include "platform/draw/Texture.h"

#include <epoxy/gl.h>

Texture::Texture(const Pixels& premultiplied, bool drawnSmaller)
    : size{static_cast<float>(premultiplied.width), static_cast<float>(premultiplied.height)},
      smallerCopies(drawnSmaller),
      context(currentContext) {
    glGenTextures(1, &id);
    glBindTexture(GL_TEXTURE_2D, id);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, premultiplied.width, premultiplied.height, 0, GL_RGBA,
                 GL_UNSIGNED_BYTE, premultiplied.rgba.data());
    if (drawnSmaller) glGenerateMipmap(GL_TEXTURE_2D);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

Texture& Texture::operator=(Texture&& other) noexcept {
    std::swap(id, other.id);
    std::swap(size, other.size);
    std::swap(smallerCopies, other.smallerCopies);
    std::swap(context, other.context);
    return *this;
}

Texture::~Texture() {
    if (*this) glDeleteTextures(1, &id);
}

size_t Texture::Bytes() const {
    auto own = static_cast<size_t>(size.x * size.y) * 4;
    return smallerCopies ? own * 4 / 3 : own;
}
