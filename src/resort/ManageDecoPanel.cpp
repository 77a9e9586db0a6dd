#include "resort/ManageDecoPanel.h"

#include <string>
#include <utility>

#include "app/AudioManage.h"
#include "app/Pay.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/storage/KeyValueStore.h"
#include "popups/Parts.h"
#include "popups/StrayTaps.h"
#include "resort/ManageResort.h"
#include "resort/ManageResortItem.h"
#include "resort/TutorialDecorate.h"
#include "state/UserDataUtils.h"

REGISTER_COMPONENT(ManageDecoPanel);

namespace {
constexpr int StyleCount = 3;
constexpr float SlideSeconds = 0.3f, HiddenOffset = 230;  // the panel slides up by this much
constexpr float CancelSpace = 132;                        // width of the cancel button and its gap
constexpr Vec2 PictureCentre{0, 4}, MaxPictureSize{140, 104};

std::string PartName(const char* prefix, int style) { return prefix + std::to_string(style); }
// The key is read from Storage(), but written with UserDataUtils, which also syncs it with the server.
std::string OwnedKey(int piece, int style) {
    return "BuyResortItem" + std::to_string(piece) + "_" + std::to_string(style);
}
bool Owns(int piece, int style) { return Storage().HasKey(OwnedKey(piece, style)); }
bool OwnsAny(int piece) { return Owns(piece, 1) || Owns(piece, 2) || Owns(piece, 3); }
}  // namespace

void ManageDecoPanel::Open(int pieceId) {
    auto resort = ManageResort::Instance();
    const ResortPiece* piece = resort ? resort->IslandLayout().FindPiece(pieceId) : nullptr;
    if (piece) OpenPopup<ManageDecoPanel>("decorate")->Fill(*piece);
}

bool ManageDecoPanel::HasUnclaimedFreeStyle(const ResortPiece& piece) {
    const bool isRebuilt = Missions::Style(piece.id) > 0;
    return piece.reveal == ResortPiece::Reveal::ChooseStyle && isRebuilt && !OwnsAny(piece.id);
}

void ManageDecoPanel::Fill(const ResortPiece& piece) {
    AudioManage::PlayButtonClick();
    shownPiece = piece;
    isFreeFirstChoice = HasUnclaimedFreeStyle(piece);
    // A piece without a free choice is rebuilt in style 1, so that style belongs to the player.
    if (!isFreeFirstChoice && !OwnsAny(piece.id)) UserDataUtils::SetString(OwnedKey(piece.id, 1), "OK");
    isFirstRestyling = !isFreeFirstChoice && !Storage().HasKey(RestyledKey);
    // The player has found out how to change a style, so the tutorial doesn't need to teach it.
    if (isFirstRestyling) UserDataUtils::SetString(RestyledKey, "Ok");
    idNewSprite = Missions::Style(piece.id);  // the chosen style
    for (int style = 1; style <= StyleCount; ++style) {
        FitPicture(*this, PartName("picture-", style), StyledPicture(piece.preview, style), PictureCentre,
                   MaxPictureSize);
        SetText(*this, PartName("gems-", style), piece.gems);
    }
    if (Node& cancel = Part(*this, "button-cancel"); isFreeFirstChoice && cancel.IsSelfActive()) {
        cancel.SetActive(false);  // the other parts close the gap
        for (const char* part : {"style-1", "style-2", "style-3", "button-confirm"})
            Part(*this, part).position.x -= CancelSpace / 2;
    }
    showHighlight();
    auto resort = ManageResort::Instance();
    resort->loadSprite(piece.id);          // shows the piece in its stored style
    resort->Item(piece.id)->playEffect();  // it drops into place and shimmers
}

void ManageDecoPanel::showHighlight() {
    const bool showsAllPrices = isFirstRestyling && !hasTappedStyle;
    for (int style = 1; style <= StyleCount; ++style) {
        const bool isChosen = style == idNewSprite,
                   isForSale = !isFreeFirstChoice && !Owns(shownPiece.id, style);
        ShowPicture(*this, PartName("style-", style),
                    isChosen ? "resort/panel/style-tile-chosen" : "resort/panel/style-tile");
        ShowPart(*this, PartName("price-", style), isForSale && (isChosen || showsAllPrices));
    }
}

void ManageDecoPanel::onClickBtnDeco(int style) {
    AudioManage::PlayButtonNormalClick();
    hasTappedStyle = true;  // the tutorial waits for this
    if (style == idNewSprite || IsClosing()) return;
    idNewSprite = style;
    showHighlight();
    ShowChosenStyle();
    if (auto resort = ManageResort::Instance()) resort->Item(shownPiece.id)->playEffect();
}

void ManageDecoPanel::ShowChosenStyle() {
    auto resort = ManageResort::Instance();
    if (resort && !IsClosing()) resort->loadNewSprite(shownPiece.id, idNewSprite);  // doesn't store the style
}

// The tick button.
void ManageDecoPanel::onClickBtnV() {
    if (IsClosing()) return;
    AudioManage::PlayButtonNormalClick();
    auto saveStyle = [piece = shownPiece.id, style = idNewSprite, panel = Ref(this)] {
        bool isNew = !Owns(piece, style);
        Storage().Batch([&] {
            if (isNew) UserDataUtils::SetString(OwnedKey(piece, style), "OK");
            Missions::SetStyle(piece, style);
        });
        if (panel) panel->HidePopup();
        auto resort = ManageResort::Instance();
        if (!resort) return;
        if (isNew) resort->Item(piece)->playFirework(/*delay=*/0);
        resort->ReOpenMission();  // opens the list of jobs again after a moment
    };
    if (isFreeFirstChoice || Owns(shownPiece.id, idNewSprite)) saveStyle();
    // Pieces of phase 0 can't be rebuilt, so their styles aren't for sale.
    else if (shownPiece.phase > 0) Pay({.gems = shownPiece.gems, .reason = "BUY_RESORTITEM"}, saveStyle);
}

void ManageDecoPanel::onClickBtnX() {
    AudioManage::PlayButtonClose();
    HidePopup();
}

void ManageDecoPanel::ShowPopup(std::function<void()> callBack) {
    Vec2 openPosition = node().position;
    node().position.y -= HiddenOffset;
    Animate(node()).MoveTo(openPosition).Over(SlideSeconds).Ease(Ease::OutQuad).RealTime().Then(std::move(callBack));
}

// If the first style is free, the player must confirm one before the panel can close.
void ManageDecoPanel::HidePopup() {
    if (!isFreeFirstChoice || OwnsAny(shownPiece.id)) UIPopup::HidePopup();
}

void ManageDecoPanel::OnClose() {
    Animate(node()).MoveBy({0, -HiddenOffset}).Over(SlideSeconds).Ease(Ease::InQuad).RealTime();
    auto resort = ManageResort::Instance();
    if (!resort || !resort->Item(shownPiece.id)) return;
    SwallowSecondTap();  // it would hit a piece of the island
    resort->Item(shownPiece.id)->stopEffect();
    resort->loadSprite(shownPiece.id);  // the stored style, in case the player has cancelled
}

void ManageDecoPanel::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("onClickBtnDeco", &ManageDecoPanel::onClickBtnDeco);
    f.Action("onClickBtnV", &ManageDecoPanel::onClickBtnV);
    f.Action("onClickBtnX", &ManageDecoPanel::onClickBtnX);
}
