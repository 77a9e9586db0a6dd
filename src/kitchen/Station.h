// How a station looks: its body by the upgrade level of its item, what is in it, and how it moves. Pictures are found by
// name: "donut/stations/fryer" gives fryer-lv1 to -lv3 and fryer-locked; without that one it is hidden until it opens,
// or, if it is a box, under a common lid.
// While it works, or has burnt, fryer-lv1-working takes the place of the body, or fryer-working lies in it; likewise -done
// and -burnt. What isn't drawn isn't shown.
#pragma once
#include <string>
#include <vector>

#include "platform/scene/Component.h"

class Image;
class Skeleton;

class Station : public Component {
  public:
    std::string family;         // of the body
    std::string rig = "fryer";  // how it moves: the stations of content/art/motion
    std::vector<Vec2> spots;    // where it stands at each level, if not always at the same place
    int product = 0;            // the item whose level it shows; 0: always 1
    int food = 0;               // number of the restaurant's food it belongs to; 0: there from the start
    std::string term;           // what that food is called, where it is presented
    float later = 0;            // seconds from the unveiling of its food until it appears
    int fromLevel = 1;          // stands there from this upgrade level on; before: locked

    // What lies in it, if its pictures are of another family; a dish by its number: INSIDE-2-done.
    std::string inside;
    int foodProduct = 0;           // the item whose level is seen when it is done
    std::string raw, done, burnt;  // or just these pictures
    Ref<Node> beside;              // seen while it is in use: the other half of a grill rests
    Ref<Node> front;               // shows them in front of what stands in the machine: a glass door

    enum class Look { Locked, Idle, Working, Done, Burning, Burnt };
    void Show(Look look);
    void Lay(int dish);  // in it or on it
    Look Shown() const { return look; }
    int Level() const;
    std::string Cooked(int what) const;  // the picture of what is done in it
    bool IsInPlay() const;               // its food is, and its level reached
    bool IsOpen() const;                 // and it was unveiled
    bool IsHidden() const;               // until then: it has no locked look
    void Tapped();
    void Shake();   // not now, or not with this
    void Refuse();  // it is closed: shakes and says what opens it
    void Upgraded();
    void Revealed();
    void Eat();             // the bin
    void Hold(bool still);  // the level stands

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    void Refresh();
    std::string Body() const;
    std::string LockedLook() const;
    std::string Inside(Look in, int lies) const;
    void Play(const std::string& clip, bool once);
    Look look = Look::Idle;
    int dish = 0;
    Ref<Skeleton> body;
};
