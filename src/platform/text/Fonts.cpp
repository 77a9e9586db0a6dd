#include "platform/text/Fonts.h"

#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/text/Language.h"

namespace {
enum Face { BalooHeavy, Baloo, RoundedHeavy, Rounded, Mitr, Jua, KuaiLe, Count };
constexpr std::array<const char*, Count> Files{
    "Baloo2_800ExtraBold", "Baloo2_700Bold", "MPLUSRounded1c_900Black", "MPLUSRounded1c_800ExtraBold",
    "Mitr_600SemiBold",    "Jua_400Regular", "ZCOOLKuaiLe_400Regular"};
constexpr int MeasuredAt = 64;  // pixels

// An open font needs up to a megabyte for its glyph positions. Each face is therefore opened only once for
// each purpose and changes its size as needed.
enum Purpose { Measuring, Writing, Outlining };
struct Open {
    TTF_Font* font = nullptr;
    int pixels = 0, outline = 0;
};

struct Shelf {
    Shelf() {
        if (TTF_Init() != 0) LogError(std::string("no fonts: ") + TTF_GetError());
    }
    const std::string& Data(size_t face) {  // loaded on first use, because some are large
        if (!data[face]) {
            auto file = TheDevice().AssetFolder() / "fonts" / (std::string(Files[face]) + ".ttf");
            data[face] = ReadFile(file);
            if (!data[face]) LogError("there is no font " + file.string()), data[face] = "";
        }
        return *data[face];
    }
    std::array<std::optional<std::string>, Count> data;
    std::map<std::pair<int, Purpose>, Open> open;  // by face and purpose
};
Shelf& TheShelf() {
    static Shelf* shelf = new Shelf;  // never freed: texts may be drawn until the program ends
    return *shelf;
}
}

TTF_Font* Fonts::Get(int face, int pixels, int outline) {
    Shelf& shelf = TheShelf();
    const Purpose purpose = outline > 0 ? Outlining : pixels == MeasuredAt ? Measuring : Writing;
    auto& [font, itsPixels, itsOutline] = shelf.open[{face, purpose}];
    if (!font) {
        const std::string& data = shelf.Data(static_cast<size_t>(face));
        if (data.empty()) return nullptr;
        font = TTF_OpenFontRW(SDL_RWFromConstMem(data.data(), static_cast<int>(data.size())), 1,
                              itsPixels = pixels);
        if (!font) return nullptr;
        TTF_SetFontHinting(font, TTF_HINTING_NONE);  // so that widths grow evenly with the font size
        if (face == Mitr) TTF_SetFontScriptName(font, "Thai");  // or tone marks would cover the vowels
    }
    if (std::exchange(itsPixels, pixels) != pixels) TTF_SetFontSize(font, pixels);
    if (std::exchange(itsOutline, outline) != outline) TTF_SetFontOutline(font, outline);
    return font;
}

int Fonts::FaceFor(char32_t sign, bool heavy, char32_t letter) {
    if (letter && sign < 0x250) {
        const int face = FaceFor(letter, heavy);
        const bool isDigit = sign >= '0' && sign <= '9',
                   isLetter = sign >= 0xc0 || std::isalpha(static_cast<int>(sign));
        const bool readsWell = face == KuaiLe ? !isDigit && !isLetter      // these look scribbled
                                              : face != Mitr || !isDigit;  // its zeros are slashed
        if (readsWell && TTF_GlyphIsProvided32(Get(face, MeasuredAt), sign)) return face;
    }
    std::array<int, 5> order{heavy ? BalooHeavy : Baloo, heavy ? RoundedHeavy : Rounded, Mitr, Jua, KuaiLe};
    if (sign < 0x250) return order[0];  // it has all Latin letters
    if (Texts().CodeOfCurrent() == "zh") std::rotate(order.begin() + 1, order.end() - 1, order.end());
    for (int face : order)
        if (TTF_Font* font = Get(face, MeasuredAt); font && TTF_GlyphIsProvided32(font, sign)) return face;
    return order[0];
}

float Fonts::Width(std::string_view words, int face) {
    int width = 0;
    TTF_Font* font = Get(face, MeasuredAt);
    if (font && !words.empty()) TTF_SizeUTF8(font, std::string(words).c_str(), &width, nullptr);
    return static_cast<float>(width) / MeasuredAt;
}
