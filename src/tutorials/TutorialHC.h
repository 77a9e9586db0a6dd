// The lesson that runs in a level. While it is there no guest comes on his own, no clock and no patience runs, and only
// what is lit takes a tap; between two panels nothing does. A panel shows when its step can succeed, so nobody is sent
// to an empty glass. A lesson that finds no way on leaves the level to the player.
#pragma once
#include <functional>
#include <string>

#include "platform/widgets/Touch.h"

class ItemClick;
class Shade;
struct LessonPanel;

class TutorialHC : public Touch {
  public:
    static Ref<TutorialHC> Instance();                 // none while no lesson runs
    static TutorialHC& Begin(const std::string& key);  // what is stored when it was learnt

    void SetStep(int step);
    int CurrentStep = 0;
    void Follow(const std::string& next);  // a panel, "end", "guest"; nothing: the panel stays
    void End(bool learnt);
    bool paused = false;  // it holds the level

    bool IsLit() const { return lit; }
    Node* Target() const { return target.Get(); }  // where the tap belongs; none: anywhere

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;
    void OnClicked(const Pointer& pointer) override;
    bool Hit(Vec2 placeOnCanvas) const override;

  private:
    void Show();
    void Light();
    void Hide();
    void Point(Vec2 centre, Vec2 half, bool fromRight);
    void ClickAnywhere();

    std::string key;
    const LessonPanel* panel = nullptr;
    Ref<Node> target, leave;
    Ref<ItemClick> place;
    Ref<Shade> veil;
    bool lit = false;
    float waited = 0;  // for the step to become possible
};

// Things that happen in a level and may begin a lesson, take it a step further or end it. Whoever makes them happen
// says so here and knows nothing of lessons.
enum class LessonEvent {
    LevelBegins,
    GuestAtEntrance,
    GuestAtBar,  // detail: which place, from 0
    GuestAtSeat,
    GuestPaid,      // detail: 1 if he sat at a table
    StationTapped,  // detail: place kind (TypeMovePos), here and below
    StationUsed,
    FoodCooked,  // detail: kind of clock
    FoodBurnt,
    BurntThrownAway,
    PatienceRefilled,
    NeedMoreGuests,
};
bool TellLesson(LessonEvent event, int detail = 0);  // true: a lesson took it up
