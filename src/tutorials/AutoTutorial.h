// A hand for who stands idle: after four seconds it points at the station that serves the neediest guest, and then along
// the way of his dish. Where burnt food blocks that way it first shows how to be rid of it. Any other tap sends it away.
#pragma once
#include <vector>

#include "state/Singleton.h"

class CustomerObject;
class ItemClick;

class AutoTutorial : public MonoSingleton<AutoTutorial> {
  public:
    Node* Hand() const { return hand.Get(); }
    static Vec2 WhereToTap(const ItemClick& place);  // on the canvas: at what is taken there, if that stands apart
    static Vec2 WhereToTap(const CustomerObject& guest);  // his chest: neither his order nor what stands on the bar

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
    std::vector<Ref<ItemClick>> way;  // of his dish; none: a pan must cook first
    size_t step = 0;                  // of the way, to be shown next
    bool showAT = false;              // a hint is under way
    Ref<Node> hand;
    Ref<ItemClick> currentProduct;
};
