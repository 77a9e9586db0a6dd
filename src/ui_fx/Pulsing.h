// Nodes that attract attention: they breathe, or pop up when they are enabled. Scenes name the kind, for example
// "UIEffectButton": {}; the table in Pulsing.cpp defines them. No scene uses PlayPoin, UIAvatarAnimation or UIBubbleAnimation
// at present.
#pragma once
#include "ui_fx/Beats.h"

struct PulseKind {
    const char* name;
    Rhythm rhythm;
    bool endless = false;
    float first = 1;  // initial size, relative to that at rest
    float delay = 0;  // seconds; lets the screen finish opening
    float fades = 0;  // seconds to fade out, starting with the last beat
};

class Pulsing : public Component {
  public:
    explicit Pulsing(const PulseKind& pulseKind) : kind(pulseKind) {}

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

  private:
    const PulseKind& kind;
    Vec2 rest{1, 1};
};
