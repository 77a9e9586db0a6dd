#include "resort/ManageDecoPanel.h"

#include "app/AudioManage.h"
#include "app/Pay.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/storage/KeyValueStore.h"
#include "popups/Parts.h"
#include "popups/StrayTaps.h"
#include "resort/ManageResort.h"
#include "resort/ManageResortItem.h"
#include "state/UserDataUtils.h"

REGISTER_COMPONENT(ManageDecoPanel);

namespace {
constexpr float SlideSeconds = 0.3f, HiddenOffset = 230;  // the offset in canvas units below its place
constexpr float CancelGap = 132;

std::string StyleName(const char* part, int style) { return part + std::to_string(style); }
std::string OwnedKey(int piece, int style) {
    return "BuyResortItem" + std::to_string(piece) + "_" + std::to_string(style);
}
bool Owns(int piece, int style) { return Storage().HasKey(OwnedKey(piece, style)); }
bool OwnsAny(int piece) { return Owns(piece, 1) || Owns(piece, 2) || Owns(piece, 3); }
}  // namespace

void ManageDecoPanel::Open(int id) {
    auto resort = ManageResort::Instance();
    const Decoration* piece = resort ? resort->Land().Piece(id) : nullptr;
    if (piece) OpenPopup<ManageDecoPanel>("decorate")->Fill(*piece);
}

bool ManageDecoPanel::IsGiftLeft(const Decoration& piece) {
    return piece.arrival == Decoration::Arrival::Chosen && Missions::Style(piece.id) > 0 && !OwnsAny(piece.id);
}

void ManageDecoPanel::Fill(const Decoration& piece) {
    AudioManage::PlayButtonClick();
    item = piece;
    gift = IsGiftLeft(piece);
    if (!gift && !OwnsAny(piece.id)) UserDataUtils::SetString(OwnedKey(piece.id, 1), "OK");
    if (!gift && !Storage().HasKey("ChangeD")) UserDataUtils::SetString("ChangeD", "Ok");  // already learnt
    idNewSprite = Missions::Style(piece.id);
    for (int style = 1; style <= 3; ++style) {
        FitPicture(*this, StyleName("picture-", style), StyledPicture(piece.preview, style), {0, 4}, {140, 104});
        SetText(*this, StyleName("gems-", style), piece.gems);
    }
    if (Node& cancel = Part(*this, "button-cancel"); gift && cancel.IsSwitchedOn()) {  // the rest close the gap
        cancel.SetActive(false);
        for (const char* part : {"style-1", "style-2", "style-3", "button-confirm"})
            Part(*this, part).position.x -= CancelGap / 2;
    }
    showHighlight();
    auto resort = ManageResort::Instance();
    resort->loadSprite(piece.id);
    resort->Item(piece.id)->playEffect();
}

void ManageDecoPanel::showHighlight() {
    for (int style = 1; style <= 3; ++style) {
        bool chosen = style == idNewSprite;
        ShowPicture(*this, StyleName("style-", style),
                    chosen ? "resort/panel/style-tile-chosen" : "resort/panel/style-tile");
        ShowPart(*this, StyleName("price-", style), chosen && !gift && !Owns(item.id, style));
    }
}

void ManageDecoPanel::onClickBtnDeco(int style) {
    AudioManage::PlayButtonNormalClick();
    tapped = true;
    if (style == idNewSprite || IsClosing()) return;
    idNewSprite = style;
    showHighlight();
    if (auto resort = ManageResort::Instance()) {
        resort->loadNewSprite(item.id, style);
        resort->Item(item.id)->playEffect();
    }
}

void ManageDecoPanel::onClickBtnV() {
    if (IsClosing()) return;
    AudioManage::PlayButtonNormalClick();
    auto saveStyle = [piece = item.id, style = idNewSprite, panel = Ref(this)] {
        bool isNew = !Owns(piece, style);
        Storage().Batch([&] {
            if (isNew) UserDataUtils::SetString(OwnedKey(piece, style), "OK");
            Missions::SetStyle(piece, style);
        });
        if (panel) panel->HidePopup();
        auto resort = ManageResort::Instance();
        if (!resort) return;
        if (isNew) resort->Item(piece)->playFirework(0);
        resort->ReOpenMission();
    };
    if (gift || Owns(item.id, idNewSprite)) saveStyle();
    else if (item.phase > 0) Pay({.gems = item.gems, .reason = "BUY_RESORTITEM"}, saveStyle);
}

void ManageDecoPanel::onClickBtnX() {
    AudioManage::PlayButtonClose();
    HidePopup();
}

void ManageDecoPanel::ShowPopup(std::function<void()> callBack) {
    Vec2 rest = node().position;
    node().position.y -= HiddenOffset;
    Animate(node()).MoveTo(rest).Over(SlideSeconds).Ease(Ease::OutBack).RealTime().Then(std::move(callBack));
}

void ManageDecoPanel::HidePopup() {
    if (!gift || OwnsAny(item.id)) UIPopup::HidePopup();
}

void ManageDecoPanel::OnClose() {
    Animate(node()).MoveBy({0, -HiddenOffset}).Over(SlideSeconds).Ease(Ease::InQuad).RealTime();
    auto resort = ManageResort::Instance();
    if (!resort || !resort->Item(item.id)) return;
    SwallowSecondTap();  // it would hit a piece of the island
    resort->Item(item.id)->stopEffect();
    resort->loadSprite(item.id);
}

void ManageDecoPanel::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("onClickBtnDeco", &ManageDecoPanel::onClickBtnDeco);
    f.Action("onClickBtnV", &ManageDecoPanel::onClickBtnV);
    f.Action("onClickBtnX", &ManageDecoPanel::onClickBtnX);
}
