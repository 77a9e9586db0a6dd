// A guest's patience. It drains while he waits: above half he is content, below half he gives no like any more, below a
// quarter he is angry, and at the end he leaves. In the first levels nobody leaves.
#pragma once
#include "platform/scene/Component.h"

class CustomerObject;
class StatusObject;

class HeartTimeLest : public Component {
  public:
    float times = 1;     // full patience, seconds
    float timeTemp = 1;  // what is left
    bool isCupcakeAnimationRunning = false;

    void Begin(Vec2 place, float height);  // full, at this place of the bubble
    void ResetTime();
    void AddTimes(float seconds);       // a dish was served; an empty bar takes no more
    void AddTimesBoost(float seconds);  // gives the like back, too
    void AddTimesBoostPatience();       // the same for the patience booster, with its show
    void runCupcakeAnimation();
    void SetTimeCupcake();  // a quarter left: a lesson wants him impatient
    void HideHeart();

    void Fields(FieldList& f) override;
    void OnUpdate() override;

  private:
    enum class Stage { Green, Yellow, Red };
    StatusObject& Bubble() const;
    CustomerObject& Guest() const;
    void Enter(Stage stage);
    void Show();
    void GiveLikeBack();
    Task Refill(Ref<Node> icon, float rise);

    Ref<Node> bar, filling, _heart, creamImg, patinceImg;
    Stage stage = Stage::Green;
    float height = 70;
    bool wasFed = false;       // the mood follows a second later
    bool isFullTimes = false;  // ran empty where nobody leaves
};

// Of those who wait the one with the least patience, of equals who came first; none: nobody waits. The second one at a table
// shares his friend's patience.
CustomerObject* NeediestGuest();
