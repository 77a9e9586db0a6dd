// A stereo clip, and functions that measure and adjust it. A frame is one sample of each channel.
#pragma once

#include <cstddef>
#include <string>
#include <vector>

inline constexpr int SampleRate = 44100;

struct Clip {
    std::vector<float> left, right;

    explicit Clip(size_t frames = 0) : left(frames), right(frames) {}
    size_t Size() const { return left.size(); }  // in frames
    void Resize(size_t frames) { left.resize(frames), right.resize(frames); }
    void Mix(const Clip& other, double gain);  // grows if the other clip is longer
    void Scale(double gain);
};

double GainToDecibels(double gain);
double DecibelsToGain(double decibels);

double PeakLevel(const Clip& clip);             // dBFS
double IntegratedLoudness(const Clip& clip);    // LUFS of the whole clip without its quiet parts: for music
double MaxMomentaryLoudness(const Clip& clip);  // LUFS of the loudest 0.4 s: for effects

// The target of a loudness class in LUFS. content/audio/guide.md lists the classes, such as "tap" and "music".
double TargetLoudness(const std::string& loudnessClass);

// Scales the clip from its measured loudness to the target. Clips whose peaks would exceed -1.5 dBFS stay softer.
void Normalize(Clip& clip, double measuredLoudness, double targetLoudness);

// Whether playback can jump from `end` back to `start` without a click: the difference between the two samples is
// no larger than the largest one between neighbouring samples nearby.
bool LoopsWithoutClick(const Clip& clip, size_t start, size_t end);

// Cuts off the almost silent part at the end, then fades out the end of what remains.
void TrimEnd(Clip& clip);
