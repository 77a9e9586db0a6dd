// A colour with its opacity, each part from 0 to 1. Written "#rrggbb" or "#rrggbbaa" in scenes and texts.
#pragma once
#include <string_view>

struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    static Color Hex(std::string_view text);  // white for a text that is no colour
    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    friend Color operator*(Color p, Color q) { return {p.r * q.r, p.g * q.g, p.b * q.b, p.a * q.a}; }
    friend bool operator==(const Color&, const Color&) = default;
};

inline Color Mix(Color p, Color q, float part) {
    return {p.r + (q.r - p.r) * part, p.g + (q.g - p.g) * part, p.b + (q.b - p.b) * part,
            p.a + (q.a - p.a) * part};
}
