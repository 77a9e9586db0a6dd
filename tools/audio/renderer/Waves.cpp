#include "Waves.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <stdexcept>

#include "Clip.h"
#include "Tokens.h"

namespace {

// Smooths the jump of a saw or square wave, which would otherwise cause aliasing.
double PolyBlep(double phase, double phaseStep) {
    if (phase < phaseStep) return phase / phaseStep * (2 - phase / phaseStep) - 1;
    if (phase > 1 - phaseStep) return std::pow((phase - 1) / phaseStep + 1, 2);
    return 0;
}

}

double Wave(const std::string& shape, double phase, double phaseStep) {
    phase -= std::floor(phase);
    if (shape == "sine") return std::sin(2 * std::numbers::pi * phase);
    if (shape == "triangle") return 4 * std::abs(phase - 0.5) - 1;
    if (shape == "saw") return 1 - 2 * phase + PolyBlep(phase, phaseStep);
    if (shape == "square") {
        const double oppositePhase = phase < 0.5 ? phase + 0.5 : phase - 0.5;
        return (phase < 0.5 ? 1 : -1) + PolyBlep(phase, phaseStep) - PolyBlep(oppositePhase, phaseStep);
    }
    throw std::runtime_error("unknown shape: " + shape);
}

// Returns three frequencies in hertz, then their strengths.
std::array<double, 6> VowelFormants(char letter) {
    switch (letter) {
        case 'a': return {800, 1250, 2800, 1, 0.6, 0.2};
        case 'e': return {480, 2000, 2900, 1, 0.4, 0.25};
        case 'i': return {300, 2400, 3200, 1, 0.35, 0.25};
        case 'o': return {470, 850, 2700, 1, 0.5, 0.1};
        case 'u': return {330, 750, 2500, 1, 0.3, 0.06};
        case 'm': return {250, 1000, 2300, 0.8, 0.06, 0.03};
        default: throw std::runtime_error(std::string("unknown vowel: ") + letter);
    }
}

Curve::Curve(const std::string& text) {
    constexpr int ConcertPitch = 69;  // MIDI pitch of the note with 440 Hz
    for (const std::string& point : Split(text, '>')) {
        const int pitch = NotePitch(point);  // negative if the point is a plain number
        points.push_back(pitch < 0 ? ToNumber(point) : 440 * std::exp2((pitch - ConcertPitch) / 12.0));
    }
}

double Curve::At(double progress) const {
    const double position = std::clamp(progress, 0.0, 1.0) * (points.size() - 1);
    const auto index = static_cast<size_t>(position);
    if (index + 1 >= points.size()) return points.back();
    const double from = points[index], to = points[index + 1], fraction = position - index;
    // Positive values change by equal ratios, which the ear perceives as an even glide.
    return from > 0 && to > 0 ? from * std::pow(to / from, fraction) : from + (to - from) * fraction;
}

Filter::Output Filter::Step(double in, double frequency, double q) {
    // Trapezoidal integration: z1 and z2 are the states of the two integrators, k is the damping.
    const double g = std::tan(std::numbers::pi * std::min(frequency, 0.45 * SampleRate) / SampleRate), k = 1 / q;
    const double a1 = 1 / (1 + g * (g + k)), v3 = in - z2;
    const double band = a1 * z1 + g * a1 * v3, low = z2 + g * band;
    z1 = 2 * band - z1;
    z2 = 2 * low - z2;
    return {low, k * band, in - k * band - low};
}
