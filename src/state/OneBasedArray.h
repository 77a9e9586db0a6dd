// An array whose indices start at 1. It replaces numbered fields of older versions: GemsPack7 is now GemsPack[7],
// and P2_Gem is P[2].Gem.
#pragma once
#include <array>
#include <cstddef>

template <class T, int last>
struct OneBasedArray {
    std::array<T, last> values{};

    T& operator[](int number) { return values.at(static_cast<size_t>(number - 1)); }
    const T& operator[](int number) const { return values.at(static_cast<size_t>(number - 1)); }
    auto begin() { return values.begin(); }
    auto end() { return values.end(); }
    auto begin() const { return values.begin(); }
    auto end() const { return values.end(); }
};
