// An array that counts from 1, for fields that differ only in a number: GemsPack7 is GemsPack[7], P2_Gem is P[2].Gem.
#pragma once
#include <array>
#include <cstddef>

template <class T, int last>
struct Numbered {
    std::array<T, last> all{};

    T& operator[](int number) { return all.at(static_cast<size_t>(number - 1)); }
    const T& operator[](int number) const { return all.at(static_cast<size_t>(number - 1)); }
    static constexpr int Last() { return last; }
    auto begin() { return all.begin(); }
    auto end() { return all.end(); }
    auto begin() const { return all.begin(); }
    auto end() const { return all.end(); }
};
