// The drawing layers, from back to front, and their names in scene files.
#pragma once
#include <array>
#include <string_view>
#include <utility>

namespace Layer {
// clang-format off
inline constexpr int Street = 0, Floor = 10, Guests = 20, Bar = 30, Chef = 40, Worktop = 50, Bubbles = 60,
                     Interface = 70, Popup = 80, Top = 90;

inline constexpr std::array<std::pair<std::string_view, int>, 10> Names{{
    {"street", Street}, {"floor", Floor}, {"guests", Guests}, {"bar", Bar}, {"chef", Chef}, {"worktop", Worktop},
    {"bubbles", Bubbles}, {"interface", Interface}, {"popup", Popup}, {"top", Top}}};
// clang-format on
}
