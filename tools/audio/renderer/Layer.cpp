#include "Layer.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <set>
#include <stdexcept>

#include "Instruments.h"
#include "Waves.h"
#include "Words.h"

namespace {

constexpr double Tau = 2 * std::numbers::pi;

// Renders one layer. A repeating sound is rendered twice in a row with the same random numbers, and the second
// lap is kept: it contains the tail of the first, so its end meets its start.
class LayerMaker {
  public:
    LayerMaker(const Layer& written, double loopSeconds, uint32_t noiseSeed)
        : layer(written), loop(loopSeconds), seed(noiseSeed) {
        at = loop > 0 ? 0 : Number("at", 0);
        length = loop > 0 ? loop : Number("for", 0.3);
        lap = static_cast<size_t>(length * SampleRate);
        laps = loop > 0 ? 2 : 1;
    }

    Clip Make(const std::string& soundfont) {
        Clip clip = layer.kind == "note" ? Notes(soundfont) : Panned(Shape(Source()));
        clip.Scale(Ratio(Number("gain", 0) - Peak(clip)));  // all layers have the same peak before their gain
        clip = Repeated(clip);
        for (const auto& [name, value] : layer.settings)
            if (!used.contains(name)) throw std::runtime_error(layer.kind + " knows no " + name);
        return clip;
    }

  private:
    std::string Text(const std::string& name, const std::string& fallback) {
        used.insert(name);
        const auto found = layer.settings.find(name);
        return found == layer.settings.end() ? fallback : found->second;
    }
    double Number(const std::string& name, double fallback) {
        const std::string value = Text(name, "");
        return value.empty() ? fallback : ToNumber(value);
    }
    // Adjusts a rate so that a repeating sound contains a whole number of cycles.
    double WholeCycles(double rate) const { return loop > 0 ? std::round(rate * loop) / loop : rate; }

    // "c5+e5+g5" is a chord. With "run" the notes follow each other and ring on, with "line" each one ends the
    // previous one.
    Clip Notes(const std::string& soundfont) {
        if (loop > 0) throw std::runtime_error("an instrument's note cannot repeat without a seam");
        const Player player{Text("instrument", "glockenspiel"), Number("pan", 0), Number("room", 0.2)};
        const double run = Number("run", 0), line = Number("line", 0);
        const int velocity = static_cast<int>(Number("velocity", 100));
        std::vector<Strike> strikes;
        double start = at;
        for (const std::string& pitch : Split(Text("pitch", "c5"), '+')) {
            const int key = player.instrument == "drums" ? DrumKey(pitch) : NoteKey(pitch);
            if (key < 0) throw std::runtime_error("unknown note: " + pitch);
            strikes.push_back({start, start + line, key, velocity});
            start += run + line;
        }
        const double end = strikes.back().start + length;
        for (Strike& strike : strikes)
            if (line == 0 || &strike == &strikes.back()) strike.end = end;
        return Play(soundfont, player, strikes, end + 1.5);
    }

    Clip Panned(const std::vector<double>& samples) {
        const double pan = Number("pan", 0);
        const auto start = static_cast<size_t>(at * SampleRate);
        Clip clip(start + samples.size());
        for (size_t i = 0; i < samples.size(); ++i) {
            clip.left[start + i] = static_cast<float>(samples[i] * std::min(1.0, 1 - pan));
            clip.right[start + i] = static_cast<float>(samples[i] * std::min(1.0, 1 + pan));
        }
        return clip;
    }

    // Repeats the sound, each time a little louder or softer, at regular or changing intervals.
    Clip Repeated(const Clip& once) {
        const double times = Number("times", 1), louder = Number("louder", 0);
        const Curve every(Text("every", "0.1"));
        if (loop > 0 && times > 1) throw std::runtime_error("times is for sounds that end");
        Clip clip = once;
        double start = 0;
        for (int i = 1; i < times; ++i) {
            start += every.At((i - 1) / std::max(1.0, times - 2));
            Clip later(static_cast<size_t>(start * SampleRate));
            later.left.insert(later.left.end(), once.left.begin(), once.left.end());
            later.right.insert(later.right.end(), once.right.begin(), once.right.end());
            clip.Add(later, Ratio(i * louder));
        }
        return clip;
    }

    std::vector<double> Source() {
        if (layer.kind == "noise") return Noise();
        if (layer.kind == "grains") return Grains();
        if (layer.kind == "tone") return Tone();
        if (layer.kind == "voice") return Voice();
        throw std::runtime_error("unknown layer: " + layer.kind);
    }

    // The cycles of the wave per frame over one lap. In a repeating sound, they add up to a whole number.
    std::vector<double> PhaseSteps(const std::string& fallback) {
        const Curve pitch(Text("pitch", fallback));
        const double rate = WholeCycles(Number("vibrato", 0)), depth = Number("depth", 0.3);
        std::vector<double> steps(lap);
        double total = 0;
        for (size_t i = 0; i < lap; ++i) {
            const double wobble = depth * std::sin(Tau * rate * i / SampleRate);
            total += steps[i] = pitch.At(static_cast<double>(i) / lap) * std::exp2(wobble / 12) / SampleRate;
        }
        if (loop > 0)
            for (double& step : steps) step *= std::round(total) / total;
        return steps;
    }

    std::vector<double> Noise() const {
        std::vector<double> samples;
        for (size_t round = 0; round < laps; ++round) {
            Dice dice(seed);
            for (size_t i = 0; i < lap; ++i) samples.push_back(dice.Spread());
        }
        return samples;
    }

