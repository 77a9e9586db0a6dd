// Draws and animates a station of the kitchen, such as a fryer: its body and its contents, each at the upgrade
// level of its item (see state/Items.h). Pictures are found by name: "donut/stations/fryer" stands for fryer-lv1
// to fryer-lv3 and fryer-locked. Without a locked picture the station is invisible until it unlocks; boxes share
// a picture with a closed lid instead.
//
// While the station works, fryer-lv1-working replaces the body and fryer-working is drawn inside it, if there are
// such pictures. The same goes for -done and -burnt.
#pragma once
#include <string>
#include <vector>

#include "platform/scene/Component.h"

class Image;
class Skeleton;

class Station : public Component {
  public:
    std::string family;           // name of the body's pictures, as above
    std::string rig = "fryer";    // the rig in content/art/motion/clips.json that animates it
    std::vector<Vec2> positions;  // position at each level; empty: as in the scene
    int item = 0;                 // the item whose level it shows; 0: always level 1
    int food = 0;                 // the food that unlocks it, see Foods.h; 0: none
    std::string textKey;          // of that food's name, shown when it is introduced
    float revealDelay = 0;        // seconds from the introduction of its food until the station is revealed
    int minLevel = 1;             // locked below this upgrade level

    // Name of the contents' pictures, if it differs from the body's. For a dish, its id is added: NAME-2-done.
    std::string contentFamily;
    int contentItem = 0;  // the item whose level the contents show
    // Pictures for food that is cooking, done or burnt. Each replaces the one from `contentFamily` if it is set.
    std::string rawPicture, donePicture, burntPicture;
    std::string dryPicture;  // done food without the water of its pot, for recipes; empty: it isn't in water
    // For half a grill: covers the other half while this half is in use. Only one half can be used at a time.
    Ref<Node> otherHalfPicture;
    // If set, this node shows the contents' picture. In cake machines, that is a glass door in front of the cups.
    Ref<Node> front;

    enum class Look { Locked, Idle, Working, Done, AboutToBurn, Burnt };
    void Show(Look look);
    void SetDish(int dish);  // puts a dish in or on it; 0: none
    Look CurrentLook() const { return look; }
    int Level() const;                            // the upgrade level of its item
    bool ShowsItem(int number) const;             // as its body or in its cups
    std::string CookedPicture(int dishId) const;  // the picture of this dish when it is done
    bool IsUnlocked() const;  // its food has been introduced and its upgrade level is high enough
    bool IsOpen() const;      // unlocked and already revealed
    bool IsHidden() const;    // locked, and invisible because it has no locked picture
    void PlayTap();           // when the player taps it, or the chef takes an ingredient from it
    void Shake();             // for a tap that has no effect now
    void ExplainLock();       // for a tap while it is locked: shakes and shows what unlocks it
    void PlayUpgrade();
    void Reveal();                // opens a station that has just unlocked, with an animation
    void PlayBinEating();         // only for the bin: it swallows food
    void SetFrozen(bool frozen);  // stops all movement except the smoke of burnt food and the bin's lid

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    void Refresh();
    std::string BodyPicture() const;
    std::string LockedPicture() const;
    std::string ContentPicture(Look state, int dishId) const;
    std::string ClipAtLevel(const std::string& clip) const;  // such as "lv2-working"
    void PlayLoop(const std::string& clip);
    void PlayOnce(const std::string& clip);  // on top of the loop
    void SpringUpWithStars();
    Look look = Look::Idle;
    int dish = 0;
    double lastTapTime = -10;  // real time of the last PlayTap that wasn't skipped
    Ref<Skeleton> body;
};
