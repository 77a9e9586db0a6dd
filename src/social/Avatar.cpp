#include "social/Avatar.h"

#include <map>

#include "platform/draw/Painter.h"
#include "platform/draw/Texture.h"
#include "platform/net/HttpClient.h"
#include "platform/scene/FieldList.h"
#include "state/MyUtils.h"

REGISTER_COMPONENT(Avatar);

// Draw creates the texture: at other times there may be no graphics context. The pixels are kept in case the context is
// lost.
struct Avatar::Photo {
    Pixels pixels;
    Texture texture{};
};

namespace {
constexpr int Smallest = 11, Largest = 1024;  // pixels; smaller pictures mean "no photo"
constexpr size_t LargestFile = 2 << 20;

auto& Seen() {
    static std::map<std::string, std::shared_ptr<Avatar::Photo>> seen;
    return seen;
}

bool IsPhoto(const Pixels& pixels) {
    return pixels.width >= Smallest && pixels.width <= Largest && pixels.height >= Smallest &&
           pixels.height <= Largest;
}

// Cuts the centre square to a circle with a soft edge. Colours are premultiplied by their opacity, as textures need them.
Pixels Round(const Pixels& from) {
    int side = std::min(from.width, from.height), left = (from.width - side) / 2, top = (from.height - side) / 2;
    Pixels round{side, side, std::vector<uint8_t>(static_cast<size_t>(side) * static_cast<size_t>(side) * 4)};
    float middle = static_cast<float>(side) / 2;
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            auto in = (static_cast<size_t>(y + top) * static_cast<size_t>(from.width) +
                       static_cast<size_t>(x + left)) *
                      4;
            auto out = (static_cast<size_t>(y) * static_cast<size_t>(side) + static_cast<size_t>(x)) * 4;
            float away =
                std::hypot(static_cast<float>(x) + 0.5f - middle, static_cast<float>(y) + 0.5f - middle);
            float opacity = std::clamp(middle - away, 0.0f, 1.0f) * static_cast<float>(from.rgba[in + 3]) / 255;
            for (size_t c = 0; c < 3; ++c)
                round.rgba[out + c] = static_cast<uint8_t>(static_cast<float>(from.rgba[in + c]) * opacity);
            round.rgba[out + 3] = static_cast<uint8_t>(opacity * 255);
        }
    return round;
}

std::shared_ptr<Avatar::Photo> Remember(const std::string& address, const Pixels& pixels) {
    return Seen()[address] = std::make_shared<Avatar::Photo>(Round(pixels));
}
}  // namespace

void Avatar::Show(const std::string& address) {
    wanted = address;
    auto known = Seen().find(address);
    Take(known == Seen().end() ? nullptr : known->second);
    if (photo || address.empty()) return;
    if (auto kept = MyUtils::LoadImageCache(address); kept && IsPhoto(*kept))
        return Take(Remember(address, *kept));
    Http().Get(address, {.timeout = 15}).Then(*this, [this, address](const HttpAnswer& answer) {
        auto pixels =
            answer.Ok() && answer.body.size() <= LargestFile ? DecodePicture(answer.body) : std::nullopt;
        if (!pixels || !IsPhoto(*pixels)) return;
        MyUtils::CacheImage(*pixels, address);
        auto seen = Remember(address, *pixels);
        if (address == wanted) Take(seen);
    });
}

void Avatar::Take(std::shared_ptr<Photo> seen) {
    photo = std::move(seen);
    if (face) face->SetActive(!photo);
}

void Avatar::Draw(Painter& painter) {
    if (!photo) return;
    if (!photo->texture) photo->texture = Texture(photo->pixels);
    painter.Paste(photo->texture, {{-radius, -radius}, {2 * radius, 2 * radius}}, {});
}

void Avatar::Fields(FieldList& f) {
    f("face", face);
    f("radius", radius);
}
