#include "platform/text/TextPicture.h"

#include <SDL_ttf.h>

#include <bit>

#include "platform/base/Utf8.h"
#include "platform/text/Fonts.h"

namespace {
constexpr float OutlineWidth = 0.1f, ShadowDrop = 0.07f;  // relative to the font size

struct Stamp {  // rendered letters, and their position in pixels with y pointing down
    std::shared_ptr<SDL_Surface> letters;
    int x, y;
    Color colour;
    int layer;  // 0: shadows, 1: outlines, 2: fills
};

void AddStamp(std::vector<Stamp>& stamps, const TextRun& run, const std::string& text, int pixels,
              int outline, int x, int y, Color colour, int layer) {
    TTF_Font* font = Fonts::Get(run.face, pixels, outline);
    if (!font || text.empty()) return;
    std::shared_ptr<SDL_Surface> letters(TTF_RenderUTF8_Blended(font, text.c_str(), {255, 255, 255, 255}),
                                         SDL_FreeSurface);
    int ascent = TTF_FontAscent(Fonts::Get(run.face, pixels));  // outlined fonts have a different ascent
    if (letters) stamps.push_back({std::move(letters), x - outline, y - ascent - outline, colour, layer});
}

void DrawStamp(const Stamp& stamp, Pixels& into, int left, int top) {
    std::array<uint32_t, 4> ink;
    Color c = stamp.colour;
    for (size_t i = 0; float component : {c.r * c.a, c.g * c.a, c.b * c.a, c.a})
        ink[i++] = static_cast<uint32_t>(component * 255 + 0.5f);
    const SDL_Surface& letters = *stamp.letters;
    for (int y = 0; y < letters.h; ++y) {
        auto* from =
            reinterpret_cast<const uint32_t*>(static_cast<const uint8_t*>(letters.pixels) + y * letters.pitch);
        uint8_t* to = &into.rgba[static_cast<size_t>((stamp.y - top + y) * into.width + stamp.x - left) * 4];
        for (int x = 0; x < letters.w; ++x, to += 4) {
            uint32_t coverage = from[x] >> 24;
            if (coverage == 0) continue;
            uint32_t backgroundWeight = 255 - ink[3] * coverage / 255;
            for (size_t i = 0; i < 4; ++i)
                to[i] = static_cast<uint8_t>((ink[i] * coverage + to[i] * backgroundWeight + 127) / 255);
        }
    }
}
}

TextPicture RenderText(const TextLayout& layout, const TextInk& ink, float pixelsPerUnit) {
    float scale = pixelsPerUnit * 2;
    std::vector<Stamp> stamps;
    int remaining = ink.visibleCharacters < 0 ? INT_MAX : ink.visibleCharacters;
    for (const TextLayout::Line& line : layout.lines)
        for (const TextRun& run : line.runs) {
            std::string text = FirstCharacters(run.text, remaining);
            remaining = std::max(0, remaining - CharacterCount(run.text));
            int pixels = std::max(1, static_cast<int>(std::lround(run.size * scale)));
            int x = static_cast<int>(std::lround((line.position.x + run.x) * scale));
            int y = static_cast<int>(std::lround((Fonts::HalfCapHeight * run.size - line.position.y) * scale));
            bool hasOutline = ink.outline.a > 0;
            size_t firstStamp = stamps.size();
            int outline = std::max(1, static_cast<int>(std::lround(run.size * scale * OutlineWidth)));
            int drop = static_cast<int>(std::lround(run.size * scale * ShadowDrop));
            if (hasOutline) AddStamp(stamps, run, text, pixels, outline, x, y, ink.outline, 1);
            AddStamp(stamps, run, text, pixels, 0, x, y, run.coloured ? run.colour : ink.fill, 2);
            for (size_t i = firstStamp, end = stamps.size(); hasOutline && i < end; ++i)
                stamps.push_back({stamps[i].letters, stamps[i].x, stamps[i].y + drop, ink.outline, 0});
        }
    if (stamps.empty()) return {};
    std::ranges::stable_sort(stamps, {}, &Stamp::layer);

    int left = INT_MAX, right = INT_MIN, top = INT_MAX, bottom = INT_MIN;
    for (const Stamp& stamp : stamps) {
        left = std::min(left, stamp.x);
        right = std::max(right, stamp.x + stamp.letters->w);
        top = std::min(top, stamp.y);
        bottom = std::max(bottom, stamp.y + stamp.letters->h);
    }
    --left, --top, ++right, ++bottom;  // a transparent border keeps the edges smooth
    // Avoids powers of two: for those, software drivers compile another shader, which takes longer than a frame.
    right += std::has_single_bit(static_cast<unsigned>(right - left));
    bottom += std::has_single_bit(static_cast<unsigned>(bottom - top));
    Pixels picture{right - left, bottom - top, {}};
    picture.rgba.resize(static_cast<size_t>(picture.width) * static_cast<size_t>(picture.height) * 4);
    for (const Stamp& stamp : stamps) DrawStamp(stamp, picture, left, top);
    auto units = [&](int pixels) { return static_cast<float>(pixels) / scale; };
    Rect destination{{units(left), -units(bottom)}, {units(right - left), units(bottom - top)}};
    return {std::move(picture), destination};
}
