// How a station looks: its body by the upgrade level of its item, what is in it, and how it moves. Pictures are named
// by family: "donut/stations/fryer" gives fryer-lv1 to -lv3, fryer-working, -done, -burnt, -locked.
#pragma once
#include <string>
#include <vector>

#include "platform/scene/Component.h"

class Image;
class Skeleton;

class Station : public Component {
  public:
    std::string family;            // of the body
    std::string rig = "fryer";     // how it moves: the stations of content/art/motion
    int product = 0;               // the item whose level it shows; 0: always 1
    int food = 0;                  // number of the restaurant's food it belongs to; 0: there from the start
    int fromLevel = 1;             // stands there from this upgrade level on; before: locked
    std::string raw, done, burnt;  // what lies in it

    enum class Look { Locked, Idle, Working, Done, Burning, Burnt };
    void Show(Look look);
    Look Shown() const { return look; }
    int Level() const;
    bool IsOpen() const;  // its food is in play and its level reached
    void Tapped();
    void Upgraded();
    void Revealed();
    void Eat();  // the bin

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    void Play(const std::string& clip, bool once);
    Look look = Look::Idle;
    Ref<Skeleton> body;
};
