#include "platform/skeleton/FigureClip.h"

#include <algorithm>
#include <cmath>

void FigurePose::BlendFrom(const FigurePose& previous, float fraction) {
    for (size_t i = 0; i < values.size(); ++i) values[i] = Lerp(previous.values[i], values[i], fraction);
}

void FigureClip::Layer::Apply(double clipTime, float figureAmplitude, FigurePose& pose) const {
    double layerTime = clipTime * speed;
    auto time =
        static_cast<float>(loop ? std::fmod(layerTime, duration) : std::min<double>(layerTime, duration));
    float loopLength = loop ? duration : 0;  // 0: doesn't loop
    if (!poseChanges.empty()) {
        auto [previous, next, fraction] = FindKeyframes(poseChanges, time, loopLength);
        for (const PoseChange& change : poseChanges[previous].value) {  // the changes from this keyframe to the next
            float& value = pose.values[change.index];
            // NAN: the pose doesn't set this value, so the one from the layers below is used.
            value = Lerp(std::isnan(change.from) ? value : change.from,
                         std::isnan(change.to) ? value : change.to, fraction);
        }
    }
    for (const OffsetTrack& track : offsetTracks)
        pose.values[track.index] += ValueAt(track.keys, time, loopLength) * amplitude * figureAmplitude;
    for (const PictureTrack& track : pictureTracks)
        // Alias 0 ("-" in skeletons.json) keeps the picture that the layers below have chosen.
        if (int alias = track.keys[FindKeyframes(track.keys, time, loopLength).previous].value)
            pose.pictureAliases[track.bone] = alias;
}

void FigureClip::CollectEvents(double from, double to, std::vector<const Event*>& found) const {
    for (const Layer& layer : layers)
        for (const Event& event : layer.events) {
            auto occurrencesBefore = [&](double clipTime) {
                double sinceFirst = clipTime * layer.speed - event.time;
                return layer.loop ? std::ceil(sinceFirst / layer.duration) : sinceFirst > 0 ? 1.0 : 0.0;
            };
            if (occurrencesBefore(to) > occurrencesBefore(from)) found.push_back(&event);
        }
}
