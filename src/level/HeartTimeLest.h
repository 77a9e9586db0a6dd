// A guest's patience. It drains while he waits: below half he no longer gives a like, below a quarter he is angry,
// and at zero he leaves, except in the first levels.
#pragma once
#include "platform/scene/Component.h"

class CustomerObject;
class StatusObject;

class HeartTimeLest : public Component {
  public:
    float times = 1;     // full patience in seconds
    float timeTemp = 1;  // seconds left
    bool isCupcakeAnimationRunning = false;

    void Begin(Vec2 position, float height);  // starts full, at this place in the bubble
    void ResetTime();
    void AddTimes(float seconds);       // when a dish is served; an empty bar stays empty
    void AddTimesBoost(float seconds);  // also gives the like back
    void AddTimesBoostPatience();       // refills the bar, with the animation of the patience booster
    void runCupcakeAnimation();
    void SetTimeCupcake();  // leaves a quarter, for a tutorial with an impatient guest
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
    Task Refill(Ref<Node> icon, float riseSeconds);

    Ref<Node> bar, filling, _heart, creamImg, patinceImg;
    Stage stage = Stage::Green;
    float height = 70;
    bool wasFed = false;       // a dish was just served: the new mood shows a second later
    bool isFullTimes = false;  // ran out in a level where nobody leaves
};

// The waiting guest with the least patience; of equals, the one who came first. Null if nobody waits. Ignores the
// second guest at a table, who shares the first one's patience.
CustomerObject* NeediestGuest();
