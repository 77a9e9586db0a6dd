#include "social/Avatar.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <map>
#include <optional>
#include <utility>
#include <vector>

#include "platform/draw/Painter.h"
#include "platform/draw/Texture.h"
#include "platform/net/HttpClient.h"
#include "platform/scene/FieldList.h"
#include "state/MyUtils.h"

REGISTER_COMPONENT(Avatar);

// Only Draw creates the texture, because elsewhere there may be no graphics context. The pixels are kept in case
// the context is lost.
struct Avatar::Photo {
    Pixels pixels;
    Texture texture{};
};

namespace {
// In pixels. For people without a photo, social networks send a picture that is smaller than MinSide.
constexpr int MinSide = 11, MaxSide = 1024;
constexpr size_t MaxFileSize = 2 << 20;  // 2 MiB

// The cropped photos in memory, by URL. MyUtils keeps the original pictures on disk.
auto& Cache() {
    static std::map<std::string, std::shared_ptr<Avatar::Photo>> cache;
    return cache;
}

bool IsPhoto(const Pixels& pixels) {
    return pixels.width >= MinSide && pixels.width <= MaxSide && pixels.height >= MinSide &&
           pixels.height <= MaxSide;
}

// Crops the picture to its central circle, with a soft edge. Textures need colours that are premultiplied by
// their opacity.
Pixels CropToCircle(const Pixels& source) {
    int side = std::min(source.width, source.height), left = (source.width - side) / 2,
        top = (source.height - side) / 2;
    Pixels circle{side, side, std::vector<uint8_t>(static_cast<size_t>(side) * static_cast<size_t>(side) * 4)};
    float centre = static_cast<float>(side) / 2;
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            auto sourceIndex = (static_cast<size_t>(y + top) * static_cast<size_t>(source.width) +
                                static_cast<size_t>(x + left)) *
                               4;
            auto targetIndex = (static_cast<size_t>(y) * static_cast<size_t>(side) + static_cast<size_t>(x)) * 4;
            float distance =
                std::hypot(static_cast<float>(x) + 0.5f - centre, static_cast<float>(y) + 0.5f - centre);
            float opacity = std::clamp(centre - distance, 0.0f, 1.0f) *
                            static_cast<float>(source.rgba[sourceIndex + 3]) / 255;
            for (size_t c = 0; c < 3; ++c)
                circle.rgba[targetIndex + c] =
                    static_cast<uint8_t>(static_cast<float>(source.rgba[sourceIndex + c]) * opacity);
            circle.rgba[targetIndex + 3] = static_cast<uint8_t>(opacity * 255);
        }
    return circle;
}

std::shared_ptr<Avatar::Photo> AddToCache(const std::string& url, const Pixels& pixels) {
    return Cache()[url] = std::make_shared<Avatar::Photo>(CropToCircle(pixels));
}
}  // namespace

void Avatar::Show(const std::string& url) {
    requestedUrl = url;
    auto cached = Cache().find(url);
    SetPhoto(cached == Cache().end() ? nullptr : cached->second);
    if (photo || url.empty()) return;
    if (auto stored = MyUtils::LoadImageCache(url); stored && IsPhoto(*stored))
        return SetPhoto(AddToCache(url, *stored));
    // No timeout: with hundreds of friends, a photo has to wait until others have arrived (see HttpClient).
    Http().Get(url).Then(*this, [this, url](const HttpResponse& response) {
        auto pixels = response.Ok() && response.body.size() <= MaxFileSize
                          ? DecodePicture(response.body, MaxSide)
                          : std::nullopt;
        if (!pixels || !IsPhoto(*pixels)) return;
        MyUtils::CacheImage(*pixels, url);
        auto newPhoto = AddToCache(url, *pixels);
        // Meanwhile, Show may have been called for another photo.
        if (url == requestedUrl) SetPhoto(newPhoto);
    });
}

void Avatar::SetPhoto(std::shared_ptr<Photo> newPhoto) {
    photo = std::move(newPhoto);
    if (placeholder) placeholder->SetActive(!photo);
}

void Avatar::Draw(Painter& painter) {
    if (!photo) return;
    if (!photo->texture) photo->texture = Texture(photo->pixels);
    painter.DrawTexture(photo->texture, {{-radius, -radius}, {2 * radius, 2 * radius}}, {});
}

void Avatar::Fields(FieldList& f) {
    f("face", placeholder);
    f("radius", radius);
}
