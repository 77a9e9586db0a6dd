// The patience bar of a guest. It drains while they wait: below half they no longer give a like, below a quarter
// they are angry, and at zero they leave, except in the first levels.
#pragma once
#include "platform/scene/Component.h"

class CustomerObject;
class StatusObject;

class HeartTimeLest : public Component {
  public:
    float times = 1;     // full patience in seconds
    float timeTemp = 1;  // seconds left
    // True from BeginRefill() until the bar is full again. Meanwhile, it doesn't drain.
    bool isCupcakeAnimationRunning = false;

    void Begin(Vec2 position, float height);  // position within the order bubble
    void ResetTime();                         // fills the bar
    void AddTimes(float seconds);             // for a served dish; an empty bar stays empty
    void AddTimesBoost(float seconds);  // the second-chance booster: also fills an empty bar and allows a like again
    // Call this when a cupcake or the patience booster sets off to the guest. From now on, they may give a like again:
    // they may be served before the bar is full.
    void BeginRefill();
    void AddTimesBoostPatience();  // the patience booster: refills the bar with an animation
    void runCupcakeAnimation();    // a cupcake refills the bar, also with an animation
    Vec2 FillingEdge() const;      // the upper edge of the bar's filling, relative to this node
    void SetTimeCupcake();         // leaves a quarter, for tutorials that need impatient guests
    void HideHeart();              // the heart beside the bar shows that the guest may still give a like

    void Fields(FieldList& f) override;
    void OnUpdate() override;

  private:
    enum class PatienceStage { Green, Yellow, Red };  // at least half, at least a quarter, less
    StatusObject& Bubble() const;
    CustomerObject& Guest() const;
    void Enter(PatienceStage stage);
    void UpdateFill();
    void GiveLikeBack();  // the guest is happy again and may still give a like
    Task Refill(Ref<Node> icon, float initialScale, float riseSeconds);

    Ref<Node> bar, fill, _heart;
    Ref<Node> creamImg, patinceImg;  // icons that appear while a cupcake or the patience booster refills the bar
    PatienceStage stage = PatienceStage::Green;
    float height = 70;
    bool delaysNextMood = false;  // the next mood appears a second later: the guest cheers first
    bool isFullTimes = false;     // despite the name: the bar has run out, in a level where nobody leaves
};

// The waiting guest with the least patience left; if several have the same, the one who came in first. Null if
// nobody waits. Ignores the second guest at a table for two, who shares the first one's patience.
CustomerObject* LeastPatientGuest();
