// The building blocks of effects: random numbers, curves, waves, filters and vowels.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

// Random numbers from 0 to 1, the same in every build.
class Dice {
  public:
    explicit Dice(uint32_t seed) : state(seed * 2654435761u + 1) {}
    double Roll() {
        state ^= state << 13, state ^= state >> 17, state ^= state << 5;
        return state / 4294967296.0;
    }
    double Spread() { return 2 * Roll() - 1; }

  private:
    uint32_t state;
};

// A value that moves through evenly spaced points: "600>1200>900", or notes: "c5>g5".
class Curve {
  public:
    explicit Curve(const std::string& text);
    double At(double share) const;

  private:
    std::vector<double> points;
};

// A state variable filter, which stays stable while its frequency changes.
class Filter {
  public:
    struct Out {
        double low, band, high;
    };
    Out Step(double in, double frequency, double q);

  private:
    double z1 = 0, z2 = 0;
};

// One sample of a sine, triangle, saw or square wave. `step` is the fraction of a cycle that one frame takes.
double Wave(const std::string& shape, double phase, double step);

// The resonances of the mouth for a, e, i, o, u and m: three frequencies, then their strengths.
std::array<double, 6> Vowel(char letter);
