#include "platform/skeleton/FigureClip.h"

void FigurePose::BlendFrom(const FigurePose& before, float fraction) {
    for (size_t i = 0; i < values.size(); ++i) values[i] = Mix(before.values[i], values[i], fraction);
}

void FigureClip::Layer::Apply(double clipTime, float manner, FigurePose& pose) const {
    double layerTime = clipTime * speed;
    auto t = static_cast<float>(loop ? std::fmod(layerTime, duration) : std::min<double>(layerTime, duration));
    float length = loop ? duration : 0;
    if (!poseChanges.empty()) {
        auto [at, next, fraction] = FindKeys(poseChanges, t, length);
        for (const PoseChange& change : poseChanges[at].value) {
            float& value = pose.values[change.index];
            value = Mix(std::isnan(change.from) ? value : change.from,
                        std::isnan(change.to) ? value : change.to, fraction);
        }
    }
    for (const OffsetTrack& move : offsetTracks)
        pose.values[move.index] += ValueAt(move.keys, t, length) * amplitude * manner;
    for (const PictureTrack& show : pictureTracks)
        if (int word = show.keys[FindKeys(show.keys, t, length).a].value)
            pose.pictureAliases[show.bone] = word;
}

void FigureClip::CollectEvents(double from, double to, std::vector<const Event*>& happened) const {
    for (const Layer& layer : layers)
        for (const Event& event : layer.events) {
            auto timesBefore = [&](double clipTime) {
                double since = clipTime * layer.speed - event.time;
                return layer.loop ? std::ceil(since / layer.duration) : since > 0 ? 1.0 : 0.0;
            };
            if (timesBefore(to) > timesBefore(from)) happened.push_back(&event);
        }
}
