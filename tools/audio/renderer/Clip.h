// Stereo clips: mixing, measuring and levelling them.
#pragma once

#include <cstddef>
#include <string>
#include <vector>

inline constexpr int SampleRate = 44100;

struct Clip {
    std::vector<float> left, right;

    explicit Clip(size_t frames = 0) : left(frames), right(frames) {}
    size_t Size() const { return left.size(); }
    void Resize(size_t frames) { left.resize(frames), right.resize(frames); }
    void Add(const Clip& other, double gain);
    void Scale(double gain);
};

double Decibels(double ratio);
double Ratio(double decibels);

double Peak(const Clip& clip);           // dBFS
double LongLoudness(const Clip& clip);   // LUFS over the whole clip, silence left out: for music
double BurstLoudness(const Clip& clip);  // LUFS of the loudest 0.4 s: for effects

// LUFS of a loudness class: prize, call, gain, work, tap, bed, jingle or music.
double ClassLoudness(const std::string& name);

// Brings the clip to a loudness but never above the peak ceiling of -1.5 dBFS.
void Level(Clip& clip, double measured, double wanted);

// Whether the clip can go on at `start` when it ends at `end`: the jump is no wider than the moves around it.
bool Joins(const Clip& clip, size_t start, size_t end);

// Cuts the silence after the sound and fades its last moment.
void TrimEnd(Clip& clip);
