// Keyframes of a value that changes over time, sorted by time. The ease of a keyframe applies to the change from the
// previous keyframe to this one.
#pragma once
#include <vector>

#include "platform/base/Vec2.h"
#include "platform/motion/Ease.h"

template <class T>
struct Keyframe {
    float time;  // in seconds, or as a fraction of a particle's lifetime
    T value;
    Ease ease;
};

struct KeyframeSpan {
    // Indexes of the keyframes around a time. Without a loop, they are equal before the first and after the last.
    size_t previous, next;
    float fraction;  // eased progress between them
};

// Before the first and after the last keyframe, the value stays constant. If `loopLength` is set, the keyframes
// repeat after that time, and the value changes from the last keyframe back to the first. `time` must then be less
// than `loopLength`. There must be at least one keyframe.
template <class T>
KeyframeSpan FindKeyframes(const std::vector<Keyframe<T>>& keyframes, float time, float loopLength = 0) {
    size_t next = 0, count = keyframes.size();
    while (next < count && keyframes[next].time <= time) ++next;
    if (loopLength <= 0 && next == 0) return {0, 0, 0};
    if (loopLength <= 0 && next == count) return {count - 1, count - 1, 0};
    KeyframeSpan span{next ? next - 1 : count - 1, next < count ? next : 0, 0};
    const Keyframe<T>&from = keyframes[span.previous], &to = keyframes[span.next];
    // Adds `loopLength` where the span or the time has passed the end of the loop.
    float length = to.time - from.time + (to.time <= from.time ? loopLength : 0);
    float elapsed = time - from.time + (time < from.time ? loopLength : 0);
    if (length > 0) span.fraction = EaseAt(to.ease, elapsed / length);
    return span;
}

template <class T>
T ValueAt(const std::vector<Keyframe<T>>& keyframes, float time, float loopLength = 0) {
    auto [previous, next, fraction] = FindKeyframes(keyframes, time, loopLength);
    return Lerp(keyframes[previous].value, keyframes[next].value, fraction);
}
