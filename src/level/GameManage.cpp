#include "level/GameManage.h"

#include <algorithm>
#include <utility>

#include "chef/CharacterObject.h"
#include "kitchen/SoundLoops.h"
#include "kitchen/Station.h"
#include "level/CustomerObject.h"
#include "level/Looks.h"
#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "state/GameSetting.h"
#include "state/LevelRules.h"

REGISTER_COMPONENT(GameManage);

namespace {
constexpr int MaxGuests = 4;         // active ones; guests pay before they eat
constexpr size_t PasserByCount = 3;  // looks reserved for people who walk past outside
}

void GameManage::OnCreate() {
    static_cast<ShiftSetting&>(GameSetting) = {};  // resets only this base class: the state of the running level
    looks = GuestLooks();
    TheRandom().Shuffle(looks);
    if (!IsTimed()) CusNum_Level = GuestsOutside = GameSetting.CUS_NUM;
}

void GameManage::OnDisable() { GameSetting.isStartGame = false; }

GuestPlace* GameManage::Place(int index) const {
    if (index < 0 || index >= static_cast<int>(LstItemClick.size())) return nullptr;
    return dynamic_cast<GuestPlace*>(LstItemClick[static_cast<size_t>(index)].Get());
}

// Also true in the last seconds of a timed level, although nobody comes then.
bool GameManage::AreMoreGuestsComing() const {
    return (IsTimed() ? GameSetting.SecondsLeft() : CusNum_Level) > 0;
}

void GameManage::OnUpdate() {
    bool isPaused = AreStationsStopped();
    if (std::exchange(wasPaused, isPaused) != isPaused) {
        SoundLoops::Update();
        for (auto* station : TheStage().Root().GetAll<Station>()) station->SetFrozen(isPaused);
    }
    if (!IsShiftRunning()) return;
    if (GameSetting.ActiveGuests() >= MaxGuests) return;
    time += TheStage().GameStep();
    if (!AreMoreGuestsComing() || time < guestInterval) return;
    if (CreateCustomer()) guestInterval = static_cast<float>(GameSetting.TimeCreateCustomer);
}

// CountCusTus is the row of the newest guest's order. After the last row, the orders start again with the second.
int GameManage::NextOrderRow() {
    int next = CountCusTus + 1;
    return next <= GameSetting.Max_Cus ? next : std::min(2, GameSetting.Max_Cus);
}

bool GameManage::IsTaken(int index) const { return !Place(index) || Place(index)->IsLock; }

const std::string& GameManage::PasserByLook(int number) const {
    return looks[looks.size() - 1 - static_cast<size_t>(number) % PasserByCount];
}

CustomerObject& GameManage::SpawnGuest() {
    Node& node = TheStage().Spawn("customer", *LstCustomer);
    auto& guest = *node.Get<CustomerObject>();
    guest.SetLook(looks[nextLook++ % (looks.size() - PasserByCount)]);
    GameSetting.LstCustomerCreate.emplace_back(guest);
    return guest;
}

bool GameManage::CreateCustomer() {
    if (IsTimed() && GameSetting.SecondsLeft() <= LastSeconds) return false;
    int row = NextOrderRow();
    auto order = GameSetting._infoCusLevel.find(row - 1);  // the keys start at 0, the rows at 1
    if (order == GameSetting._infoCusLevel.end()) {
        LogWarning("level " + std::to_string(GameSetting.Num_Levels) + " has no order " + std::to_string(row));
        return false;
    }
    // HasRoom ignores the entrance.
    const SeatRequest request{
        .restaurant = GameSetting.IDRestaurant, .preference = order->second.IDPos, .entrance = 0};
    if (!HasRoom(request, [this](int index) { return IsTaken(index); })) return false;
    CountCusTus = row;

    CustomerObject& guest = SpawnGuest();
    --CusNum_Level;
    guest.InitDataCustomerObject(row);
    if (order->second.IDPos == PlaceForTwo) Run(BringCompanion(Ref<CustomerObject>(guest)));
    time = 0;
    return true;
}

// The companion has the same order row and doesn't count as another guest.
Task GameManage::BringCompanion(Ref<CustomerObject> first) {
    co_await Seconds(0.25f);
    if (first) SpawnGuest().InitDataCustomerObject(first->ID_Cus, first.Get());
}

// For tutorials: the guest appears directly at their place instead of walking in.
void GameManage::CreateCustomerTus2(int node, int route) {
    time = 0;
    CountCusTus = NextOrderRow();
    CustomerObject& guest = SpawnGuest();
    --CusNum_Level;
    guest.InitDataCusTus2(node, CountCusTus, route);
}

void GameManage::SetCusnumTopbar() { GuestsOutside = std::max(0, CusNum_Level); }

void GameManage::Fields(FieldList& f) {
    f("LstItemClick", LstItemClick);
    f("ObjCharacter", ObjCharacter);
    f("LstCustomer", LstCustomer);
    f("LockClick", LockClick);
    f("starWin", starWin);
}
