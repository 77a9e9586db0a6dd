#include "platform/device/PictureFile.h"

#include <SDL_image.h>

#include <algorithm>
#include <cstdint>
#include <cstring>
#include <memory>
#include <system_error>

#include "platform/base/Files.h"

namespace {
using Surface = std::unique_ptr<SDL_Surface, decltype([](SDL_Surface* surface) { SDL_FreeSurface(surface); })>;

// The longer side of a PNG or JPEG, according to its header. 0 if the header can't be read, or if it has an unusual
// structure, which could hide the real size.
uint32_t LongerSide(std::string_view bytes) {
    auto number = [&](size_t start, size_t length) {
        uint32_t value = 0;
        for (char byte : bytes.substr(std::min(start, bytes.size()), length))
            value = value << 8 | static_cast<uint8_t>(byte);
        return value;
    };
    if (bytes.starts_with("\x89PNG")) {
        const bool startsWithSize = bytes.substr(0, 16).ends_with("IHDR");
        return startsWithSize ? std::max(number(16, 4), number(20, 4)) : 0;
    }
    // A JPEG consists of segments: FF and the kind, two bytes with the length, then the content.
    for (size_t segment = 2; number(segment, 1) == 0xFF;) {
        const uint32_t kind = number(segment + 1, 1);
        const bool isFrame = kind >= 0xC0 && kind <= 0xCF && kind != 0xC4 && kind != 0xC8 && kind != 0xCC;
        if (isFrame) return std::max(number(segment + 5, 2), number(segment + 7, 2));
        const bool hasLength = kind >= 0xC0 && !(kind >= 0xD0 && kind <= 0xD9);
        if (!hasLength) return 0;  // such a marker doesn't belong before the frame
        segment += kind == 0xFF ? 1 : 2 + number(segment + 2, 2);  // more than one FF may precede the kind
    }
    return 0;
}
}

std::optional<Pixels> DecodePicture(std::string_view bytes, int maxSide) {
    const uint32_t longerSide = LongerSide(bytes);
    if (longerSide == 0 || longerSide > static_cast<uint32_t>(maxSide)) return {};
    SDL_RWops* source = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    if (!source) return {};  // `bytes` is empty
    // SDL_image doesn't notice the end of a damaged PNG file: it would read the last chunk again for ever. Zeros after
    // the end stop it, because they are no valid chunk.
    static const auto read = source->read;
    source->read = [](SDL_RWops* from, void* to, size_t size, size_t count) {
        std::memset(to, 0, size * count);
        return read(from, to, size, count);
    };
    Surface decoded(IMG_isPNG(source) || IMG_isJPG(source) ? IMG_Load_RW(source, /*freesrc=*/0) : nullptr);
    SDL_RWclose(source);
    Surface surface(decoded ? SDL_ConvertSurfaceFormat(decoded.get(), SDL_PIXELFORMAT_RGBA32, /*flags=*/0)
                            : nullptr);
    if (!surface) return {};

    Pixels pixels{surface->w, surface->h, {}};
    size_t rowBytes = static_cast<size_t>(surface->w) * 4;
    pixels.rgba.resize(rowBytes * static_cast<size_t>(surface->h));
    // Copies row by row, because SDL may pad the rows of a surface.
    for (size_t y = 0; y < static_cast<size_t>(surface->h); ++y)
        std::memcpy(&pixels.rgba[y * rowBytes],
                    static_cast<uint8_t*>(surface->pixels) + y * static_cast<size_t>(surface->pitch), rowBytes);
    return pixels;
}

std::optional<Pixels> LoadPicture(const std::filesystem::path& file) {
    auto bytes = ReadFile(file);
    return bytes ? DecodePicture(*bytes) : std::nullopt;
}

bool SavePng(const Pixels& pixels, const std::filesystem::path& file) {
    // The const_cast is safe, because saving only reads the pixels.
    Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint8_t*>(pixels.rgba.data()), pixels.width,
                                                       pixels.height, 32, pixels.width * 4,
                                                       SDL_PIXELFORMAT_RGBA32));
    std::error_code error;
    std::filesystem::create_directories(file.parent_path(), error);
    std::filesystem::path temporary = file;
    temporary += ".new";  // so that `file` is never incomplete
    if (!surface || IMG_SavePNG(surface.get(), temporary.c_str()) != 0) return false;
    std::filesystem::rename(temporary, file, error);
    return !error;
}
