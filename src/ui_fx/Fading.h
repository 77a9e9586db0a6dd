// Pictures that fade in or out when they are enabled. Scene files name the kind, for example "FadeDown": {}. The
// table in Fading.cpp defines the kinds. No scene uses any of them at present.
#pragma once
#include "platform/scene/Component.h"

struct FadeKind {
    const char* name;
    float from, to, seconds;      // `from` and `to` are opacities, from 0 to 1
    bool usesFillAmount = false;  // `from` and `to` are values of Image::fillAmount instead
};

class Fading : public Component {
  public:
    explicit Fading(const FadeKind& fadeKind) : kind(fadeKind) {}
    void OnEnable() override;

  private:
    const FadeKind& kind;
};
