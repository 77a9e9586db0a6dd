// The random number generator of the game's logic. Tests seed it to get the same game again.
#pragma once
#include <algorithm>
#include <random>
#include <vector>

class Random {
  public:
    void Seed(unsigned seed) { engine.seed(seed); }
    int Range(int low, int beyond) {  // low <= result < beyond; low if the range is empty
        return beyond <= low ? low : low + static_cast<int>(engine() % static_cast<unsigned>(beyond - low));
    }
    float Range(float low, float high) { return low + (high - low) * Part(); }
    // 0 <= result < 1.
    float Part() { return static_cast<float>(engine() >> 8) / static_cast<float>(1u << 24); }
    template <class T>
    T& Pick(std::vector<T>& from) {
        return from.at(static_cast<size_t>(Range(0, static_cast<int>(from.size()))));
    }
    template <class T>
    void Shuffle(std::vector<T>& all) {
        std::ranges::shuffle(all, std::mt19937(engine()));
    }

  private:
    std::mt19937 engine{std::random_device{}()};
};

Random& Chance();
