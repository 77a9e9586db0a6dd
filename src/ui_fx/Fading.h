// Pictures that fade in or out when they are enabled. Scenes name the kind, for example "FadeDown": {}; the table in Fading.cpp
// defines them. No scene uses them at present.
#pragma once
#include "platform/scene/Component.h"

struct FadeKind {
    const char* name;
    float from, to, seconds;
    bool fills = false;  // changes how far the picture is filled, not its opacity
};

class Fading : public Component {
  public:
    explicit Fading(const FadeKind& fadeKind) : kind(fadeKind) {}
    void OnEnable() override;

  private:
    const FadeKind& kind;
};
