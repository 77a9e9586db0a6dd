#include "platform/text/TextPicture.h"

#include <SDL_ttf.h>

#include <algorithm>
#include <array>
#include <bit>
#include <climits>
#include <cmath>
#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "platform/base/Utf8.h"
#include "platform/text/Fonts.h"

namespace {
constexpr float OutlineWidth = 0.1f, ShadowOffset = 0.07f;  // relative to the font size
constexpr float Oversampling = 2;                           // see TextPicture.h

enum class Pass { Shadow, Outline, Fill };  // in the order of drawing
struct RenderedRun {  // letters, and their upper left corner in pixels, with y pointing down
    std::shared_ptr<SDL_Surface> letters;
    int x, y;
    Color colour;
    Pass pass;
};

// Lengths are in pixels. `x` and `y` are the start of the baseline.
void Render(const TextRun& run, const std::string& text, int fontSize, int outlineWidth, int x, int y,
            Color colour, Pass pass, std::vector<RenderedRun>& renderedRuns) {
    TTF_Font* font = Fonts::Get(run.face, fontSize, outlineWidth);
    if (!font || text.empty()) return;
    std::shared_ptr<SDL_Surface> letters(TTF_RenderUTF8_Blended(font, text.c_str(), {255, 255, 255, 255}),
                                         SDL_FreeSurface);
    int ascent = TTF_FontAscent(Fonts::Get(run.face, fontSize));  // outlined fonts have a different ascent
    if (letters)
        renderedRuns.push_back({std::move(letters), x - outlineWidth, y - ascent - outlineWidth, colour, pass});
}

// Blends the letters over the picture, whose upper left corner is at `left`, `top`.
void DrawOnto(Pixels& picture, const RenderedRun& run, int left, int top) {
    std::array<uint32_t, 4> premultiplied;
    Color c = run.colour;
    for (size_t i = 0; float component : {c.r * c.a, c.g * c.a, c.b * c.a, c.a})
        premultiplied[i++] = static_cast<uint32_t>(component * 255 + 0.5f);
    const SDL_Surface& letters = *run.letters;
    for (int y = 0; y < letters.h; ++y) {
        auto* from =
            reinterpret_cast<const uint32_t*>(static_cast<const uint8_t*>(letters.pixels) + y * letters.pitch);
        uint8_t* to = &picture.rgba[static_cast<size_t>((run.y - top + y) * picture.width + run.x - left) * 4];
        for (int x = 0; x < letters.w; ++x, to += 4) {
            uint32_t coverage = from[x] >> 24;  // the alpha; the letters themselves are white
            if (coverage == 0) continue;
            uint32_t backgroundWeight = 255 - premultiplied[3] * coverage / 255;
            for (size_t i = 0; i < 4; ++i)
                to[i] =
                    static_cast<uint8_t>((premultiplied[i] * coverage + to[i] * backgroundWeight + 127) / 255);
        }
    }
}
}

TextPicture RenderText(const TextLayout& layout, const TextAppearance& appearance, float pixelsPerUnit) {
    float scale = pixelsPerUnit * Oversampling;
    std::vector<RenderedRun> renderedRuns;
    int remainingCharacters = appearance.visibleCharacters < 0 ? INT_MAX : appearance.visibleCharacters;
    for (const TextLayout::Line& line : layout.lines)
        for (const TextRun& run : line.runs) {
            std::string text = FirstCharacters(run.text, remainingCharacters);
            remainingCharacters = std::max(0, remainingCharacters - CharacterCount(run.text));
            int fontSize = std::max(1, static_cast<int>(std::lround(run.size * scale)));
            int x = static_cast<int>(std::lround((line.position.x + run.x) * scale));
            // The baseline. `line.position` is higher: halfway up the capital letters. Here, y points down.
            int y = static_cast<int>(std::lround((Fonts::HalfCapHeight * run.size - line.position.y) * scale));
            bool hasOutline = appearance.outline.a > 0;
            size_t firstShadowCaster = renderedRuns.size();
            int outlineWidth = std::max(1, static_cast<int>(std::lround(run.size * scale * OutlineWidth)));
            int shadowOffset = static_cast<int>(std::lround(run.size * scale * ShadowOffset));
            if (hasOutline)
                Render(run, text, fontSize, outlineWidth, x, y, appearance.outline, Pass::Outline, renderedRuns);
            Render(run, text, fontSize, 0, x, y, run.hasOwnColour ? run.colour : appearance.fill, Pass::Fill,
                   renderedRuns);
            // The outline and the letters both cast a shadow. Text without an outline has none.
            for (size_t i = firstShadowCaster, end = renderedRuns.size(); hasOutline && i < end; ++i) {
                const RenderedRun& shadowCaster = renderedRuns[i];
                renderedRuns.push_back({shadowCaster.letters, shadowCaster.x, shadowCaster.y + shadowOffset,
                                        appearance.outline, Pass::Shadow});
            }
        }
    if (renderedRuns.empty()) return {};
    std::ranges::stable_sort(renderedRuns, {}, &RenderedRun::pass);

    int left = INT_MAX, right = INT_MIN, top = INT_MAX, bottom = INT_MIN;
    for (const RenderedRun& run : renderedRuns) {
        left = std::min(left, run.x);
        right = std::max(right, run.x + run.letters->w);
        top = std::min(top, run.y);
        bottom = std::max(bottom, run.y + run.letters->h);
    }
    // A transparent border keeps the edges smooth.
    --left;
    --top;
    ++right;
    ++bottom;
    // Avoids powers of two: for those, software drivers compile another shader, which takes longer than a frame.
    right += std::has_single_bit(static_cast<unsigned>(right - left));
    bottom += std::has_single_bit(static_cast<unsigned>(bottom - top));
    Pixels picture{right - left, bottom - top, {}};
    picture.rgba.resize(static_cast<size_t>(picture.width) * static_cast<size_t>(picture.height) * 4);
    for (const RenderedRun& run : renderedRuns) DrawOnto(picture, run, left, top);
    auto toUnits = [&](int pixels) { return static_cast<float>(pixels) / scale; };
    Rect destination{{toUnits(left), -toUnits(bottom)}, {toUnits(right - left), toUnits(bottom - top)}};
    return {std::move(picture), destination};
}
