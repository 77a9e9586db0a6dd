#include "Effect.h"

#include <stdexcept>

#include "Tokens.h"

namespace {

// The reverb of a small kitchen: in each channel, four parallel comb filters, then two all-pass filters that
// blur the echoes. All delays are numbers of samples.
void AddReverb(Clip& clip, double amount) {
    const auto filter = [](std::vector<float>& samples, size_t delay, double feedback, bool isAllPass) {
        std::vector<double> delayLine(delay);
        double lowPassed = 0;
        for (size_t i = 0; i < samples.size(); ++i) {
            double& stored = delayLine[i % delay];
            const double in = samples[i], delayed = stored;
            lowPassed += 0.6 * (delayed - lowPassed);
            stored = in + feedback * (isAllPass ? delayed : lowPassed);
            samples[i] = static_cast<float>(isAllPass ? delayed - feedback * stored : delayed);
        }
    };
    int extraDelay = 0;
    for (auto* channel : {&clip.left, &clip.right}) {
        std::vector<float> wet(channel->size());
        for (const int delay : {1116, 1277, 1422, 1557}) {
            std::vector<float> echoes = *channel;
            filter(echoes, delay + extraDelay, 0.72, false);
            for (size_t i = 0; i < wet.size(); ++i) wet[i] += echoes[i] / 4;
        }
        for (const int delay : {556, 225}) filter(wet, delay + extraDelay, 0.5, true);
        for (size_t i = 0; i < wet.size(); ++i) (*channel)[i] += static_cast<float>(amount * wet[i]);
        extraDelay = 23;  // the right channel differs, which makes the room sound wide
    }
}

// A value such as "620|650" lists alternatives: the first take of the sound uses 620, the second 650.
std::string ValueForTake(const std::string& value, int take) {
    const auto values = Split(value, '|');
    return values[(take - 1) % values.size()];
}

}

Effect ParseEffect(const std::string& text, int take) {
    Effect effect;
    // The seed of the first layer; each further layer uses the next number. Takes are 100 apart, so that they don't
    // share seeds.
    effect.seed = 100 * take - 99;
    int lineNumber = 0;
    for (const std::string& line : Split(text, '\n')) {
        ++lineNumber;
        const Tokens tokens(line);
        if (tokens.Size() == 0 || tokens[0][0] == '#') continue;
        try {
            if (tokens[0] == "loudness") effect.loudness = TargetLoudness(tokens[1]);
            else if (tokens[0] == "room") effect.reverb = tokens.Number(1);
            else if (tokens[0] == "loop") effect.loopSeconds = tokens.Number(1);
            else {
                Layer layer{tokens[0], {}};
                for (size_t i = 1; i < tokens.Size(); i += 2)
                    layer.settings[tokens[i]] = ValueForTake(tokens[i + 1], take);
                effect.layers.push_back(layer);
            }
        } catch (const std::exception& error) {
            throw std::runtime_error("line " + std::to_string(lineNumber) + ": " + error.what());
        }
    }
    if (effect.layers.empty()) throw std::runtime_error("the effect has no layers");
    return effect;
}

Clip RenderEffect(const Effect& effect, const std::string& soundfont) {
    const bool loops = effect.loopSeconds > 0;
    Clip clip;
    uint32_t seed = effect.seed;
    for (const Layer& layer : effect.layers)
        clip.Mix(RenderLayer(layer, effect.loopSeconds, seed++, soundfont), /*gain=*/1);
    if (!loops && effect.reverb > 0)
        clip.Resize(clip.Size() + SampleRate);  // a second for the reverb to fade
    if (effect.reverb > 0) AddReverb(clip, effect.reverb);
    if (loops) {
        // Keeps only the second pass, see RenderLayer.
        const size_t passFrames = clip.Size() / 2;
        for (auto* channel : {&clip.left, &clip.right})
            channel->erase(channel->begin(), channel->begin() + passFrames);
    } else {
        TrimEnd(clip);
    }
    Normalize(clip, MaxMomentaryLoudness(clip), effect.loudness);
    return clip;
}
