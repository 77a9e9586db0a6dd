// How guests walk: in from the street, to a place or straight out again, and home when they have finished.
#include <algorithm>
#include <cmath>
#include <utility>

#include "app/AudioManage.h"
#include "kitchen/Routes.h"
#include "level/CustomerObject.h"
#include "level/GameManage.h"
#include "level/GuestPlace.h"
#include "level/HeartTimeLest.h"
#include "level/Meal.h"
#include "level/StatusObject.h"
#include "platform/base/Random.h"
#include "platform/device/Device.h"
#include "platform/draw/Layers.h"
#include "platform/skeleton/Skeleton.h"
#include "state/Common.h"
#include "state/GameSetting.h"
#include "state/LevelEvents.h"
#include "state/LevelRules.h"

void CustomerObject::Walk(Target to, int route) {
    path = CustomerRoute(GameSetting.IDRestaurant, to, route);
    MoveTarget = to;
    currentRoute = route;
    stepsTaken = 0;
    IsMoving = true;
    if (!step.IsRunning()) ActionMove();  // otherwise the new route begins after the current step
}

void CustomerObject::ActionMove() {
    if (stepsTaken == path.size()) {
        IsMoving = false;
        return Arrive();
    }
    int next = path[stepsTaken++];
    // Faces left only for a step to the left within the row; a row has `sizeMapX` nodes.
    body->SetMirrored(next <= gridNode && gridNode - next < Common.sizeMapX);
    body->Play("walk", true);
    previousNode = std::exchange(gridNode, next);
    StartStep();
}

// A step leads to the next node of the route, which may lie several grid columns away. Steps of up to two columns
// all take the same time, longer ones take more unless they end at a chair. The last step to a place ends where the
// guest will stand or sit. On all other steps, guests of the bar keep at least that far from it, behind those who stand
// there. While the level is paused, no new step begins.
void CustomerObject::StartStep() {
    // OnPauseGame doesn't stop guests who are already out of the door: they finish their step and stop here.
    if (GameSetting.isOnPause) body->frozen = true;
    if (GameSetting.isOnPause || !node().IsActive()) return;
    Vec2 target = NodePosition(gridNode);
    const bool reachesPlace = seat && MoveTarget == seat->kind && stepsTaken == path.size();
    if (seat) {
        const Vec2 feet = PositionOf(*GameManage::Instance()->Place(seat->place)->feet);
        if (reachesPlace) target = feet;
        else if (seat->kind == Target::GOTOBAR) target.y = std::max(target.y, feet.y);
    }
    // On the way in, every step takes the same time, so that guests who start further away arrive just as early. In
    // wide windows, many do. A level's first guest may do so in any window, see hurryStartX.
    const bool isEntering = MoveTarget == Target::START;
    if (isEntering && hurryStartX != 0) {
        const float progress = static_cast<float>(stepsTaken) / static_cast<float>(path.size());
        target.x = std::lerp(hurryStartX, NodePosition(path.back()).x, progress);
    }
    const bool isLastStep = stepsTaken == path.size() && !HasNextRoute();
    if (isLastStep && !MoveOffScreen(target)) Fade(0);
    const float length = (target - node().position).Length(), longStep = 2 * Common.sizeWidth;
    const bool takesUsualTime = isEntering || (reachesPlace && IsSeated());
    const float seconds = Common.TimeWalkCus * (takesUsualTime ? 1 : std::max(1.0f, length / longStep));
    body->MatchGroundSpeed(length / seconds);
    step = Animate(node()).MoveTo(target).Over(seconds).Ease(Ease::Linear).Then([this] {
        if (node().IsActive()) ActionMove();
    });
}

// Guests fade in and out where their way begins or ends in sight of the player, for example behind a window.
void CustomerObject::Fade(float to) { Animate(body->node()).FadeAllTo(to).Over(Common.TimeWalkCus); }

// False if the guest disappears at the end of the current route. All guests leave by a DONTSERVE route, even if they
// were served. In some kitchens, a COMPLETE route follows, which takes them out of sight.
bool CustomerObject::HasNextRoute() const {
    if (MoveTarget != Target::DONTSERVE) return MoveTarget != Target::COMPLETE;
    return !CustomerRoute(GameSetting.IDRestaurant, Target::COMPLETE, currentRoute).empty();
}

void CustomerObject::Arrive() {
    switch (MoveTarget) {
        case Target::START: return EnterRestaurant();
        case Target::GOTOBAR:
        case Target::TAKEACHAIR: return TakePlace();
        case Target::DONTSERVE: return LeaveRestaurant();
        case Target::COMPLETE:
            std::erase(GameSetting.LstCustomerComplete, Ref<CustomerObject>(this));
            return node().Remove();
        case Target::PAYMENT: return;  // unused
    }
}

