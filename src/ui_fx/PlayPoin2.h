// Waiting dots: its children appear one after the other and vanish together, again and again. No scene uses it at present.
#pragma once
#include "platform/scene/Component.h"

class PlayPoin2 : public Component {
  public:
    void OnEnable() override;

  private:
    Task Wait();
};
