// The lesson that runs in a level. While it is there no guest comes on his own, no clock and no patience runs.
#pragma once
#include "platform/scene/Component.h"

class TutorialHC : public Component {
  public:
    static Ref<TutorialHC> Instance();  // none while no lesson runs
    void SetStep(int step);
};

// Things that happen in a level and may begin a lesson, take it a step further or end it. Whoever makes them happen
// says so here and knows nothing of lessons.
enum class LessonEvent {
    LevelBegins,      // detail: its number
    GuestAtEntrance,  // detail: number of the order row
    GuestAtBar,       // the first bar place
    GuestAtSeat,      // the first seat
    GuestPaid,
    StationUsed,  // detail: place kind (TypeMovePos)
    FoodCooked,   // detail: kind of clock
    FoodBurnt,
    BurntThrownAway,  // detail: place kind
    Served,           // detail: place kind of the guest
    NeedMoreGuests,
};
bool TellLesson(LessonEvent event, int detail = 0);  // true: a lesson took it up
