// A place of the kitchen that can be tapped: a station, a tray, a guest's seat, the bin. A tap queues a walk for the
// chef. Seats and bar places are locked as soon as a guest heads for them.
#pragma once
#include "level/Places.h"
#include "platform/widgets/Touch.h"

class ClockManage;
class CustomerObject;

class ItemClick : public Touch {
  public:
    TypeMovePos TypePos = TypeMovePos::NONE;
    int index = 0;  // the chef's route to it

    bool IsLock = false;                    // a guest holds or heads for this spot
    Ref<CustomerObject> ObjCustomerCurrent;  // who sits or stands here
    Ref<Node> guestPlace;    // where the guest's feet stand, and his size
    Ref<Node> bubblePlace;   // the tip of his order bubble; scale x -1: it opens to the left

    void StartMoveCharacter();
};
