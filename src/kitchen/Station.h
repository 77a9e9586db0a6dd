// Draws a station: its body at the upgrade level of its item, its contents, and how it moves. Pictures are found by
// name: "donut/stations/fryer" stands for fryer-lv1 to fryer-lv3 and fryer-locked. Without a locked picture the
// station is hidden until it unlocks; boxes show a common lid instead.
//
// While the station works, fryer-lv1-working replaces the body, or fryer-working is drawn inside it; the same goes
// for -done and -burnt. Missing pictures are simply left out.
#pragma once
#include <string>
#include <vector>

#include "platform/scene/Component.h"

class Image;
class Skeleton;

class Station : public Component {
  public:
    std::string family;         // picture name of the body
    std::string rig = "fryer";  // how it moves: a skeleton from content/art/motion
    std::vector<Vec2> spots;    // position at each level; empty: as in the scene
    int product = 0;            // the item whose level it shows; 0: always level 1
    int food = 0;         // the restaurant's food that it belongs to, by number; 0: there from the start
    std::string textKey;  // name of that food, shown when it is presented
    float later = 0;      // seconds from the unveiling of its food until it appears
    int fromLevel = 1;    // locked below this upgrade level

    // Picture name of the contents, if it differs from `family`. A dish adds its number: INSIDE-2-done.
    std::string inside;
    int foodProduct = 0;           // the item whose level the contents show
    std::string raw, done, burnt;  // or just these pictures, one for each state
    Ref<Node> beside;              // visible while the station is in use: the other half of a grill rests
    Ref<Node> front;               // draws the contents in front of what stands in the machine: a glass door

    enum class Look { Locked, Idle, Working, Done, Burning, Burnt };
    void Show(Look look);
    void SetDish(int dish);  // puts a dish in or on it; 0: none
    Look Shown() const { return look; }
    int Level() const;
    std::string CookedPicture(int dishId) const;  // the picture of this dish when it is done
    bool IsInPlay() const;                        // its food is in play and its level is reached
    bool IsOpen() const;                          // in play and unveiled
    bool IsHidden() const;                        // still locked, and has no locked picture
    void Tapped();
    void Shake();   // can't be used now, or not with what the chef holds
    void Refuse();  // still locked: shakes and says what unlocks it
    void Upgraded();
    void Revealed();
    void PlayEating();           // animation of the bin
    void SetFrozen(bool still);  // stops or resumes all movement, when the level pauses

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    void Refresh();
    std::string BodyPicture() const;
    std::string LockedLook() const;
    std::string ContentPicture(Look state, int content) const;
    void Play(const std::string& clip, bool once);
    Look look = Look::Idle;
    int dish = 0;
    Ref<Skeleton> body;
};
