// Which lesson follows what happens in a level.
#include "app/Boosters.h"
#include "kitchen/DishView.h"
#include "kitchen/ItemClick.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/HeartTimeLest.h"
#include "level/StatusObject.h"
#include "platform/store/KeyValueStore.h"
#include "state/GameSetting.h"
#include "state/LevelState.h"
#include "state/UserDataUtils.h"
#include "tutorials/AutoTutorial.h"
#include "tutorials/LessonBook.h"
#include "tutorials/TutorialHC.h"

namespace {
// Stored once the lesson on burnt food isn't needed any more. ShowBurnt then starts no lesson, and
// ThrownAway has nothing left to store.
constexpr const char* BurnKey = "TutorialItemBurn";
constexpr const char* MoreGuestsKey = "TutorialNMC";
constexpr int LateGuests = 7;  // among the helpers

// Gives the name that the lessons use in their conditions, such as "chef POINT1". `place` is used
// as an index without a check, so it must be a valid TypeMovePos.
std::string NameOf(int place) { return std::string(NamesOf(TypeMovePos{})[static_cast<size_t>(place)]); }

void LayReady(const std::string& tray, int dish) {
    for (auto& place : GameManage::Instance()->LstItemClick)
        if (place && NameOf(static_cast<int>(place->TypePos)) == tray) {
            place->idFood = dish;
            if (place->trayDish) place->trayDish->Show(dish);
        }
}

// Returns false if the level has no lesson or it was learnt. The lesson begins before the guests
// are created, because TellLesson drops the events of guests while no lesson exists.
bool BeginLevel() {
    auto level = GameManage::Instance();
    const LessonStart* start = LessonBook::Current().Start();
    if (!level || !start) return false;
    TutorialHC& lesson = TutorialHC::Begin(start->key.empty() ? LessonKeyOfLevel() : start->key);
    for (auto [node, route] : start->guests) level->CreateCustomerTus2(node, route);
    if (!start->guests.empty()) level->SetCusnumTopbar();
    // Affects the guests who are there by now. The one whom CreateCustomer brings in below comes
    // later and keeps the usual patience.
    if (start->impatient)
        for (auto& guest : GameSetting.LstCustomerCreate)
            if (guest && guest->StatusObj) guest->StatusObj->TimeLest->SetTimeCupcake();
    for (auto& [tray, dish] : start->trays) LayReady(tray, dish);
    if (start->guest) level->CreateCustomer();
    // With panel -1 the lesson begins without a panel and waits for an event that leads to one.
    if (start->panel >= 0) lesson.SetStep(start->panel);
    return true;
}

// Forgotten food is shown once, while the level waits: not where a rule of the level was broken by it, or would be by
// throwing it away.
bool ShowBurnt(int clock) {
    // 1 is NoWasteRule and 2 is NoBurnRule. NoGuestLeavesRule doesn't prevent the lesson.
    bool ruleForbids = GameSetting.Condition_Level == 1 || GameSetting.Condition_Level == 2;
    std::string next = LessonBook::Current().After("burnt " + std::to_string(clock), 0);
    if (next.empty() || ruleForbids || TutorialHC::Instance() || Store().HasKey(BurnKey)) return false;
    TutorialHC& lesson = TutorialHC::Begin(BurnKey);
    // ThrownAway ends only a lesson with this mark, so other lessons go on when burnt food is
    // thrown away.
    lesson.paused = true;
    OnPauseGame();
    lesson.Follow(next);
    return true;
}

// Returns whether a lesson was running, paused or not.
bool ThrownAway() {
    auto lesson = TutorialHC::Instance();
    if (lesson && lesson->paused) lesson->End(true);
    else if (!Store().HasKey(BurnKey)) UserDataUtils::SetString(BurnKey, "Ok");  // he knows it
    return static_cast<bool>(lesson);
}

bool OfferMoreGuests() {
    std::string next = LessonBook::Current().After("more guests", 0);
    if (next.empty() || Store().HasKey(MoreGuestsKey) || BoosterNumber(LateGuests).Held() < 1) return false;
    auto level = GameManage::Instance();
    // Waits in real time, so the delay doesn't depend on the game's clock. `next` is captured by
    // value because this function has returned by the time the lesson begins.
    level->After(
        0.5f, "more guests", [next] { TutorialHC::Begin(MoreGuestsKey).Follow(next); }, Time::Real);
    return true;
}
}

// AutoTutorial hears of each event first, whether a lesson runs or not. The first four events then
// begin or end lessons themselves. The others become a name that the running lesson looks up in
// the LessonBook: StationUsed turns into "chef " and the place, FoodCooked with detail 0 into
// "cooked 0". The result is true if something came of the event.
bool TellLesson(LessonEvent event, int detail) {
    AutoTutorial::Tell(event, detail);
    std::string name;
    switch (event) {
        case LessonEvent::LevelBegins: return BeginLevel();
        case LessonEvent::FoodBurnt: return ShowBurnt(detail);
        case LessonEvent::BurntThrownAway: return ThrownAway();
        case LessonEvent::NeedMoreGuests: return OfferMoreGuests();
        case LessonEvent::GuestAtEntrance: name = "entrance"; break;
        // Any other detail leaves the name empty, and the lesson stays where it is.
        case LessonEvent::GuestAtBar: name = detail == 0 ? "bar" : ""; break;
        case LessonEvent::GuestAtSeat: name = "seat"; break;
        case LessonEvent::GuestPaid: name = detail == 0 ? "paid" : ""; break;
        case LessonEvent::StationUsed: name = "chef " + NameOf(detail); break;
        case LessonEvent::FoodCooked: name = "cooked " + std::to_string(detail); break;
        // These two matter only to AutoTutorial, which was told above.
        case LessonEvent::StationTapped:
        case LessonEvent::PatienceRefilled: break;
    }
    auto lesson = TutorialHC::Instance();
    auto level = GameManage::Instance();
    if (!lesson || !level || name.empty()) return false;
    std::string next = LessonBook::Current().After(name, level->CountCusTus);
    lesson->Follow(next);
    return !next.empty();
}
