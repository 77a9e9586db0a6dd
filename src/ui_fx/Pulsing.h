// Makes a node attract attention: it pulses, or pops up when it is enabled. Pulsing.cpp defines several kinds. In
// scene files, each kind is a component of its own, for example "UIEffectButton": {}. No scene uses PlayPoin,
// UIAvatarAnimation or UIBubbleAnimation at present.
#pragma once
#include "ui_fx/ScaleAnimation.h"

struct PulseKind {
    const char* name;
    ScaleAnimation animation;
    bool repeats = false;
    float startScale = 1;   // relative to the scale at rest
    float delay = 0;        // seconds of real time before the animation begins
    float fadeSeconds = 0;  // if set, the node also fades out, taking this long
};

class Pulsing : public Component {
  public:
    explicit Pulsing(const PulseKind& pulseKind) : kind(pulseKind) {}

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

  private:
    void Play();

    const PulseKind& kind;
    Vec2 restScale{1, 1};
};
