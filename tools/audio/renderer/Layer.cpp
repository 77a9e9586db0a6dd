#include "Layer.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <set>
#include <stdexcept>
#include <vector>

#include "Instruments.h"
#include "Tokens.h"
#include "Waves.h"

namespace {

constexpr double Tau = 2 * std::numbers::pi;
constexpr double SilentExponent = -6.9;  // exp(-6.9) is -60 dB, which counts as silence

// Noise and grains use the same random numbers in both passes of a loop.
class LayerRenderer {
  public:
    LayerRenderer(const Layer& source, double secondsOfLoop, uint32_t randomSeed)
        : layer(source), loopSeconds(secondsOfLoop), seed(randomSeed) {
        start = IsLoop() ? 0 : Number("at", 0);
        length = IsLoop() ? loopSeconds : Number("for", 0.3);
        passFrames = static_cast<size_t>(length * SampleRate);
        passes = IsLoop() ? 2 : 1;
    }

    Clip Render(const std::string& soundfont) {
        Clip clip = layer.kind == "note" ? RenderNotes(soundfont) : Pan(Shape(Synthesise()));
        // All layers have the same peak before their gain.
        clip.Scale(DecibelsToGain(Number("gain", 0) - PeakLevel(clip)));
        clip = Repeat(clip);
        for (const auto& [name, value] : layer.settings)
            if (!usedSettings.contains(name))
                throw std::runtime_error(layer.kind + " has no setting called " + name);
        return clip;
    }

  private:
    // Returns a setting and marks it as used, so that Render can report misspelt ones.
    std::string Text(const std::string& name, const std::string& fallback) {
        usedSettings.insert(name);
        const auto found = layer.settings.find(name);
        return found == layer.settings.end() ? fallback : found->second;
    }
    double Number(const std::string& name, double fallback) {
        const std::string value = Text(name, "");
        return value.empty() ? fallback : ToNumber(value);
    }
    bool IsLoop() const { return loopSeconds > 0; }
    // Adjusts a frequency so that a loop contains a whole number of cycles.
    double FitToLoop(double frequency) const {
        return IsLoop() ? std::round(frequency * loopSeconds) / loopSeconds : frequency;
    }

    // "c5+e5+g5" is a chord. With "run" or "line", the notes follow each other after that many seconds. With "run"
    // they ring on; with "line", each note ends the previous one.
    Clip RenderNotes(const std::string& soundfont) {
        if (IsLoop()) throw std::runtime_error("a loop can't contain notes of an instrument");
        const Instrument instrument{Text("instrument", "glockenspiel"), Number("pan", 0), Number("room", 0.2)};
        const double run = Number("run", 0), line = Number("line", 0);
        const int velocity = static_cast<int>(Number("velocity", 100));
        std::vector<TimedNote> notes;
        double noteStart = start;
        for (const std::string& name : Split(Text("pitch", "c5"), '+')) {
            const int pitch = instrument.name == "drums" ? DrumPitch(name) : NotePitch(name);
            if (pitch < 0) throw std::runtime_error("unknown note: " + name);
            notes.push_back({noteStart, noteStart + line, pitch, velocity});
            noteStart += run + line;
        }
        const double end = notes.back().start + length;
        for (TimedNote& note : notes)
            if (line == 0 || &note == &notes.back()) note.end = end;
        constexpr double FadeSeconds = 1.5;  // in which the last notes fade
        return PlayNotes(soundfont, instrument, notes, end + FadeSeconds);
    }

    Clip Pan(const std::vector<double>& samples) {
        const double pan = Number("pan", 0);
        const auto startFrame = static_cast<size_t>(start * SampleRate);
        Clip clip(startFrame + samples.size());
        for (size_t i = 0; i < samples.size(); ++i) {
            clip.left[startFrame + i] = static_cast<float>(samples[i] * std::min(1.0, 1 - pan));
            clip.right[startFrame + i] = static_cast<float>(samples[i] * std::min(1.0, 1 + pan));
        }
        return clip;
    }

