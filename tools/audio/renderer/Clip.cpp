/*
 * Measures how loud a stereo clip is and changes clips in place. For perceived loudness, each
 * channel is filtered, its power is gathered into overlapping windows, and either the loudest
 * window or a mean without the quiet ones is converted to LUFS. Normalize does not measure
 * loudness itself, so its caller must pass a value taken from the clip in its present state. The
 * loops take their length from one channel and index both, so the two channels must stay equally
 * long.
 */
#include "Clip.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <numbers>
#include <stdexcept>

// Both clips start at frame 0, so a sound that should come later needs silent frames in front.
// Resize fills new frames with zeros, which makes adding to them correct. Sums may exceed 1;
// nothing is limited here.
void Clip::Mix(const Clip& other, double gain) {
    if (other.Size() > Size()) Resize(other.Size());
    for (size_t i = 0; i < other.Size(); ++i) {
        left[i] += static_cast<float>(other.left[i] * gain);
        right[i] += static_cast<float>(other.right[i] * gain);
    }
}

void Clip::Scale(double gain) {
    for (auto* channel : {&left, &right})
        for (float& sample : *channel) sample = static_cast<float>(sample * gain);
}

// A finite value keeps later arithmetic valid: Normalize would otherwise multiply zero samples by
// an infinite gain and get NaN.
constexpr double Silence = -120;  // instead of minus infinity, in dBFS or LUFS

double GainToDecibels(double gain) { return gain > 0 ? 20 * std::log10(gain) : Silence; }
double DecibelsToGain(double decibels) { return std::pow(10, decibels / 20); }

double PeakLevel(const Clip& clip) {
    float peak = 0;
    for (const auto* channel : {&clip.left, &clip.right})
        for (float sample : *channel) peak = std::max(peak, std::abs(sample));
    return GainToDecibels(peak);
}

namespace {

// The K-weighting of ITU-R BS.1770, the standard behind LUFS: a high shelf and a high-pass filter imitate the
// ear, which perceives treble as louder and deep bass as softer.
std::vector<double> ApplyKWeighting(const std::vector<float>& samples) {
    // The tangent adapts the corner frequency to a digital filter, so the coefficients follow
    // SampleRate.
    const double shelf = std::tan(std::numbers::pi * 1681.974450955533 / SampleRate);
    const double shelfQ = 0.7071752369554196, shelfGain = std::pow(10, 3.999843853973347 / 20);
    const double bandGain = std::pow(shelfGain, 0.4996667741545416);
    const double a0 = 1 + shelf / shelfQ + shelf * shelf;
    const double highPass = std::tan(std::numbers::pi * 38.13547087602444 / SampleRate);
    const double highPassQ = 0.5003270373238773, c0 = 1 + highPass / highPassQ + highPass * highPass;
    // Each row holds b0, b1, b2, a1, a2, scaled so that a0 is 1. The second row's 1, -2, 1 add up
    // to zero, which removes a constant offset.
    const std::array<std::array<double, 5>, 2> filters{{
        {(shelfGain + bandGain * shelf / shelfQ + shelf * shelf) / a0, 2 * (shelf * shelf - shelfGain) / a0,
         (shelfGain - bandGain * shelf / shelfQ + shelf * shelf) / a0, 2 * (shelf * shelf - 1) / a0,
         (1 - shelf / shelfQ + shelf * shelf) / a0},
        {1, -2, 1, 2 * (highPass * highPass - 1) / c0, (1 - highPass / highPassQ + highPass * highPass) / c0},
    }};
    std::vector<double> out(samples.begin(), samples.end());
    for (const auto& [b0, b1, b2, a1, a2] : filters) {
        double z1 = 0, z2 = 0;
        for (double& sample : out) {
            const double in = sample;
            // z1 and z2 carry the filter's memory to the next sample. z1 must be updated first,
            // because it needs the old z2.
            sample = b0 * in + z1;
            z1 = b1 * in - a1 * sample + z2;
            z2 = b2 * in - a2 * sample;
        }
    }
    return out;
}

double PowerToLufs(double power) { return power > 0 ? -0.691 + 10 * std::log10(power) : Silence; }

// The power of overlapping 0.4 s windows, one every 0.1 s. Silence is added at the end, so that
// even a short clip fills a window.
std::vector<double> WindowPowers(const Clip& clip) {
    constexpr size_t StepFrames = SampleRate / 10;
    const auto left = ApplyKWeighting(clip.left), right = ApplyKWeighting(clip.right);
    // One extra step holds the incomplete rest and three are silent. A clip of 1000 frames gets 4
    // steps and thus one window; so does an empty clip, so the result is never empty.
    std::vector<double> steps(clip.Size() / StepFrames + 4);
    // Dividing by the frames of a whole window makes the sum of four steps its mean power. The
    // channels are added, not averaged.
    for (size_t i = 0; i < clip.Size(); ++i)
        steps[i / StepFrames] += (left[i] * left[i] + right[i] * right[i]) / (4 * StepFrames);
    std::vector<double> windows;
    for (size_t i = 0; i + 3 < steps.size(); ++i)
        windows.push_back(steps[i] + steps[i + 1] + steps[i + 2] + steps[i + 3]);
    return windows;
}

// Averages powers rather than decibels. If no window is loud enough the result is 0, which
// PowerToLufs turns into Silence.
double MeanPowerAbove(const std::vector<double>& powers, double minLufs) {
    double sum = 0;
    int count = 0;
    for (double power : powers)
        if (PowerToLufs(power) > minLufs) {
            sum += power;
            ++count;
        }
    return count ? sum / count : 0;
}

}

