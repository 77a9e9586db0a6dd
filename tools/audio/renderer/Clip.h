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
double LongLoudness(const Clip& clip);   // LUFS of the whole clip without its silent parts: for music
double BurstLoudness(const Clip& clip);  // LUFS of the loudest 0.4 s: for effects

// LUFS of a loudness class: prize, call, gain, work, tap, bed, jingle or music.
double ClassLoudness(const std::string& name);

// Scales the clip to the wanted loudness, but never above the peak limit of -1.5 dBFS.
void Level(Clip& clip, double measured, double wanted);

// Whether the clip can continue at `start` after `end` without a click: the jump is no wider than the steps around it.
bool Joins(const Clip& clip, size_t start, size_t end);

// Removes the silence at the end of the sound and fades it out.
void TrimEnd(Clip& clip);
