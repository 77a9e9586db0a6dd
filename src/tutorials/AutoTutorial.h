// Hints for idle players. After four seconds a hand points at the first station for the least patient guest's
// dish, then at the next ones, and in the end at the guest. If burnt food is in the way, the hand first shows how
// to get rid of it. A tap on anything else hides the hand.
#pragma once
#include <vector>

#include "state/Singleton.h"

class CustomerObject;
class ItemClick;

class AutoTutorial : public MonoSingleton<AutoTutorial> {
  public:
    Node* Hand() const { return hand.Get(); }
    // Canvas positions: a machine's full cup, and the guest's chest, which the order and the dishes don't cover.
    static Vec2 WhereToTap(const ItemClick& place);
    static Vec2 WhereToTap(const CustomerObject& guest);

    void OnCreate() override;
    void OnUpdate() override;
    void OnDisable() override;

  private:
    void resetTime();
    void showNextStep();
    void destroyHand();
    void StartHint();
    void PlaceHand(Vec2 canvasPosition);
    void PointAt(Vec2 canvasPosition);
    void PointAtBurnt(ItemClick& pan);

    float timeShowAT = 4;                  // seconds until the next hint
    Ref<CustomerObject> minCus;            // the least patient guest
    std::vector<Ref<ItemClick>> stations;  // for the dish, as in StationsFor
    size_t step = 0;                       // index in `stations` of the next station to show
    bool showAT = false;                   // a hint is visible
    Ref<Node> hand;
    Ref<ItemClick> currentProduct;  // where the hand points
};
