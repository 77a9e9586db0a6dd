// Constants that all popups share, for their opening and closing animations and the colours of their labels. Also
// animates labels that count up or down.
#pragma once
#include <functional>
#include <string>

class Text;

namespace GameSupportUI {
inline constexpr float timeStart = 0.5f;  // seconds in which a popup's panel grows to full size
inline constexpr float timeClose = 0.1f;  // seconds in which a popup closes
inline constexpr float timeFade = 0.4f;   // seconds in which the dark overlay behind a closed popup fades out
inline constexpr float endScale = 0.7f;   // a closing panel shrinks to this fraction of its size

struct TextColours {
    const char *text, *outline;  // for Color::FromHex
};
inline constexpr TextColours colorHeader{"FFFFFF", "135E0C"}, colorContent{"AD4D09", "085DBD"};
inline constexpr TextColours colorBtnGreen{"FFFFFF", "34A424"}, colorBtnYellow{"FFFFFF", "DB5F1E"};
inline constexpr TextColours colorBtnRed{"FFFFFF", "B91900"}, colorBtnBlue{"FFFFFF", "0564C3"};
inline constexpr TextColours colorBtnGrey{"FFFFFF", "5A5A5A"};

inline constexpr const char* CountTween = "count up";  // name of the tween that OnPlayCountEffect starts

// Makes a label count up or down for `timeCount` seconds of real time. `strAdd` is shown in front of the number.
void OnPlayCountEffect(int countFrom, int countTo, float timeCount, Text& txtCount,
                       const std::string& strAdd = "", std::function<void()> callBack = {});
}  // namespace GameSupportUI
