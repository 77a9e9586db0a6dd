// An empty scene, to which tests add their own nodes.
#pragma once
#include "platform/scene/Stage.h"

class EmptyStage : public testing::Test {
  protected:
    ~EmptyStage() override {
        TheStage().Close();
        for (Node* node : TheStage().Persistent().Children()) node->Remove();
        TheStage().timeScale = 1;
        TheStage().Step();
    }
    Node& root = TheStage().Root();

    static void Advance(double seconds) {  // real time; game time also depends on timeScale
        for (int steps = static_cast<int>(seconds * 60 + 0.5); steps > 0; --steps) TheStage().Step();
    }
};
