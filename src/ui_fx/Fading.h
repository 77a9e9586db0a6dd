// Pictures that fade in or out by themselves when they show. Scenes name the kind, for example "FadeDown": {}; the kinds
// stand in one table in Fading.cpp. No scene uses them now.
#pragma once
#include "platform/scene/Component.h"

struct FadeKind {
    const char* name;
    float from, to, seconds;
    bool fills = false;  // the picture's filling instead of its strength
};

class Fading : public Component {
  public:
    explicit Fading(const FadeKind& its) : kind(its) {}
    void OnEnable() override;

  private:
    const FadeKind& kind;
};
