// Animates dots that say "please wait": the node's children appear one after the other and vanish together, again
// and again. Scene files may use it; none does at present.
#pragma once
#include "platform/scene/Component.h"

class PlayPoin2 : public Component {
  public:
    void OnEnable() override;

  private:
    Task AnimateDots();
};
