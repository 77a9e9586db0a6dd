// Positions, sizes, rectangles and transforms, usually in canvas units. The origin of the canvas is the centre of
// the screen, and y points up.
#pragma once
#include <cmath>

struct Vec2 {
    float x = 0, y = 0;

    Vec2& operator+=(Vec2 other) { return *this = *this + other; }
    Vec2& operator-=(Vec2 other) { return *this = *this - other; }
    Vec2& operator*=(float factor) { return *this = *this * factor; }
    friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
    friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
    // Multiplies x by x and y by y; not a dot product.
    friend Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
    friend Vec2 operator*(Vec2 a, float factor) { return {a.x * factor, a.y * factor}; }
    friend Vec2 operator/(Vec2 a, float factor) { return {a.x / factor, a.y / factor}; }
    friend Vec2 operator-(Vec2 a) { return {-a.x, -a.y}; }
    friend bool operator==(Vec2 a, Vec2 b) = default;

    float Length() const { return std::hypot(x, y); }
};

// Linear interpolation: a for the fraction 0, b for 1.
inline float Lerp(float a, float b, float fraction) { return a + (b - a) * fraction; }
inline Vec2 Lerp(Vec2 a, Vec2 b, float fraction) { return a + (b - a) * fraction; }

struct Rect {
    Vec2 origin, size;  // `origin` is the lower left corner
    bool Contains(Vec2 p) const {
        return p.x >= origin.x && p.y >= origin.y && p.x < origin.x + size.x && p.y < origin.y + size.y;
    }
    Vec2 Centre() const { return origin + size * 0.5f; }
};

// An affine transform, usually from a node's own coordinates to the canvas.
struct Matrix {
    float a = 1, b = 0, c = 0, d = 1, x = 0, y = 0;  // columns (a, b), (c, d) and the translation (x, y)

    Vec2 operator*(Vec2 p) const { return {a * p.x + c * p.y + x, b * p.x + d * p.y + y}; }
    // The product applies `n` first, then `m`.
    friend Matrix operator*(const Matrix& m, const Matrix& n) {
        return {m.a * n.a + m.c * n.b, m.b * n.a + m.d * n.b,       m.a * n.c + m.c * n.d,
                m.b * n.c + m.d * n.d, m.a * n.x + m.c * n.y + m.x, m.b * n.x + m.d * n.y + m.y};
    }
    // A matrix that scales to 0 has no inverse; the result then maps every point to the origin.
    Matrix Inverse() const {
        float det = a * d - b * c;
        if (det == 0) return {0, 0, 0, 0, 0, 0};
        return {d / det, -b / det, -c / det, a / det, (c * y - d * x) / det, (b * x - a * y) / det};
    }
};
