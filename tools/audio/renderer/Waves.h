// The building blocks of synthesised sounds: random numbers, curves, waves, filters and vowels.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

// Random numbers that are the same in every build (the xorshift algorithm).
class Random {
  public:
    explicit Random(uint32_t seed) : state(seed * 2654435761u + 1) {}
    double Next() {  // from 0 to 1
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return state / 4294967296.0;
    }
    double NextSigned() { return 2 * Next() - 1; }  // from -1 to 1

  private:
    uint32_t state;
};

// A value that glides through evenly spaced points: "600>1200>900", or notes: "c5>g5".
class Curve {
  public:
    explicit Curve(const std::string& text);
    double At(double progress) const;  // from 0, the first point, to 1, the last one

  private:
    std::vector<double> points;
};

// A state variable filter, which stays stable while its frequency changes.
class Filter {
  public:
    struct Output {
        double low, band, high;
    };
    Output Step(double in, double frequency, double q);

  private:
    double z1 = 0, z2 = 0;
};

// One sample of a sine, triangle, saw or square wave. The phase and its change per sample are in cycles; the change
// is needed to round the jumps of saw and square waves, which would cause aliasing.
double Wave(const std::string& shape, double phase, double phaseStep);

// The formants of a, e, i, o, u and m, which are resonances of the mouth: three frequencies in hertz,
// then their strengths.
std::array<double, 6> VowelFormants(char letter);
