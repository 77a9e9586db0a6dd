/*
 * Draws a booster slot and handles taps on it. The choice is not stored here but in a GameSetting
 * flag found through the slot's type, while the count and the tutorial state come from the Booster
 * entry. Reset and Tap change the flag and then call Refresh, which redraws the slot from that
 * state, so a change made elsewhere shows only after another Refresh.
 */
#include "worldmap/screens/ModelBooster.h"

#include <span>
#include <string>

#include "app/AudioManage.h"
#include "app/Boosters.h"
#include "platform/draw/Particles.h"
#include "platform/scene/FieldList.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "popups/Parts.h"
#include "popups/Tooltip.h"
#include "state/GameSetting.h"
#include "state/UserDataUtils.h"
#include "worldmap/UIMapHandle.h"
#include "worldmap/screens/LevelScreen.h"

REGISTER_COMPONENT(ModelBooster);

// The names of the enumerators in scene files.
std::span<const std::string_view> NamesOf(BOOST_TYPE) {
    static constexpr std::string_view names[]{"NOFIRE", "TIMER", "PRICE"};
    return names;
}

namespace {
// BOOST_TYPE counts from 0, GetBooster from 1.
const Booster& BoosterOf(BOOST_TYPE type) { return GetBooster(static_cast<int>(type) + 1); }
// Returns a reference into GameSetting, so assigning to the result, as Reset() and Tap() do,
// changes the choice itself.
bool& ChosenFlag(BOOST_TYPE type) { return GameSetting.*BoosterOf(type).isChosen; }
}  // namespace

void ModelBooster::OnCreate() {
    const Node& badgeNode = Part(*this, "badge");
    badge = badgeNode.Get<Image>();
    txtQuantity = badgeNode.GetAll<Text>().front();
}

bool ModelBooster::IsChosen() const { return ChosenFlag(type); }
// A booster counts as introduced when its tutorial is finished.
bool ModelBooster::IsUnlocked() const { return BoosterOf(type).IsIntroduced() || IsNew(); }

bool ModelBooster::IsNew() const {
    const int level = GameSetting.Num_Levels;  // the chosen level, despite its name
    // If UnlockedAtLevel() is 5, level 4 of world 1 gives false, and level 5 gives true until the
    // tutorial is finished. In other worlds this is false, so IsUnlocked() depends on
    // IsIntroduced() alone there.
    return GameSetting.IDWorldMap == 1 && !BoosterOf(type).IsIntroduced() &&
           level >= BoosterOf(type).UnlockedAtLevel();
}
const char* ModelBooster::TutorialKey() const { return BoosterOf(type).introducedKey; }

void ModelBooster::Reset() {
    ChosenFlag(type) = false;
    // Later worlds have no tutorials about boosters, so the booster's tutorial counts as finished there.
    if (GameSetting.IDWorldMap > 1 && !IsUnlocked()) UserDataUtils::SetString(TutorialKey(), "OK");
    if (IsNew()) AnimateUnlocking();
    // Comes last because the key stored above can unlock the slot.
    Refresh();
}

void ModelBooster::AnimateUnlocking() {
    After(RealSeconds(0.5f), "unlocked", [this] { Burst("stars", node(), node().CanvasPosition()); });
}

void ModelBooster::Refresh() {
    int ownedCount = BoosterOf(type).Count();
    bool isUnlocked = IsUnlocked(), isChosen = IsChosen();
    Get<Image>()->SetPicture(!isUnlocked ? "ui/booster-slot-locked"
                             : isChosen  ? "hub/parts/slot-chosen"
                                         : "hub/parts/slot-ready");
    imgIcon->SetActive(isUnlocked);
    badge->node().SetActive(isUnlocked);
    badge->SetPicture(isChosen         ? "hub/parts/badge-tick"
                      : ownedCount < 1 ? "hub/parts/badge-plus"
                                       : "screens/parts/count-badge");
    // The number appears only on the count badge; the tick and the plus stand alone.
    txtQuantity->SetText(isChosen || ownedCount < 1 ? "" : std::to_string(ownedCount));
}

void ModelBooster::Tap() {
    AudioManage::PlayButtonNormalClick();
    if (!IsUnlocked()) {
        ShowTooltip(Translate("Unlockatlevel1", {std::to_string(BoosterOf(type).UnlockedAtLevel())}), node());
        return;
    }
    // A chosen booster skips this test, so the choice can be undone even with a count of 0.
    if (!IsChosen() && BoosterOf(type).Count() < 1) {
        if (auto mapUI = UIMapHandle::Instance()) mapUI->OnShowShop(TAB_IAP::BOOST);
        return;
    }
    // The flag flips before the calls below because Refresh() and ShowRecommendation() both read
    // it.
    ChosenFlag(type) = !IsChosen();
    Refresh();
    if (auto screen = node().GetInParents<LevelScreen>())
        screen->ShowRecommendation();  // its speech bubble is hidden while the recommended booster is chosen
}

void ModelBooster::Fields(FieldList& f) {
    f("type", type);
    f("imgIcon", imgIcon);
    f.Action("Tap", &ModelBooster::Tap);
}