    std::vector<double> Tone() {
        const std::string shape = Text("shape", "sine");
        const double ringRatio = Number("ring", 0), bite = Number("bite", 1.5), fall = Number("bitefall", 0.15);
        const auto steps = PhaseSteps("a4");
        std::vector<double> samples(lap * laps);
        double phase = 0;
        for (size_t i = 0; i < samples.size(); ++i) {
            const double step = steps[i % lap];
            const double strength = loop > 0 ? bite : bite * std::exp(-6.9 * i / (fall * SampleRate));
            const double bent = ringRatio > 0 ? strength * std::sin(Tau * ringRatio * phase) / Tau : 0;
            samples[i] = Wave(shape, phase + bent, step);
            phase += step;
        }
        return samples;
    }

    // Many tiny ringing drops: high and short they sound like crackling fat, low and rising like bubbles.
    std::vector<double> Grains() {
        const Curve rate(Text("rate", "40")), pitch(Text("pitch", "3000"));
        const double scatter = Number("scatter", 12), ringing = Number("ringing", 0.01),
                     rise = Number("rise", 0);
        std::vector<double> samples(lap * laps);
        for (size_t round = 0; round < laps; ++round) {
            Dice dice(seed);
            for (double time = 0;;) {
                time += -std::log(1 - dice.Roll()) / rate.At(time / length);
                const double frequency = pitch.At(time / length) * std::exp2(scatter * dice.Spread() / 12);
                const double strength = std::pow(dice.Roll(), 2), life = ringing * (0.6 + 0.8 * dice.Roll());
                if (time >= length) break;
                const auto start = round * lap + static_cast<size_t>(time * SampleRate);
                double phase = 0;
                for (size_t i = 0; i < life * SampleRate && start + i < samples.size(); ++i) {
                    const double age = i / (life * SampleRate);
                    const double loud = strength * std::exp(-6.9 * age) * std::min(1.0, i / 20.0);
                    samples[start + i] += loud * std::sin(Tau * phase);
                    phase += frequency * std::exp2(rise * age / 12) / SampleRate;
                }
            }
        }
        return samples;
    }

    // A hummed syllable: a buzz filtered by the resonances of its vowels, such as "m>a>o".
    std::vector<double> Voice() {
        const std::string vowels = Text("vowels", "a");
        const double breath = Number("breath", 0.05), mouth = Number("mouth", 1);  // above 1 for small heads
        const auto steps = PhaseSteps("a3");
        std::array<Filter, 3> resonances;
        Filter throat;
        Dice dice(seed);
        std::vector<double> samples(lap * laps);
        double phase = 0;
        for (size_t i = 0; i < samples.size(); ++i) {
            const double position = static_cast<double>(i % lap) / lap * (vowels.size() / 2);
            const auto index = static_cast<size_t>(position) * 2;
            const auto from = Vowel(vowels[index]), to = Vowel(vowels[std::min(index + 2, vowels.size() - 1)]);
            const double fraction = std::clamp((position - std::floor(position)) * 1.6 - 0.3, 0.0, 1.0);
            const double air = Wave("saw", phase, steps[i % lap]) + breath * dice.Spread();
            const double buzz = throat.Step(air, 3200, 0.7).low;
            for (int formant = 0; formant < 3; ++formant) {
                const double frequency = mouth * (from[formant] + (to[formant] - from[formant]) * fraction);
                const double strength = from[formant + 3] + (to[formant + 3] - from[formant + 3]) * fraction;
                samples[i] += strength * resonances[formant].Step(buzz, frequency, 5 + 2 * formant).band;
            }
            phase += steps[i % lap];
        }
        return samples;
    }

    // Applies filters and the volume envelope, in the same way for all kinds of layer.
    std::vector<double> Shape(std::vector<double> samples) {
        const double q = Number("q", 0.8);
        for (const std::string name : {"low", "band", "high"}) {
            const std::string value = Text(name, "");
            if (value.empty()) continue;
            const Curve frequency(value);
            Filter filter;
            for (size_t i = 0; i < samples.size(); ++i) {
                const auto out = filter.Step(samples[i], frequency.At(static_cast<double>(i % lap) / lap), q);
                samples[i] = name == "low" ? out.low : name == "band" ? out.band : out.high;
            }
        }
        const Curve swell(Text("swell", "1"));
        const double tremolo = WholeCycles(Number("tremolo", 0)), tremoloDepth = Number("deep", 0.5);
        const double attack = Number("attack", 0.003), fall = Number("fall", 0),
                     release = Number("release", 0.01);
        for (size_t i = 0; i < samples.size(); ++i) {
            const double time = static_cast<double>(i) / SampleRate;
            double gain = swell.At(static_cast<double>(i % lap) / lap);
            if (tremolo > 0) gain *= 1 - tremoloDepth * (0.5 + 0.5 * std::cos(Tau * tremolo * time));
            if (loop == 0) {
                gain *= std::min({1.0, time / attack, (length - time) / release});
                if (fall > 0)
                    gain *= std::exp(-6.9 * std::max(0.0, time - attack) / fall);  // -60 dB after that time
            }
            samples[i] *= gain;
        }
        return samples;
    }

    const Layer& layer;
    double loop, at = 0, length = 0;
    uint32_t seed;
    size_t lap = 0;
    size_t laps = 1;
    std::set<std::string> used{};
};

}

Clip MakeLayer(const Layer& layer, double loop, uint32_t seed, const std::string& soundfont) {
    return LayerMaker(layer, loop, seed).Make(soundfont);
}
