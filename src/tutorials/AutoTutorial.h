// Hints for idle players. After four seconds without a tap, a hand points at the first place to tap for the dish
// of the least patient guest. After each tap there it moves on to the next place, and in the end to the guest.
// If burnt food is in the way, the hand first shows how to get rid of it. A tap on anything else hides the hand.
#pragma once
#include <vector>

#include "state/Singleton.h"

class CustomerObject;
class ItemClick;

class AutoTutorial : public MonoSingleton<AutoTutorial> {
  public:
    Node* Hand() const { return hand.Get(); }
    // Where the hand points, on the canvas: at a machine's full cup, at the middle of any other place, and at a
    // guest's chest, which neither the order bubble nor the dishes cover.
    static Vec2 TapPosition(const ItemClick& place);
    static Vec2 TapPosition(const CustomerObject& guest);

    void OnCreate() override;
    void OnUpdate() override;
    void OnDisable() override;

  private:
    void resetTime();  // ends the hint; the next one comes after four idle seconds
    void showNextStep();
    void destroyHand();
    void StartHint();
    void SpawnHand(Vec2 canvasPosition);
    void PointAt(Vec2 canvasPosition);
    void PointAtBurnt(ItemClick& pan);

    float timeShowAT = 4;        // seconds until the next hint
    Ref<CustomerObject> minCus;  // the least patient guest
    // From PlacesToTapFor; empty while the hand points at burnt food or at the guest.
    std::vector<Ref<ItemClick>> placesToTap;
    size_t nextIndex = 0;  // index in `placesToTap` of the next place to show
    bool showAT = false;   // a hint has begun; it has no hand while food cooks
    Ref<Node> hand;
    Ref<ItemClick> currentProduct;  // the place where the hand points; null: it points at the guest, or is hidden
};