// Leaves out silent windows, then those more than 10 dB below the mean of the others, as the standard demands.
double IntegratedLoudness(const Clip& clip) {
    constexpr double MaxSilentLufs = -70;
    const auto powers = WindowPowers(clip);
    // The inner call finds the mean of the windows above -70 LUFS. If that is -20, the outer call
    // averages the windows above -30.
    return PowerToLufs(MeanPowerAbove(powers, PowerToLufs(MeanPowerAbove(powers, MaxSilentLufs)) - 10));
}

double MaxMomentaryLoudness(const Clip& clip) {
    const auto powers = WindowPowers(clip);
    // Louder windows have higher power, so only the maximum needs converting. WindowPowers returns
    // at least one window, so the iterator can be dereferenced.
    return PowerToLufs(*std::max_element(powers.begin(), powers.end()));
}

// content/audio/guide.md explains the classes: "gain" is for coins and the like, "bed" for background loops.
double TargetLoudness(const std::string& loudnessClass) {
    static const std::map<std::string, double> targets{
        {"prize", -18}, {"call", -20}, {"gain", -22},   {"work", -26},
        {"tap", -30},   {"bed", -30},  {"jingle", -18}, {"music", -24},
    };
    const auto found = targets.find(loudnessClass);
    if (found == targets.end()) throw std::runtime_error("unknown loudness class: " + loudnessClass);
    return found->second;
}

void Normalize(Clip& clip, double measuredLoudness, double targetLoudness) {
    constexpr double MaxPeakLevel = -1.5;
    // The smaller gain wins. From -30 LUFS with a peak of -6 dBFS, a target of -20 asks for 10 dB,
    // but the peak allows 4.5, so the clip ends at -25.5 LUFS.
    clip.Scale(DecibelsToGain(std::min(targetLoudness - measuredLoudness, MaxPeakLevel - PeakLevel(clip))));
}

bool LoopsWithoutClick(const Clip& clip, size_t start, size_t end) {
    constexpr size_t ComparedSamples = 200;  // at each end
    for (const auto* channel : {&clip.left, &clip.right}) {
        const std::vector<float>& samples = *channel;
        float largestStep = 0;
        // `end` is exclusive and must be greater than `start`. The second condition keeps both
        // comparisons inside a loop shorter than 200 frames.
        for (size_t i = 1; i < ComparedSamples && i < end - start; ++i) {
            largestStep = std::max(largestStep, std::abs(samples[start + i] - samples[start + i - 1]));
            largestStep = std::max(largestStep, std::abs(samples[end - i] - samples[end - i - 1]));
        }
        if (std::abs(samples[start] - samples[end - 1]) > largestStep) return false;
    }
    return true;
}

void TrimEnd(Clip& clip) {
    // Being relative to the peak, the threshold works before the clip is normalized: a peak of 0.5
    // gives about 0.0016. It stays above zero even for a silent clip, which is therefore cut to
    // nothing.
    const float threshold = static_cast<float>(DecibelsToGain(PeakLevel(clip) - 50));  // 50 dB below the peak
    size_t end = clip.Size();
    while (end > 0 && std::max(std::abs(clip.left[end - 1]), std::abs(clip.right[end - 1])) < threshold)
        --end;
    clip.Resize(end);
    // At most 0.1 s, and at most a quarter of a short clip: 8000 frames get a fade of 2000. The
    // last sample is multiplied by 0, so the clip ends without a step.
    const size_t fadeFrames = std::min<size_t>(end / 4, SampleRate / 10);
    for (size_t i = 0; i < fadeFrames; ++i)
        for (auto* channel : {&clip.left, &clip.right})
            (*channel)[end - 1 - i] *= static_cast<float>(i) / fadeFrames;
}
