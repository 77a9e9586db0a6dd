#include "Effect.h"

#include <stdexcept>

#include "Words.h"

namespace {

// The reverb of a small kitchen: on each side, four parallel feedback echoes, followed by two all-pass filters that blur them.
void AddRoom(Clip& clip, double share) {
    const auto echo = [](std::vector<float>& samples, size_t delay, double feedback, bool blur) {
        std::vector<double> line(delay);
        double lowPassed = 0;
        for (size_t i = 0; i < samples.size(); ++i) {
            double& stored = line[i % delay];
            const double in = samples[i], old = stored;
            lowPassed += 0.6 * (old - lowPassed);
            stored = in + feedback * (blur ? old : lowPassed);
            samples[i] = static_cast<float>(blur ? old - feedback * stored : old);
        }
    };
    int offset = 0;
    for (auto* side : {&clip.left, &clip.right}) {
        std::vector<float> wet(side->size());
        for (const int delay : {1116, 1277, 1422, 1557}) {
            std::vector<float> copy = *side;
            echo(copy, delay + offset, 0.72, false);
            for (size_t i = 0; i < wet.size(); ++i) wet[i] += copy[i] / 4;
        }
        for (const int delay : {556, 225}) echo(wet, delay + offset, 0.5, true);
        for (size_t i = 0; i < wet.size(); ++i) (*side)[i] += static_cast<float>(share * wet[i]);
        offset = 23;
    }
}

// "620>430|650>450" has one value per take.
std::string ValueForTake(const std::string& value, int take) {
    const auto values = Split(value, '|');
    return values[(take - 1) % values.size()];
}

}

Effect ParseEffect(const std::string& text, int take) {
    Effect effect;
    effect.seed = 100 * take - 99;
    int number = 0;
    for (const std::string& line : Split(text, '\n')) {
        ++number;
        const Words words(line);
        if (words.Size() == 0 || words[0][0] == '#') continue;
        try {
            if (words[0] == "loudness") effect.loudness = ClassLoudness(words[1]);
            else if (words[0] == "room") effect.room = words.Number(1);
            else if (words[0] == "loop") effect.loop = words.Number(1);
            else {
                Layer layer{words[0], {}};
                for (size_t i = 1; i < words.Size(); i += 2)
                    layer.settings[words[i]] = ValueForTake(words[i + 1], take);
                effect.layers.push_back(layer);
            }
        } catch (const std::exception& error) {
            throw std::runtime_error("line " + std::to_string(number) + ": " + error.what());
        }
    }
    if (effect.layers.empty()) throw std::runtime_error("the effect has no layers");
    return effect;
}

Clip RenderEffect(const Effect& effect, const std::string& soundfont) {
    Clip clip;
    uint32_t seed = effect.seed;
    for (const Layer& layer : effect.layers) clip.Add(MakeLayer(layer, effect.loop, seed++, soundfont), 1);
    if (effect.loop == 0 && effect.room > 0) clip.Resize(clip.Size() + SampleRate);
    if (effect.room > 0) AddRoom(clip, effect.room);
    if (effect.loop > 0) {
        const size_t lap = clip.Size() / 2;
        for (auto* side : {&clip.left, &clip.right}) side->erase(side->begin(), side->begin() + lap);
    } else {
        TrimEnd(clip);
    }
    Level(clip, BurstLoudness(clip), effect.loudness);
    return clip;
}
