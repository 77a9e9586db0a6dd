// The raw materials of effects: chance, moving values, waves, filters and vowels.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

// The same numbers at every build, from 0 to 1.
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

// A value that moves through evenly spaced points: "600>1200>900", also with notes: "c5>g5".
class Curve {
  public:
    explicit Curve(const std::string& text);
    double At(double share) const;

  private:
    std::vector<double> points;
};

// A state variable filter: stable while its frequency moves.
class Filter {
  public:
    struct Out {
        double low, band, high;
    };
    Out Step(double in, double frequency, double q);

  private:
    double z1 = 0, z2 = 0;
};

// One moment of a sine, triangle, saw or square; step is the share of a turn that one frame takes.
double Wave(const std::string& shape, double phase, double step);

// Resonances of the mouth for a, e, i, o, u and m: three frequencies and their strengths.
std::array<double, 6> Vowel(char letter);
