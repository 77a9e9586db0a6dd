#include "platform/skeleton/FigureClip.h"

void FigurePose::MixFrom(const FigurePose& before, float fraction) {
    for (size_t i = 0; i < values.size(); ++i) values[i] = Mix(before.values[i], values[i], fraction);
}

void FigureClip::Layer::Apply(double clipTime, float manner, FigurePose& pose) const {
    double layerTime = clipTime * speed;
    auto t = static_cast<float>(loop ? std::fmod(layerTime, time) : std::min<double>(layerTime, time));
    float length = loop ? time : 0;
    if (!poses.empty()) {
        auto [at, next, fraction] = FindKeys(poses, t, length);
        for (const Change& change : poses[at].value) {
            float& value = pose.values[change.index];
            value = Mix(std::isnan(change.from) ? value : change.from,
                        std::isnan(change.to) ? value : change.to, fraction);
        }
    }
    for (const Move& move : moves) pose.values[move.index] += ValueAt(move.keys, t, length) * size * manner;
    for (const Show& show : shows)
        if (int word = show.keys[FindKeys(show.keys, t, length).a].value) pose.words[show.bone] = word;
}

void FigureClip::AddEvents(double from, double to, std::vector<const Event*>& happened) const {
    for (const Layer& layer : layers)
        for (const Event& event : layer.events) {
            auto timesBefore = [&](double clipTime) {
                double since = clipTime * layer.speed - event.time;
                return layer.loop ? std::ceil(since / layer.time) : since > 0 ? 1.0 : 0.0;
            };
            if (timesBefore(to) > timesBefore(from)) happened.push_back(&event);
        }
}
