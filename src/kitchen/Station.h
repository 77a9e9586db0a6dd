// Draws and animates a station: its body at the upgrade level of its item, and its contents. Pictures are found by
// name: "donut/stations/fryer" stands for fryer-lv1 to fryer-lv3 and fryer-locked. Without a locked picture the
// station is hidden until it unlocks; boxes show a common lid instead.
//
// While the station works, fryer-lv1-working replaces the body, or fryer-working is drawn inside it; the same goes
// for -done and -burnt. Missing pictures are left out.
#pragma once
#include <string>
#include <vector>

#include "platform/scene/Component.h"

class Image;
class Skeleton;

class Station : public Component {
  public:
    std::string family;         // name of the body's pictures
    std::string rig = "fryer";  // the skeleton from content/art/motion that animates it
    std::vector<Vec2> spots;    // position at each level; empty: as in the scene
    int product = 0;            // the item whose level it shows; 0: always level 1
    int food = 0;           // number of the restaurant's food that unlocks it; 0: available from the start
    std::string textKey;    // name of that food, shown when it is introduced
    float revealDelay = 0;  // seconds from the introduction of its food until the station is revealed
    int fromLevel = 1;      // locked below this upgrade level

    // Name of the contents' pictures, if it differs from `family`. The number of a dish is added: INSIDE-2-done.
    std::string inside;
    int foodProduct = 0;           // the item whose level the contents show
    std::string raw, done, burnt;  // instead of `inside`, one picture for each state
    Ref<Node> restingHalf;         // picture of the other half of a grill, visible while this one is in use
    Ref<Node> front;               // draws the contents in front of the cups: an oven's door

    enum class Look { Locked, Idle, Working, Done, Burning, Burnt };
    void Show(Look look);
    void SetDish(int dish);  // puts a dish in or on it; 0: none
    Look CurrentLook() const { return look; }
    int Level() const;
    std::string CookedPicture(int dishId) const;  // the picture of this dish when it is done
    bool IsUnlocked() const;  // its food has been introduced and its upgrade level is high enough
    bool IsOpen() const;      // unlocked and already revealed
    bool IsHidden() const;    // locked, and without a locked picture
    void PlayTap();
    void Shake();   // for a tap that has no effect now
    void Refuse();  // for a tap while it is locked: shakes and says what unlocks it
    void PlayUpgrade();
    void Reveal();
    void PlayEating();            // animation of the bin
    void SetFrozen(bool frozen);  // stops or resumes all movement when the level is paused or resumed

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    void Refresh();
    std::string BodyPicture() const;
    std::string LockedPicture() const;
    std::string ContentPicture(Look state, int content) const;
    void Play(const std::string& clip, bool once);
    Look look = Look::Idle;
    int dish = 0;
    Ref<Skeleton> body;
};
