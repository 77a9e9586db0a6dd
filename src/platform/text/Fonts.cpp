#include "platform/text/Fonts.h"

#include <array>
#include <map>
#include <optional>
#include <string>
#include <utility>

#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/text/Translations.h"

namespace {
// Baloo is for Latin letters, Rounded for Japanese and Cyrillic, Mitr for Thai, Jua for Korean, Noto for Chinese.
enum Face { BalooHeavy, Baloo, RoundedHeavy, Rounded, Mitr, Jua, Noto, Count };
constexpr std::array<const char*, Count> FileNames{
    "Baloo2_800ExtraBold", "Baloo2_700Bold", "MPLUSRounded1c_900Black", "MPLUSRounded1c_800ExtraBold",
    "Mitr_600SemiBold",    "Jua_400Regular", "NotoSansSC_800ExtraBold"};
constexpr int MeasuringPixels = 64;   // font size for measuring widths
constexpr char32_t LatinEnd = 0x250;  // Latin letters are below it, except for Vietnamese ones from 0x1ea0

// An open font can take several hundred kilobytes. Therefore each face is opened only once for each of these
// purposes, and Fonts::Get changes its size as needed. Filling is for drawing letters without an outline.
// Letters of exactly MeasuringPixels are drawn with the font for measuring, which does no harm.
enum Purpose { Measuring, Filling, Outlining };
struct OpenFont {
    TTF_Font* font = nullptr;
    int pixels = 0, outline = 0;
};

struct FontCache {
    FontCache() {
        if (TTF_Init() != 0) LogError(std::string("no fonts: ") + TTF_GetError());
    }
    const std::string& FileContent(size_t face) {  // loaded on first use, because some files are large
        if (!fileContents[face]) {
            auto file = TheDevice().AssetFolder() / "fonts" / (std::string(FileNames[face]) + ".ttf");
            fileContents[face] = ReadFile(file);
            if (!fileContents[face]) {
                LogError("there is no font " + file.string());
                fileContents[face] = "";
            }
        }
        return *fileContents[face];
    }
    std::array<std::optional<std::string>, Count> fileContents;
    std::map<std::pair<int, Purpose>, OpenFont> fonts;  // by face and purpose
};
FontCache& TheCache() {
    static FontCache* cache = new FontCache;  // never freed, because texts may be drawn until the program ends
    return *cache;
}
}

TTF_Font* Fonts::Get(int face, int pixels, int outline) {
    FontCache& cache = TheCache();
    const Purpose purpose = outline > 0 ? Outlining : pixels == MeasuringPixels ? Measuring : Filling;
    auto& [font, currentPixels, currentOutline] = cache.fonts[{face, purpose}];
    if (!font) {
        const std::string& data = cache.FileContent(static_cast<size_t>(face));
        if (data.empty()) return nullptr;
        constexpr int FreesSource = 1;
        currentPixels = pixels;
        font =
            TTF_OpenFontRW(SDL_RWFromConstMem(data.data(), static_cast<int>(data.size())), FreesSource, pixels);
        if (!font) return nullptr;
        TTF_SetFontHinting(font, TTF_HINTING_NONE);  // so that widths are proportional to the font size
        if (face == Mitr) TTF_SetFontScriptName(font, "Thai");  // otherwise tone marks would cover the vowels
    }
    if (std::exchange(currentPixels, pixels) != pixels) TTF_SetFontSize(font, pixels);
    if (std::exchange(currentOutline, outline) != outline) TTF_SetFontOutline(font, outline);
    return font;
}

// `scriptSample` is a letter of a non-Latin text. Latin characters in this text use the same face if they look good.
int Fonts::FaceFor(char32_t character, bool heavy, char32_t scriptSample) {
    if (scriptSample && character < LatinEnd) {
        const int face = FaceFor(scriptSample, heavy);
        const bool isDigit = character >= '0' && character <= '9';
        const bool readsWell = face != Mitr || !isDigit;  // in Mitr, zeros are slashed
        if (readsWell && Has(face, character)) return face;
    }
    std::array<int, 5> order{heavy ? BalooHeavy : Baloo, heavy ? RoundedHeavy : Rounded, Mitr, Jua, Noto};
    // In Chinese, Noto comes before the Japanese font, which has many of the same characters. Not for Cyrillic or
    // Greek names: Noto lacks some of their letters.
    constexpr char32_t EastAsianStart = 0x3000;
    if (character >= EastAsianStart && Texts().CurrentLanguageCode() == "zh") std::swap(order[1], order[4]);
    for (int face : order)
        if (Has(face, character)) return face;
    return order[0];
}

bool Fonts::Has(int face, char32_t character) {
    TTF_Font* font = Get(face, MeasuringPixels);
    return font && TTF_GlyphIsProvided32(font, character);
}

float Fonts::Width(std::string_view text, int face) {
    int width = 0;
    TTF_Font* font = Get(face, MeasuringPixels);
    if (font && !text.empty()) TTF_SizeUTF8(font, std::string(text).c_str(), &width, nullptr);
    return static_cast<float>(width) / MeasuringPixels;
}
