// Something to press: any node with an Image, or a size. Whatever is topmost under the finger gets the tap.
#pragma once
#include "platform/scene/FieldList.h"
#include "platform/widgets/Touch.h"

class Button : public Touch {
  public:
    Actions OnClick;  // several handlers; Set replaces all
    bool interactable = true;
    std::string argument;  // free for the handler
    bool springs = true;   // gives under the finger and comes back

    void Press();  // from code: as if it was tapped, also while hidden; nothing if not interactable

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnDown(const Pointer& pointer) override;
    void OnUp(const Pointer& pointer) override;
    void OnClicked(const Pointer& pointer) override;

  private:
    Vec2 rest{1, 1};  // its scale when nobody presses it
    bool isDown = false;
};
