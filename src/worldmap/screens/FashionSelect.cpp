/*
 * Lets the player step through the outfits by index and redraws the chef, texts and buttons for
 * the one on display. The shared state is idSelect: OnEnable, the arrows and a finished purchase
 * all lead to SetSkin, which reads it and asks Outfit afresh about ownership and wearing. So
 * idSelect must be set, and an outfit put on, before SetSkin runs.
 */
#include "worldmap/screens/FashionSelect.h"

#include <string>

#include "app/AudioManage.h"
#include "meta/Outfit.h"
#include "platform/scene/FieldList.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Button.h"
#include "popups/Parts.h"
#include "popups/SetButtonEnabled.h"
#include "popups/Tooltip.h"
#include "ui_fx/ScaleAnimation.h"

REGISTER_COMPONENT(FashionSelect);

// While the player doesn't own the outfit on display, the play button is disabled. An invisible button in
// front of it explains why when it is tapped.
void FashionSelect::OnCreate() {
    Node& explainer = btnPlay->AddChild("outfit-first");
    explainer.size = btnPlay->Bounds().size;
    explainer.Add<Button>().OnClick.Set([this] {
        ShowTooltip(Translate("OutfitFirst"), *btnPlay);
        Pop(Part(*this, "outfit-buy"));
    });
}

void FashionSelect::OnEnable() {
    // Drops an outfit that was only being looked at and starts again from the worn one.
    idSelect = Outfit::WornId();
    SetSkin("idle-wave");  // the name of the animation, not of the skin
}

void FashionSelect::SetSkin(const char* clip) {
    Outfit outfit = Outfit::Of(idSelect);
    auto& chef = *Part(*this, "outfit-chef").Get<Skeleton>();
    chef.SetSkin(outfit.Skin());
    chef.Play(clip, /*loop=*/false, [&chef] { chef.Play("idle"); });
    SetTextKey(*this, "outfit-number", "Decorate6", {std::to_string(idSelect + 1)});
    SetTextKey(*this, "outfit-text", outfit.NameTextKey());
    // Indexed by bonusKind, so the order of these keys must match its values, and a new kind needs
    // a key here.
    constexpr const char* bonusTextKeys[]{"Decorate5", "OutfitSpeed", "OutfitPatience"};
    SetTextKey(*this, "outfit-bonus", bonusTextKeys[static_cast<size_t>(outfit.bonusKind)],
               {std::to_string(outfit.bonusPercent)});
    SetText(*this, "outfit-price", outfit.price);
    ShowPart(*this, "outfit-bonus", true);  // hidden in the layout
    ShowPart(*this, "outfit-worn", outfit.IsWorn());
    ShowPart(*this, "outfit-previous", idSelect > 0);
    ShowPart(*this, "outfit-next", idSelect < Outfit::Count - 1);
    ShowPart(*this, "outfit-buy", !outfit.IsOwned());
    wallet->SetActive(!outfit.IsOwned());
    SetButtonEnabled(*btnPlay, outfit.IsOwned());
    btnPlay->Find("outfit-first")->SetActive(!outfit.IsOwned());
}

void FashionSelect::SelectOutfit(int outfitId) {
    AudioManage::PlayButtonNormalClick();
    AudioManage::PlayReveal();
    idSelect = outfitId;
    // Comes before SetSkin, which reads IsWorn() to show the worn mark. An outfit that isn't owned
    // is only displayed.
    if (Outfit outfit = Outfit::Of(outfitId); outfit.IsOwned()) outfit.Wear();
    SetSkin("fashion");
}

void FashionSelect::ClickNext() { SelectOutfit((idSelect + 1) % Outfit::Count); }
// Adding Count first keeps the left side of % from going negative: from 0, the result is Count -
// 1, the last outfit.
void FashionSelect::ClickPre() { SelectOutfit((idSelect + Outfit::Count - 1) % Outfit::Count); }

// Called by the Buy button.
void FashionSelect::btnSelect() {
    AudioManage::PlayButtonNormalClick();
    Outfit outfit = Outfit::Of(idSelect);
    // Captures the outfit itself, so the one that was bought is put on even if self is empty by
    // then.
    outfit.Buy([outfit, self = Ref<FashionSelect>(this)] {
        outfit.Wear();
        AudioManage::PlayIapSound();
        AudioManage::PlayCongrat();
        if (self) self->SetSkin("game-win-2");
    });
}

void FashionSelect::Fields(FieldList& f) {
    f("btnPlay", btnPlay);
    f("wallet", wallet);
    f.Action("ClickNext", &FashionSelect::ClickNext);
    f.Action("ClickPre", &FashionSelect::ClickPre);
    f.Action("btnSelect", &FashionSelect::btnSelect);
}
