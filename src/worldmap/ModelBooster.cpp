/*
 * Shows one of three boosters as a slot that is locked, ready or chosen. The type picks a row of
 * Kinds, through which the methods reach the stored count, the choice, the required level and the
 * stored mark of that booster. Show prepares the slot and unlocks it when its level has been
 * reached; after that, Tap changes the choice and Refresh redraws the slot. The choice is kept in
 * GameSetting, not in this component, and choosing doesn't reduce the count.
 */
#include "worldmap/ModelBooster.h"

#include "app/AudioManage.h"
#include "platform/draw/Particles.h"
#include "platform/scene/FieldList.h"
#include "platform/store/KeyValueStore.h"
#include "platform/text/Language.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "state/GameData.h"
#include "state/GameSetting.h"
#include "state/UserDataUtils.h"
#include "worldmap/LevelScreen.h"
#include "worldmap/UIMapHandle.h"

REGISTER_COMPONENT(ModelBooster);

std::span<const std::string_view> NamesOf(BOOST_TYPE) {
    static constexpr std::string_view names[]{"NOFIRE", "TIMER", "PRICE"};
    return names;
}

namespace {
struct Kind {
    StoredCount GameDataState::*count;
    bool ShiftSetting::*chosen;
    int BoosterSetting::*fromLevel;
    const char* unlocked;  // stored mark
};
// Indexed by the value of BOOST_TYPE, so the rows must stay in the order of the enum, as must the
// names in NamesOf.
const Kind Kinds[] = {
    {&GameDataState::boostNoFire, &ShiftSetting::isNofire, &BoosterSetting::LevBossterNofire, "UnlockNofire"},
    {&GameDataState::boostTimer, &ShiftSetting::isNoTimer, &BoosterSetting::LevBossterTimer, "UnlockTimer"},
    {&GameDataState::boostPrice, &ShiftSetting::isNoPrice, &BoosterSetting::LevBossterPrice, "UnlockPrice"},
};
const Kind& KindOf(BOOST_TYPE type) { return Kinds[static_cast<size_t>(type)]; }
}  // namespace

void ModelBooster::OnCreate() {
    Node* its = node().Find("badge");
    badge = its->Get<Image>();
    txtQuantity = its->GetAll<Text>().front();
}

bool ModelBooster::IsChosen() const { return GameSetting.*KindOf(type).chosen; }
bool ModelBooster::IsOpen() const { return Store().HasKey(KindOf(type).unlocked); }

// Clears the previous choice first, so a booster has to be chosen anew each time. The level counts
// only in world 1: if a booster needs level 5, level 4 there is too early, but any later world is
// enough.
void ModelBooster::Show() {
    GameSetting.*KindOf(type).chosen = false;
    bool reached = GameSetting.IDWorldMap > 1 || GameSetting.Num_Levels >= GameSetting.*KindOf(type).fromLevel;
    if (!IsOpen() && reached) Unlock();
    Refresh();
}

void ModelBooster::Unlock() {
    UserDataUtils::SetString(KindOf(type).unlocked, "OK");
    // The mark is already stored when this delay starts, so the next Show finds the slot open and
    // doesn't repeat the burst.
    After(
        0.5f, "unlocked", [this] { Burst("stars", node(), node().PlaceOnCanvas()); }, Time::Real);
}

void ModelBooster::Refresh() {
    int left = GameData.*KindOf(type).count;
    bool open = IsOpen(), chosen = IsChosen();
    Get<Image>()->Show(!open    ? "ui/booster-slot-locked"
                       : chosen ? "hub/parts/slot-chosen"
                                : "hub/parts/slot-ready");
    imgIcon->SetActive(open);
    badge->node().SetActive(open);
    // A choice takes precedence over the count: a chosen slot has a tick and no number. Otherwise,
    // 3 left shows "3", and 0 left shows a plus without a number.
    badge->Show(chosen     ? "hub/parts/badge-tick"
                : left < 1 ? "hub/parts/badge-plus"
                           : "screens/parts/count-badge");
    txtQuantity->Say(chosen || left < 1 ? "" : std::to_string(left));
}

void ModelBooster::Tap() {
    AudioManage::PlayButtonNormalClick();
    auto hub = UIMapHandle::Instance();
    if (!IsOpen()) {
        if (hub)
            hub->ShowNote(Translate("Unlockatlevel1", {std::to_string(GameSetting.*KindOf(type).fromLevel)}),
                          node());
        return;
    }
    // Only an unchosen booster leads to the shop. A chosen one can be deselected whatever the
    // count is.
    if (!IsChosen() && GameData.*KindOf(type).count < 1) {
        if (hub) hub->OnShowShop(TAB_IAP::BOOST);
        return;
    }
    GameSetting.*KindOf(type).chosen = !IsChosen();
    Refresh();
    if (auto screen = node().GetInParents<LevelScreen>()) screen->ShowRecommendation();
}

void ModelBooster::Fields(FieldList& f) {
    f("type", type);
    f("imgIcon", imgIcon);
    f.Action("Tap", &ModelBooster::Tap);
}
