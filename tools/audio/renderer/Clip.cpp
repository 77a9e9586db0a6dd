#include "Clip.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <numbers>
#include <stdexcept>

void Clip::Add(const Clip& other, double gain) {
    if (other.Size() > Size()) Resize(other.Size());
    for (size_t i = 0; i < other.Size(); ++i) {
        left[i] += static_cast<float>(other.left[i] * gain);
        right[i] += static_cast<float>(other.right[i] * gain);
    }
}

void Clip::Scale(double gain) {
    for (auto* side : {&left, &right})
        for (float& sample : *side) sample = static_cast<float>(sample * gain);
}

double Decibels(double ratio) { return ratio > 0 ? 20 * std::log10(ratio) : -120; }
double Ratio(double decibels) { return std::pow(10, decibels / 20); }

double Peak(const Clip& clip) {
    float highest = 0;
    for (const auto* side : {&clip.left, &clip.right})
        for (float sample : *side) highest = std::max(highest, std::abs(sample));
    return Decibels(highest);
}

namespace {

// The two filters that LUFS is based on: the ear perceives treble as louder and deep bass as softer.
std::vector<double> KWeighted(const std::vector<float>& samples) {
    const double shelf = std::tan(std::numbers::pi * 1681.974450955533 / SampleRate);
    const double shelfQ = 0.7071752369554196, high = std::pow(10, 3.999843853973347 / 20);
    const double middle = std::pow(high, 0.4996667741545416);
    const double a0 = 1 + shelf / shelfQ + shelf * shelf;
    const double cut = std::tan(std::numbers::pi * 38.13547087602444 / SampleRate);
    const double cutQ = 0.5003270373238773, c0 = 1 + cut / cutQ + cut * cut;
    const std::array<std::array<double, 5>, 2> stages{{
        {(high + middle * shelf / shelfQ + shelf * shelf) / a0, 2 * (shelf * shelf - high) / a0,
         (high - middle * shelf / shelfQ + shelf * shelf) / a0, 2 * (shelf * shelf - 1) / a0,
         (1 - shelf / shelfQ + shelf * shelf) / a0},
        {1, -2, 1, 2 * (cut * cut - 1) / c0, (1 - cut / cutQ + cut * cut) / c0},
    }};
    std::vector<double> out(samples.begin(), samples.end());
    for (const auto& [b0, b1, b2, a1, a2] : stages) {
        double z1 = 0, z2 = 0;
        for (double& sample : out) {
            const double in = sample;
            sample = b0 * in + z1;
            z1 = b1 * in - a1 * sample + z2;
            z2 = b2 * in - a2 * sample;
        }
    }
    return out;
}

double Lufs(double power) { return power > 0 ? -0.691 + 10 * std::log10(power) : -120; }

// The power of overlapping 0.4 s windows, one every 0.1 s. Short clips are padded with silence.
std::vector<double> Windows(const Clip& clip) {
    constexpr size_t Step = SampleRate / 10;
    const auto left = KWeighted(clip.left), right = KWeighted(clip.right);
    std::vector<double> steps(clip.Size() / Step + 4);
    for (size_t i = 0; i < clip.Size(); ++i)
        steps[i / Step] += (left[i] * left[i] + right[i] * right[i]) / (4 * Step);
    std::vector<double> result;
    for (size_t i = 0; i + 3 < steps.size(); ++i)
        result.push_back(steps[i] + steps[i + 1] + steps[i + 2] + steps[i + 3]);
    return result;
}

double MeanAbove(const std::vector<double>& powers, double gate) {
    double sum = 0;
    int count = 0;
    for (double power : powers)
        if (Lufs(power) > gate) sum += power, ++count;
    return count ? sum / count : 0;
}

}

double LongLoudness(const Clip& clip) {
    const auto powers = Windows(clip);
    return Lufs(MeanAbove(powers, Lufs(MeanAbove(powers, -70)) - 10));
}

double BurstLoudness(const Clip& clip) {
    const auto powers = Windows(clip);
    return Lufs(*std::max_element(powers.begin(), powers.end()));
}

double ClassLoudness(const std::string& name) {
    static const std::map<std::string, double> classes{
        {"prize", -18}, {"call", -20}, {"gain", -22},   {"work", -26},
        {"tap", -30},   {"bed", -30},  {"jingle", -18}, {"music", -24},
    };
    const auto found = classes.find(name);
    if (found == classes.end()) throw std::runtime_error("unknown loudness: " + name);
    return found->second;
}

void Level(Clip& clip, double measured, double wanted) {
    clip.Scale(Ratio(std::min(wanted - measured, -1.5 - Peak(clip))));
}

bool Joins(const Clip& clip, size_t start, size_t end) {
    for (const auto* side : {&clip.left, &clip.right}) {
        const std::vector<float>& samples = *side;
        float widest = 0;
        for (size_t i = 1; i < 200 && i < end - start; ++i) {
            widest = std::max(widest, std::abs(samples[start + i] - samples[start + i - 1]));
            widest = std::max(widest, std::abs(samples[end - i] - samples[end - i - 1]));
        }
        if (std::abs(samples[start] - samples[end - 1]) > widest) return false;
    }
    return true;
}

void TrimEnd(Clip& clip) {
    const float silence = static_cast<float>(Ratio(Peak(clip) - 50));
    size_t end = clip.Size();
    while (end > 0 && std::max(std::abs(clip.left[end - 1]), std::abs(clip.right[end - 1])) < silence) --end;
    clip.Resize(end);
    const size_t fade = std::min<size_t>(end / 4, SampleRate / 10);
    for (size_t i = 0; i < fade; ++i)
        for (auto* side : {&clip.left, &clip.right}) (*side)[end - 1 - i] *= static_cast<float>(i) / fade;
}
