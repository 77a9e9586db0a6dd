#include "level/CustomerObject.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "app/AudioManage.h"
#include "kitchen/Routes.h"
#include "level/ClickCoin.h"
#include "level/GameManage.h"
#include "level/GuestPlace.h"
#include "level/Meal.h"
#include "level/StatusObject.h"
#include "platform/device/Device.h"
#include "platform/draw/Layers.h"
#include "platform/scene/FieldList.h"
#include "platform/skeleton/Skeleton.h"
#include "state/Common.h"
#include "state/GameSetting.h"
#include "state/LevelRules.h"

REGISTER_COMPONENT(CustomerObject);

void CustomerObject::Fields(FieldList& f) {
    f("body", body);
    f("StatusObj", StatusObj);
    f("coins", coins);
    f("meal", meal);
}

void CustomerObject::OnCreate() {
    coins->guest = this;
    StatusObj->ObjCustomer = this;
}

void CustomerObject::SetLook(const std::string& newLook) {
    look = newLook;
    body->SetFigure(look);
}

void CustomerObject::LoadInfoOrder(int row) {
    ID_Cus = row;
    auto order = GameSetting._infoCusLevel.find(row - 1);  // its keys start at 0
    if (order == GameSetting._infoCusLevel.end()) return;
    const InfoCustomer& info = order->second;
    ID_Order = info.IDPos;  // the kind of place they want, not an id
    for (int dish : {info.IDFood1, info.IDFood2, info.IDFood3})
        if (dish) ProductID.push_back(dish);
    LstIDFoodTemp = ProductID;  // keeps served dishes, marked -1, while ProductID loses them
}

void CustomerObject::InitDataCustomerObject(int row, CustomerObject* leader) {
    LoadInfoOrder(row);
    cusfollow = leader;
    if (leader) {
        companion = leader;
        leader->companion = this;
        SetLook(leader->look);
    } else {
        isCounted = true;
        ++GameSetting.ActiveGuests();
    }

    door = &ChooseDoor(GameSetting.IDRestaurant,
                       [](int placeIndex) { return GameManage::Instance()->IsTaken(placeIndex); });
    const bool isFirst = row == 1;
    previousNode = gridNode = isFirst ? door->firstGuestNode : door->node;
    node().position = NodePosition(gridNode) - Vec2{Common.sizeWidth, 0};  // one column to the left of the node
    if (isFirst && door->firstGuestStartX != 0) {  // starts farther out, because the player can see the node
        node().position.x = hurryStartX = std::min(door->firstGuestStartX, OffScreenX());
    } else if (!MoveOffScreen(node().position)) {
        body->node().opacity = 0;
        Fade(1);
    }
    UpdateDepth();
    Walk(Target::START, isFirst ? door->firstGuestRoute : door->route);
}

void CustomerObject::InitDataCusTus2(int startNode, int row, int route) {
    LoadInfoOrder(row);
    GivesNoLike() = true;
    isCounted = true;
    ++GameSetting.ActiveGuests();
    gridNode = startNode;
    node().position = NodePosition(startNode);
    MoveTarget = row > 2 ? Target::TAKEACHAIR : Target::GOTOBAR;  // the first two guests stand at the bar
    seat = FindSeat(GameSetting.IDRestaurant, MoveTarget, route);
    place = GameManage::Instance()->Place(seat->place);
    place->IsLock = true;  // reserved
    TakePlace();
    body->node().opacity = 0;  // the player already sees the room
    Fade(1);
}

float CustomerObject::OffScreenX() {
    constexpr float HalfGuestWidth = 60;
    return TheDevice().canvasSize.x / 2 + HalfGuestWidth;
}

bool CustomerObject::MoveOffScreen(Vec2& position) {
    constexpr float HalfUsualWidth = 640;
    if (std::abs(position.x) < HalfUsualWidth) return false;
    position.x = std::copysign(std::max(std::abs(position.x), OffScreenX()), position.x);
    return true;
}

// Guests farther back are smaller and are covered by those in front. In the street they pass behind the windows.
void CustomerObject::UpdateDepth() {
    if (place && place->ObjCustomerCurrent == this) return;  // TakePlace has set their size and drawing order
    float y = node().position.y;
    const Door& mainDoor = DoorOf(GameSetting.IDRestaurant);
    // Guests shrink by 22 % from y = -36, at the bar, to 180, in the street. Beyond the doorstep they shrink
    // faster, so that the awning doesn't hide their faces.
    constexpr float Doorstep = 108;
    float size = std::clamp(1 - (y + 36) / 216 * 0.22f, 0.78f, 1.0f) -
                 std::clamp((y - Doorstep) / 72, 0.0f, 1.0f) * mainDoor.streetShrink;
    node().scale = {size, size};
    // The street is the far end of the grid. Guests who walk out are drawn in front of the door until they are through.
    bool isOutside = std::min(previousNode, gridNode) >= mainDoor.firstStreetNode;
    node().layer = isOutside ? Layer::Street : Layer::Guests;
    node().order = isOutside ? 1 : static_cast<int>(std::lround(-y));
}

bool CustomerObject::IsDrawnAt(Vec2 canvasPosition) const {
    return body->node().Bounds().Contains(body->node().ToCanvas().Inverse() * canvasPosition);
}

Vec2 CustomerObject::BesideHead(bool onBubbleSide) const {
    constexpr float MaxX = 560;  // keeps the floating text on the screen at any width
    float side = (StatusObj->node().position.x > 0) == onBubbleSide ? 1.0f : -1.0f;
    auto position = [&] { return node().ToCanvas() * Vec2{side * 116, 205}; };
    if (std::abs(position().x) > MaxX) side = -side;
    return position();
}

Vec2 CustomerObject::AboveHead() const {
    constexpr float MaxY = 240;       // keeps the text below the top bar, even after it has risen
    constexpr float MaxLowered = 10;  // any lower, the text would cover the face
    Vec2 position = node().ToCanvas() * Vec2{0, 250};
    if (position.y > MaxY + MaxLowered) position = BesideHead(/*onBubbleSide=*/false);
    return {position.x, std::min(position.y, MaxY)};
}

void CustomerObject::OnUpdate() {
    if (IsMoving) UpdateDepth();
}

void CustomerObject::OnDisable() {
    step.Stop();
    if (place && place->ObjCustomerCurrent == this) place->ObjCustomerCurrent = {};
}

void CustomerObject::RemoveFromGuestCount() {
    if (std::exchange(isCounted, false)) --GameSetting.ActiveGuests();
}

// Giving up doesn't yet break the rule that no guest may leave hungry. Walking out of the door does.
bool CustomerObject::IsDone() const {
    return !isCounted && !(isHungry && HasRule(LEVEL_TYPE::NO_CUSTOMER_LEAVE));
}

void CustomerObject::OnPauseAnimation() {
    if (!IsMoving) return;  // guests at their places stay animated while the level is paused
    step.Stop();
    body->frozen = true;
}

void CustomerObject::UnPauseAnimation() {
    body->frozen = false;
    if (IsMoving && !step.IsRunning()) StartStep();
}

void CustomerObject::RejectDishes(const Hands& offered) {
    StatusObj->ShowMissing(offered);
    AudioManage::PlayGuestComplaint(look);
    body->PlayAction("no");
    if (isSad || isAngry || isResigned) return;
    waitingAnimation.Stop();  // otherwise the guest might cheer, with hearts, while shaking their head
    Play("idle", Looped);
    PlayMood(1);
}
