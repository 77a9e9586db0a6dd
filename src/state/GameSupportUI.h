// Numbers and colours that the screens share: how long things take, in seconds; how large they get; how dark
// the veil behind them is.
#pragma once
#include <functional>
#include <string>

#include "platform/base/Color.h"
#include "platform/base/Vec2.h"

class Text;

namespace GameSupportUI {
inline constexpr float timeLoadFade = 2, timeLoadFill = 2;
inline constexpr float timeStart = 0.5f, timeStart1 = 0.13f, timeStart2 = 0.2f, timeStart3 = 0.3f;
inline constexpr float timeStart005 = 0.05f, timeStart15 = 0.15f;
inline constexpr float timeClose = 0.1f, timeClose15 = 0.15f, timeClose3 = 0.33f;
inline constexpr float timeFade = 0.4f, timeFade1 = 1;

inline constexpr float fadeAmount = 0.79f, fadeAmount0 = 0, fadeAmount1 = 1, fadeAmount2 = 0.75f,
                       fadeAmount3 = 0.5f;

inline constexpr Vec2 zezoScale{0, 0}, realScale{1, 1}, realScale2{0.8f, 0.8f};
inline constexpr Vec2 startScale{1.02f, 1.02f}, startScale1101{1, 1.01f}, startScale10797{1.08f, 0.97f};
inline constexpr Vec2 startScale085{0.85f, 0.85f}, startScale11{1.1f, 1.1f}, startScale12{1.2f, 1.2f};
inline constexpr Vec2 endScale{0.7f, 0.7f}, endScale09{0.9f, 0.9f}, endScale095{0.95f, 0.95f};

struct TextColours {
    const char *text, *outline, *shadow;  // for Color::Hex
};
inline constexpr TextColours colorHeader{"FFFFFF", "135E0C", "FFFFFF"},
    colorContent{"AD4D09", "085DBD", "FFFFFF"};
inline constexpr TextColours colorBtnGreen{"FFFFFF", "34A424", "FFFFFF"},
    colorBtnYellow{"FFFFFF", "DB5F1E", "FFFFFF"};
inline constexpr TextColours colorBtnRed{"FFFFFF", "B91900", "FFFFFF"},
    colorBtnBlue{"FFFFFF", "0564C3", "FFFFFF"};
inline constexpr TextColours colorBtnGrey{"FFFFFF", "5A5A5A", "5A5A5A"};

// A label counts up or down, also while the level stands still. `strAdd` stands before the number.
void OnPlayCountEffect(int countFrom, int countTo, float timeCount, Text& txtCount,
                       const std::string& strAdd = "", std::function<void()> callBack = {});
}  // namespace GameSupportUI