    // Repeats the sound at regular or changing intervals. The repeats can grow louder or softer.
    Clip Repeat(const Clip& original) {
        const double count = Number("times", 1), decibelsPerRepeat = Number("louder", 0);
        const Curve interval(Text("every", "0.1"));
        if (IsLoop() && count > 1) throw std::runtime_error("a loop can't use \"times\"");
        Clip clip = original;
        double delay = 0;
        for (int i = 1; i < count; ++i) {
            delay += interval.At((i - 1) / std::max(1.0, count - 2));
            Clip copy(static_cast<size_t>(delay * SampleRate));
            copy.left.insert(copy.left.end(), original.left.begin(), original.left.end());
            copy.right.insert(copy.right.end(), original.right.begin(), original.right.end());
            clip.Mix(copy, DecibelsToGain(i * decibelsPerRepeat));
        }
        return clip;
    }

    std::vector<double> Synthesise() {
        if (layer.kind == "noise") return Noise();
        if (layer.kind == "grains") return Grains();
        if (layer.kind == "tone") return Tone();
        if (layer.kind == "voice") return Voice();
        throw std::runtime_error("unknown layer: " + layer.kind);
    }

    // How far the wave advances in each frame of a pass, in cycles. In a loop, the steps add up to whole cycles,
    // so that the next pass continues without a click.
    std::vector<double> PhaseSteps(const std::string& defaultPitch) {
        const Curve pitch(Text("pitch", defaultPitch));
        const double vibratoRate = FitToLoop(Number("vibrato", 0)), depth = Number("depth", 0.3);
        std::vector<double> steps(passFrames);
        double total = 0;
        for (size_t i = 0; i < passFrames; ++i) {
            const double semitones = depth * std::sin(Tau * vibratoRate * i / SampleRate);
            total += steps[i] =
                pitch.At(static_cast<double>(i) / passFrames) * std::exp2(semitones / 12) / SampleRate;
        }
        if (IsLoop())
            for (double& step : steps) step *= std::round(total) / total;
        return steps;
    }

    std::vector<double> Noise() const {
        std::vector<double> samples;
        for (size_t pass = 0; pass < passes; ++pass) {
            Random random(seed);
            for (size_t i = 0; i < passFrames; ++i) samples.push_back(random.NextSigned());
        }
        return samples;
    }

    // With the setting "ring", a second wave modulates the frequency, which makes the tone sound metallic.
    std::vector<double> Tone() {
        const std::string shape = Text("shape", "sine");
        const double modulatorRatio = Number("ring", 0), modulation = Number("bite", 1.5),
                     modulationFall = Number("bitefall", 0.15);
        const auto steps = PhaseSteps("a4");
        std::vector<double> samples(passFrames * passes);
        double phase = 0;
        for (size_t i = 0; i < samples.size(); ++i) {
            const double step = steps[i % passFrames];
            const double strength =
                IsLoop() ? modulation
                         : modulation * std::exp(SilentExponent * i / (modulationFall * SampleRate));
            const double shift =
                modulatorRatio > 0 ? strength * std::sin(Tau * modulatorRatio * phase) / Tau : 0;
            samples[i] = Wave(shape, phase + shift, step);
            phase += step;
        }
        return samples;
    }

    // Many short tones that fade quickly: high ones sound like crackling fat, low and rising ones like bubbles.
    std::vector<double> Grains() {
        const Curve rate(Text("rate", "40")), pitch(Text("pitch", "3000"));
        const double scatter = Number("scatter", 12), ringing = Number("ringing", 0.01),
                     rise = Number("rise", 0);
        std::vector<double> samples(passFrames * passes);
        for (size_t pass = 0; pass < passes; ++pass) {
            Random random(seed);
            for (double time = 0;;) {
                // Grains are independent of each other, so the time between them is exponentially distributed.
                time += -std::log(1 - random.Next()) / rate.At(time / length);
                const double frequency = pitch.At(time / length) * std::exp2(scatter * random.NextSigned() / 12);
                const double strength = std::pow(random.Next(), 2);
                const double grainSeconds = ringing * (0.6 + 0.8 * random.Next());
                if (time >= length) break;
                const auto startFrame = pass * passFrames + static_cast<size_t>(time * SampleRate);
                double phase = 0;
                for (size_t i = 0; i < grainSeconds * SampleRate && startFrame + i < samples.size(); ++i) {
                    const double age = i / (grainSeconds * SampleRate);
                    const double fadeIn = std::min(1.0, i / 20.0);  // prevents a click
                    const double amplitude = strength * std::exp(SilentExponent * age) * fadeIn;
                    samples[startFrame + i] += amplitude * std::sin(Tau * phase);
                    phase += frequency * std::exp2(rise * age / 12) / SampleRate;
                }
            }
        }
        return samples;
    }

