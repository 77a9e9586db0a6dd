// Keyframes of a value that changes over time. The ease of a key applies to the change from the previous key to it.
#pragma once
#include <vector>

#include "platform/base/Vec2.h"
#include "platform/motion/Ease.h"

template <class T>
struct Keyframe {
    float time;
    T value;
    Ease ease;
};

struct BetweenKeys {
    size_t a, b;
    float part;  // eased progress from a to b
};

// Before the first and after the last key the value stays the same. With the length of a loop, the last key
// leads back to the first.
template <class T>
BetweenKeys FindKeys(const std::vector<Keyframe<T>>& keys, float time, float loop = 0) {
    size_t next = 0, count = keys.size();
    while (next < count && keys[next].time <= time) ++next;
    if (loop <= 0 && (next == 0 || next == count)) return {next ? next - 1 : 0, next ? next - 1 : 0, 0};
    BetweenKeys found{next ? next - 1 : count - 1, next < count ? next : 0, 0};
    const Keyframe<T>&a = keys[found.a], &b = keys[found.b];
    float span = b.time - a.time + (b.time <= a.time ? loop : 0);
    float elapsed = time - a.time + (time < a.time ? loop : 0);
    if (span > 0) found.part = EaseAt(b.ease, elapsed / span);
    return found;
}

template <class T>
T ValueAt(const std::vector<Keyframe<T>>& keys, float time, float loop = 0) {
    auto [a, b, fraction] = FindKeys(keys, time, loop);
    return Mix(keys[a].value, keys[b].value, fraction);
}
