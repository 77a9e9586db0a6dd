// A hint for idle players. After four seconds a hand points at the first station for the neediest guest's dish, and
// then at the next ones up to the guest. If burnt food is in the way, the hand first shows how to get rid of it. A
// tap on anything else hides the hand.
#pragma once
#include <vector>

#include "state/Singleton.h"

class CustomerObject;
class ItemClick;

class AutoTutorial : public MonoSingleton<AutoTutorial> {
  public:
    Node* Hand() const { return hand.Get(); }
    static Vec2 WhereToTap(const ItemClick& place);  // on the canvas: the full cup, if the machine has one
    static Vec2 WhereToTap(const CustomerObject& guest);  // his chest, clear of his order and of what is on the bar

    void OnCreate() override;
    void OnUpdate() override;
    void OnDisable() override;

  private:
    void resetTime();
    void showNextStep();
    void destroyHand();
    void Begin();
    void PlaceHand(Vec2 onCanvas);
    void PointAt(Vec2 onCanvas);
    void PointAtBurnt(ItemClick& pan);

    float timeShowAT = 4;
    Ref<CustomerObject> minCus;
    std::vector<Ref<ItemClick>> stations;  // the stations for his dish; null: a pan must cook first
    size_t step = 0;                       // index in `stations` of the next station to show
    bool showAT = false;                   // a hint is showing
    Ref<Node> hand;
    Ref<ItemClick> currentProduct;
};