    // A syllable such as "m>a>o": a buzz filtered by the formants of its letters.
    std::vector<double> Voice() {
        const std::string vowels = Text("vowels", "a");
        const double breath = Number("breath", 0.05), formantScale = Number("mouth", 1);
        const auto steps = PhaseSteps("a3");
        std::array<Filter, 3> formantFilters;
        Filter throat;
        Random random(seed);
        std::vector<double> samples(passFrames * passes);
        double phase = 0;
        for (size_t i = 0; i < samples.size(); ++i) {
            const double position = static_cast<double>(i % passFrames) / passFrames * (vowels.size() / 2);
            const auto index = static_cast<size_t>(position) * 2;  // skips the ">" between two vowels
            const auto from = VowelFormants(vowels[index]);
            const auto to = VowelFormants(vowels[std::min(index + 2, vowels.size() - 1)]);
            // Holds each letter for a moment before gliding to the next.
            const double fraction = std::clamp((position - std::floor(position)) * 1.6 - 0.3, 0.0, 1.0);
            const double air = Wave("saw", phase, steps[i % passFrames]) + breath * random.NextSigned();
            const double buzz = throat.Step(air, 3200, 0.7).low;
            for (int n = 0; n < 3; ++n) {  // VowelFormants returns three frequencies, then their strengths
                const double frequency = formantScale * (from[n] + (to[n] - from[n]) * fraction);
                const double strength = from[n + 3] + (to[n + 3] - from[n + 3]) * fraction;
                samples[i] += strength * formantFilters[n].Step(buzz, frequency, 5 + 2 * n).band;
            }
            phase += steps[i % passFrames];
        }
        return samples;
    }

    // Applies the filters and the volume envelope.
    std::vector<double> Shape(std::vector<double> samples) {
        const double q = Number("q", 0.8);
        for (const std::string name : {"low", "band", "high"}) {
            const std::string value = Text(name, "");
            if (value.empty()) continue;
            const Curve frequency(value);
            Filter filter;
            for (size_t i = 0; i < samples.size(); ++i) {
                const double progress = static_cast<double>(i % passFrames) / passFrames;
                const auto out = filter.Step(samples[i], frequency.At(progress), q);
                samples[i] = name == "low" ? out.low : name == "band" ? out.band : out.high;
            }
        }
        const Curve swell(Text("swell", "1"));
        const double tremoloRate = FitToLoop(Number("tremolo", 0)), tremoloDepth = Number("deep", 0.5);
        const double attack = Number("attack", 0.003), fall = Number("fall", 0),
                     release = Number("release", 0.01);
        for (size_t i = 0; i < samples.size(); ++i) {
            const double time = static_cast<double>(i) / SampleRate;
            double gain = swell.At(static_cast<double>(i % passFrames) / passFrames);
            if (tremoloRate > 0) gain *= 1 - tremoloDepth * (0.5 + 0.5 * std::cos(Tau * tremoloRate * time));
            if (!IsLoop()) {
                gain *= std::min({1.0, time / attack, (length - time) / release});
                if (fall > 0) gain *= std::exp(SilentExponent * std::max(0.0, time - attack) / fall);
            }
            samples[i] *= gain;
        }
        return samples;
    }

    const Layer& layer;
    double loopSeconds, start = 0, length = 0;  // seconds
    uint32_t seed;
    size_t passFrames = 0, passes = 1;
    std::set<std::string> usedSettings{};
};

}

Clip RenderLayer(const Layer& layer, double loopSeconds, uint32_t seed, const std::string& soundfont) {
    return LayerRenderer(layer, loopSeconds, seed).Render(soundfont);
}
