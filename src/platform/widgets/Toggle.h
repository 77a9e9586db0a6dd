// A switch. OnChange is called for every change, even from code.
#pragma once
#include "platform/scene/FieldList.h"
#include "platform/widgets/TouchTarget.h"

class Toggle : public TouchTarget {
  public:
    Actions OnChange;
    bool interactable = true;  // false: ignores taps, but not Set
    Ref<Node> whenOn;          // active only while the switch is on
    Ref<Node> whenOff;         // active only while the switch is off

    bool IsOn() const { return isOn; }
    void Set(bool newOn);  // calls OnChange only if this changes something

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnTapped(const Pointer& pointer) override;

  private:
    void UpdateNodes();  // `whenOn` and `whenOff`
    bool isOn = false;
};
