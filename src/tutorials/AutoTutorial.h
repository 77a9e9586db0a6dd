// Hints for players who do nothing for four seconds, in restaurants where Restaurant::showsHints is set. A hand
// points at the places to tap, one after the other, for a dish of the guest with the least patience left, and in the
// end at that guest. A tap on anything else hides the hand. A hint begins only while the chef's hands are empty and
// the pans hold nothing but burnt food. If burnt food is in the way, the hand first shows how to throw it away.
#pragma once
#include <vector>

#include "state/Singleton.h"

class CustomerObject;
class ItemClick;

class AutoTutorial : public MonoSingleton<AutoTutorial> {
  public:
    Node* Hand() const { return hand.Get(); }
    // Where the hand points, on the canvas: at a machine's full cup, at the middle of any other place, and at a
    // guest's chest.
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
    Ref<CustomerObject> minCus;  // the waiting guest with the least patience left
    // From PlacesToTapFor; empty while the hand points at burnt food or at the guest.
    std::vector<Ref<ItemClick>> placesToTap;
    size_t nextIndex = 0;  // index in `placesToTap` of the next place to show
    bool showAT = false;   // a hint is running; its hand is hidden while food cooks
    Ref<Node> hand;
    Ref<ItemClick> currentProduct;  // the place where the hand points; null: it points at the guest, or is hidden
};
