#include "shop/UIPopupInfo.h"

#include <string>

#include "app/Boosters.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Text.h"
#include "ui_fx/ScaleAnimation.h"

REGISTER_COMPONENT(UIPopupInfo);

void UIPopupInfo::OnEnable() { node().scale = {0, 0}; }  // invisible until ShowInforBoost

void UIPopupInfo::ShowInforBoost(int typeBoost) {
    constexpr Vec2 TooltipOffset{-5, 100}, FullSize{1, 1};
    if (auto item = lstItem[typeBoost]) node().SetCanvasPosition(item->CanvasPosition() + TooltipOffset);
    const Booster& booster = GetBooster(typeBoost + 1);  // boosters are numbered from 1
    if (booster.IsUnlockedInShop()) txtContent->SetTextKey(booster.descriptionTextKey);
    else  // "15-1": the first star of level 15
        txtContent->SetTextKey("Unlockatlevel1", {std::to_string(booster.UnlockedAtLevel()) + "-1"});
    // Stays invisible for 0.1 seconds, then grows to full size in 0.3 seconds.
    static constexpr ScaleStep growth[]{{{0, 0}, 0.1f}, {FullSize, 0.3f}};
    PlayScaleAnimation(node(), FullSize, {growth});
}

void UIPopupInfo::Fields(FieldList& f) { f("txtContent", txtContent); }
