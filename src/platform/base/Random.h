// The game's random number generator. Tests seed it to make a game repeatable.
#pragma once
#include <algorithm>
#include <random>
#include <vector>

class Random {
  public:
    void Seed(unsigned seed) { engine.seed(seed); }
    int Range(int min, int end) {  // min <= result < end; returns min if the range is empty
        return end <= min ? min : min + static_cast<int>(engine() % static_cast<unsigned>(end - min));
    }
    float Range(float min, float max) { return min + (max - min) * Fraction(); }
    // 0 <= result < 1. Uses 24 random bits, as many as a float can hold exactly.
    float Fraction() { return static_cast<float>(engine() >> 8) / static_cast<float>(1u << 24); }
    template <class T>  // throws if there are no items
    T& Pick(std::vector<T>& items) {
        return items.at(static_cast<size_t>(Range(0, static_cast<int>(items.size()))));
    }
    template <class T>
    void Shuffle(std::vector<T>& items) {
        // Takes one number from `engine` however many items there are, so the numbers that follow with the same
        // seed don't depend on the length of the list.
        std::ranges::shuffle(items, std::mt19937(engine()));
    }

  private:
    std::mt19937 engine{std::random_device{}()};
};

Random& TheRandom();
