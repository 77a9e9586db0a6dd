// The dishes that a guest was served. Each flies from the chef's hand to the plate and stays there until the guest
// eats. The guest eats one dish after the other; leftovers disappear when the guest leaves.
#pragma once
#include <vector>

#include "platform/scene/Component.h"

class GuestPlace;
class Skeleton;

class Meal : public Component {
  public:
    static constexpr float FlightSeconds = 0.3f;  // seconds from the chef's hand to the plate

    struct Handover {
        Vec2 from;  // on the canvas: usually the chef's hand
        GuestPlace& place;
        float delay;  // seconds; the chef hands over one dish after the other
    };
    void Receive(int dish, const Handover& handover);
    // `biteCount`: how many "bite" events the guest's clip sends before the guest leaves, for all dishes together
    void Eat(Skeleton& guest, const char* handBone, int biteCount);
    void Clear();

    void OnUpdate() override;

  private:
    // The position of one of `count` dishes, which lie side by side in the middle of the plate.
    Vec2 PositionOnPlate(size_t index, size_t count) const;
    void LiftNext();
    void Bite();

    std::vector<Ref<Node>> dishes;  // not yet eaten, in the order of eating
    Ref<GuestPlace> place;
    Ref<Skeleton> eater;
    const char* eatingHandBone = "";
    int bitesLeftOnDish = 0, bitesForOtherDishes = 0;
    float liftProgress = 0;  // of the first dish: 0 on the plate, 1 in the guest's hand
    Vec2 positionOnPlate;    // of the first dish, before it is lifted
};
