// An empty scene, to which tests add their own nodes.
#pragma once
#include <gtest/gtest.h>

#include "platform/scene/Stage.h"

class EmptyStage : public testing::Test {
  protected:
    ~EmptyStage() override {
        TheStage().Close();
        for (Node* node : TheStage().Persistent().Children()) node->Remove();
        TheStage().timeScale = 1;
        TheStage().Step();  // destroys the removed nodes
    }
    Node& root = TheStage().Root();

    // Runs the steps for this many seconds, without waiting. timeScale doesn't change the number of steps.
    static void Advance(double seconds) {
        for (int steps = static_cast<int>(seconds * 60 + 0.5); steps > 0; --steps) TheStage().Step();
    }
};
