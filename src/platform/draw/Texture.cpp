#include "platform/draw/Texture.h"

#include <epoxy/gl.h>

Texture::Texture(int width, int height, const void* rgba)
    : size{static_cast<float>(width), static_cast<float>(height)}, context(currentContext) {
    glGenTextures(1, &id);
    glBindTexture(GL_TEXTURE_2D, id);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);  // first, else drivers make room for copies
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, rgba);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

Texture& Texture::operator=(Texture&& other) noexcept {
    std::swap(id, other.id);
    std::swap(size, other.size);
    std::swap(context, other.context);
    std::swap(hasCopies, other.hasCopies);
    std::swap(used, other.used);
    return *this;
}

Texture::~Texture() {
    if (*this) glDeleteTextures(1, &id);
}

void Texture::Use(int copy) const {
    glBindTexture(GL_TEXTURE_2D, id);
    if (copy == used) return;
    if (!std::exchange(hasCopies, true)) glGenerateMipmap(GL_TEXTURE_2D);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_BASE_LEVEL, copy);
    used = copy;
}
