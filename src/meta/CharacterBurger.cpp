/*
 * Shows one outfit as a card and handles its purchase, its wearing and taps on its lock. OnCreate
 * wires the buttons once, while OnEnable dresses the chef and calls Refresh, which derives the
 * visible parts from the outfit's current state. The card keeps only the outfit's id and looks the
 * outfit up anew each time, so after a change it needs another Refresh.
 */
#include "meta/CharacterBurger.h"

#include <string>

#include "app/AudioManage.h"
#include "meta/Outfit.h"
#include "meta/UIDecorateHandle.h"
#include "platform/scene/FieldList.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Button.h"
#include "popups/Parts.h"
#include "popups/Tooltip.h"
#include "state/LevelProgress.h"
#include "ui_fx/ScaleAnimation.h"

REGISTER_COMPONENT(CharacterBurger);

void CharacterBurger::OnCreate() {
    Part(*this, "buy").Add<Button>().OnClick.Set([this] { OnClickBuyButton(); });
    Part(*this, "wear").Add<Button>().OnClick.Set([this] { OnClickUseButton(); });
    Part(*this, "locked").size = node().size;  // a tap anywhere on a locked card explains the lock
    Part(*this, "locked").Add<Button>().OnClick.Set([this] { OnClickLocked(); });
    auto& card = node().Add<Button>();  // gets the taps that miss the other buttons
    card.hasPressAnimation = false;
    card.OnClick.Set([this] {
        AudioManage::PlayButtonNormalClick();
        Cheer();
    });
}

void CharacterBurger::OnEnable() {
    Part(*this, "chef").Get<Skeleton>()->SetSkin(Outfit::Of(id).Skin());
    Refresh();
}

// An owned outfit shows either "worn" or "wear", any other either "buy" or "locked". Only progress
// in the first world counts: with unlockLevel 20, the card is locked at level 19 and can be bought
// at level 20. Owned outfits are never locked, whatever the level.
void CharacterBurger::Refresh() {
    Outfit outfit = Outfit::Of(id);
    constexpr int FirstWorld = 1;
    bool isOwned = outfit.IsOwned(),
         isLocked = !isOwned && LevelProgress::CurrentLevel(FirstWorld) < outfit.unlockLevel;
    SetTextKey(*this, "name", outfit.NameTextKey());
    SetTextKey(*this, "bonus", outfit.BonusTextKey());
    SetText(*this, "percent", "+" + std::to_string(outfit.bonusPercent) + "%");
    ShowPart(*this, "percent", outfit.bonusKind != Outfit::BonusKind::Nothing);
    ShowPart(*this, "worn", outfit.IsWorn());
    ShowPart(*this, "wear", isOwned && !outfit.IsWorn());
    ShowPart(*this, "buy", !isOwned && !isLocked);
    ShowPart(*this, "locked", isLocked);
    SetText(*this, "buy/price", outfit.price);
    SetTextKey(*this, "locked/level", "Level1", {std::to_string(outfit.unlockLevel)});  // "Level {0}"
}

void CharacterBurger::Cheer() {
    auto& chef = *Part(*this, "chef").Get<Skeleton>();
    chef.Play("fashion", /*loop=*/false, [&chef] { chef.Play("idle"); });
}

void CharacterBurger::OnClickBuyButton() {
    AudioManage::PlayButtonNormalClick();
    // Holds a Ref instead of a plain pointer, because the card may be gone when the purchase
    // completes. The sound plays even then.
    Outfit::Of(id).Buy([self = Ref<CharacterBurger>(this)] {
        AudioManage::PlayUpgrade();
        if (!self) return;
        // The screen may be about to close, because the player has just put on another outfit.
        self->node().GetInParents<UIDecorateHandle>()->Cancel("close");
        self->Refresh();
        self->Cheer();
        // Comes after Refresh, which makes this button visible.
        Pop(Part(*self, "wear"));  // draws attention to the button: buying an outfit doesn't put it on
    });
}

void CharacterBurger::OnClickLocked() {
    AudioManage::PlayButtonNormalClick();
    Cheer();
    Node& lock = Part(*this, "lock-closed");
    Shake(lock);
    ShowTooltip(Translate("OutfitLater", {std::to_string(Outfit::Of(id).unlockLevel)}), lock);
}

// Wears the outfit before telling the wardrobe, so that the wardrobe finds the new choice in
// place. The card doesn't refresh itself here.
void CharacterBurger::OnClickUseButton() {
    AudioManage::PlayButtonNormalClick();
    Outfit::Of(id).Wear();
    Cheer();
    node().GetInParents<UIDecorateHandle>()->OnOutfitChosen();  // tells the wardrobe
}

void CharacterBurger::Fields(FieldList& f) { f("id", id); }
