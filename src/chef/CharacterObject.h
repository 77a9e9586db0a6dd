// The chef: follows the taps one after the other, walks from node to node and does what is to be done there.
#pragma once
#include "level/Places.h"
#include "platform/scene/Component.h"

class CharacterObject : public Component {
  public:
    void MoveCharacter(WalkRequest to);
    void OnPauseAnimation();
    void UnPauseAnimation();
    void CharHappy();  // she has won
};