void CustomerObject::EnterRestaurant() {
    auto level = GameManage::Instance();
    level->SetCusnumTopbar();          // updates the number of guests outside
    constexpr int MinSecondsLeft = 3;  // guests who come in later are turned away
    bool hasTime = !IsTimed() || GameSetting.SecondsLeft() > MinSecondsLeft;
    SeatRequest request{GameSetting.IDRestaurant, ID_Order, door->entrance};
    auto isTaken = [&](int index) { return level->IsTaken(index); };
    if (IsSecondGuest()) seat = companion && companion->seat ? SeatAcross(*companion->seat) : nullptr;
    else if (hasTime)
        seat = ChooseSeat(request, isTaken, [](int count) { return TheRandom().Range(0, count); });
    Emit(LevelEvent::GuestAtEntrance, {.guest = this});
    if (toFirstTable)  // a tutorial may have set it just now, in response to the event
        if (const Seat* table = FindSeat(GameSetting.IDRestaurant, Target::TAKEACHAIR, 0);
            table && !isTaken(table->place))
            seat = table;
    if (!seat) {  // no room, or too late
        RemoveFromGuestCount();
        isLeaving = true;
        return Walk(Target::DONTSERVE, door->turnedAwayRoute);
    }
    place = level->Place(seat->place);
    place->IsLock = true;  // reserved
    Walk(seat->kind, seat->route);
}

Vec2 CustomerObject::PositionOf(const Node& feet) const {
    return node().Parent()->ToCanvas().Inverse() * feet.CanvasPosition();
}

void CustomerObject::TakePlace() {
    place->ObjCustomerCurrent = this;
    idClick = seat->chefSpot;
    IndexLine = seat->exitRoute;
    isOrder = true;
    const bool isDrawnFacingLeft = IsSeated();  // standing figures are drawn facing right
    body->SetMirrored(seat->looksLeft != isDrawnFacingLeft);

    // The guest moves to the place's position and size, and is drawn in front of guests who walk past at the same y.
    const Node& feet = *place->feet;
    const Vec2 target = PositionOf(feet);
    node().layer = Layer::Guests;  // a tutorial's guest didn't walk here, so nothing has set it yet
    node().order = static_cast<int>(std::lround(-target.y)) + 1;
    Animate(node()).MoveTo(target).Over(IsSeated() ? 0.18f : 0.1f);
    Animate(node()).ScaleTo(feet.scale).Over(0.18f);

    if (!IsSecondGuest()) AudioManage::PlayGuestHello(look);
    SetShowsHearts(!HasGoal(LEVEL_TYPE::LIKE));
    // The cloud above a sad guest would rise out of the screen at the rear table of the donut shop.
    constexpr float CloudTop = 310;  // above the feet
    if (feet.CanvasPosition().y + CloudTop * feet.scale.y > TheDevice().canvasSize.y / 2)
        body->effectOverrides.emplace_back("gloom", "gloom-low");
    Play("idle", Looped);
    waitingAnimation = Run(AnimateWaiting());
    if (!IsSecondGuest()) {
        StatusObj->ShowOrder(LstIDFoodTemp, *place);
    } else {
        if (!companion || companion->isLeaving) return DoneLest();  // the first guest didn't wait
        ReceiveEarlierDishes();
        if (companion->isServe) CusHappyDone();
    }
    Emit(IsSeated() ? LevelEvent::GuestAtTable : LevelEvent::GuestAtBar,
         {.detail = seat->exitRoute, .guest = this});
}

// The guest gets up and leaves, served or not. From now on, another guest can take their place.
void CustomerObject::DoneLest() {
    // Once the level is won, no guest gets up any more.
    if (GameSetting.isGamewin || std::exchange(isLeaving, true)) return;
    StopTasks();
    if (place) {
        if (place->ObjCustomerCurrent == this) place->ObjCustomerCurrent = {};
        place->IsLock = false;
        place = {};
    }
    isOrder = false;
    StatusObj->TimeLest->SetEnabled(false);  // the patience bar no longer changes the mood
    StatusObj->Close();
    meal->Clear();
    StopTweens(node());
    Walk(Target::DONTSERVE, IndexLine);
    if (auto* second = SeatedSecondGuest()) second->DoneLest();
}

void CustomerObject::LeaveRestaurant() {
    // Breaks the rule that no guest may leave hungry, if the level has it.
    if (isHungry && !IsSecondGuest()) GameSetting.isHungry = true;
    std::erase(GameSetting.LstCustomerCreate, Ref<CustomerObject>(this));

    if (!HasNextRoute()) return node().Remove();
    GameSetting.LstCustomerComplete.emplace_back(this);
    Walk(Target::COMPLETE, currentRoute);
}
