// The random number generator of the game's logic. Tests seed it to get the same game again.
#pragma once
#include <algorithm>
#include <random>
#include <vector>

class Random {
  public:
    void Seed(unsigned seed) { engine.seed(seed); }
    int Range(int low, int end) {  // low <= result < end; low if the range is empty
        return end <= low ? low : low + static_cast<int>(engine() % static_cast<unsigned>(end - low));
    }
    float Range(float low, float high) { return low + (high - low) * Fraction(); }
    // 0 <= result < 1.
    float Fraction() { return static_cast<float>(engine() >> 8) / static_cast<float>(1u << 24); }
    template <class T>
    T& Pick(std::vector<T>& items) {
        return items.at(static_cast<size_t>(Range(0, static_cast<int>(items.size()))));
    }
    template <class T>
    void Shuffle(std::vector<T>& items) {
        std::ranges::shuffle(items, std::mt19937(engine()));
    }

  private:
    std::mt19937 engine{std::random_device{}()};
};

Random& TheRandom();
