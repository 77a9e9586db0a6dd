// An RGBA colour with channels from 0 to 1. Scenes and texts write it as "#rrggbb" or "#rrggbbaa".
#pragma once
#include <string_view>

struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    static Color FromHex(std::string_view text);  // white if the text is not a valid colour
    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    friend Color operator*(Color p, Color q) { return {p.r * q.r, p.g * q.g, p.b * q.b, p.a * q.a}; }
    friend bool operator==(const Color&, const Color&) = default;
};

inline Color Lerp(Color p, Color q, float fraction) {
    return {p.r + (q.r - p.r) * fraction, p.g + (q.g - p.g) * fraction, p.b + (q.b - p.b) * fraction,
            p.a + (q.a - p.a) * fraction};
}
