// Things that call for attention by themselves: they breathe, or pop up when they show. Scenes name the kind, for example
// "UIEffectButton": {}; the kinds and what they do stand in one table in Pulsing.cpp. No scene uses PlayPoin, UIAvatarAnimation
// and UIBubbleAnimation now.
#pragma once
#include "ui_fx/Beats.h"

struct PulseKind {
    const char* name;
    Rhythm rhythm;
    bool endless = false;
    float first = 1;  // its size when it shows, in parts of that at rest
    float delay = 0;  // what pulses on a screen lets the screen come in first
    float fades = 0;  // seconds in which it vanishes after all beats but the last
};

class Pulsing : public Component {
  public:
    explicit Pulsing(const PulseKind& its) : kind(its) {}

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

  private:
    const PulseKind& kind;
    Vec2 rest{1, 1};
};
