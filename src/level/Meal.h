// What a guest was served. Each dish goes out of the chef's hand onto his plate and stands there until he eats it: then he
// lifts one after the other to his mouth. What is left goes with him.
#pragma once
#include <vector>

#include "platform/scene/Component.h"

class Skeleton;

class Meal : public Component {
  public:
    static constexpr float Lands = 0.3f;  // seconds after she has let go

    struct Way {
        Vec2 from;            // her hand, on the canvas
        const Node& plate;    // it is drawn like that
        float beside, after;  // the middle of the plate; seconds: she hands over one after the other
    };
    void Receive(int dish, const Way& way);
    void Eat(Skeleton& who, const char* inHand, int inBites);  // he must play a clip that has them
    void Clear();

    void OnUpdate() override;

  private:
    void LiftNext();
    void Bite();

    std::vector<Ref<Node>> dishes;  // the first one is eaten
    Ref<Skeleton> eater;
    const char* hand = "";
    int bites = 0, ofThis = 0;  // still to come: of the others, of the first one
    float lifted = 0;           // 0 on the plate, 1 in his hand
    Vec2 stood;                 // there, before he lifted it
};
