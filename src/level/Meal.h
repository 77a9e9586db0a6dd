// The dishes a guest was served. Each one flies from the chef's hand to his plate and stays there until he eats;
// then he lifts one after the other to his mouth. Leftovers disappear when he leaves.
#pragma once
#include <vector>

#include "platform/scene/Component.h"

class Skeleton;

class Meal : public Component {
  public:
    static constexpr float LandingSeconds = 0.3f;  // seconds from the chef's hand to the plate

    struct Handover {
        Vec2 from;          // the chef's hand, on the canvas
        const Node& plate;  // the dish takes its layer and order
        float beside, after;  // offset from the middle of the plate; delay in seconds, as she hands over one by one
    };
    void Receive(int dish, const Handover& handover);
    void Eat(Skeleton& guest, const char* handBone, int biteCount);  // he must play a clip with bites
    void Clear();

    void OnUpdate() override;

  private:
    void LiftNext();
    void Bite();

    std::vector<Ref<Node>> dishes;  // the first one is being eaten
    Ref<Skeleton> eater;
    const char* hand = "";
    int bites = 0, bitesOfCurrent = 0;  // bites left: for the other dishes, for the first one
    float lifted = 0;                   // 0 on the plate, 1 in his hand
    Vec2 platePosition;                 // its position on the plate
};
