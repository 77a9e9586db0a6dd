#include "worldmap/UIMapHandle.h"

#include "app/AudioManage.h"
#include "platform/draw/Layers.h"
#include "platform/scene/FieldList.h"
#include "platform/text/Language.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Text.h"
#include "state/GameSetting.h"
#include "state/Outside.h"
#include "state/UserDataUtils.h"
#include "ui_fx/UIPopup.h"
#include "worldmap/UIRestaurantInfo.h"
#include "worldmap/WorldProgress.h"

REGISTER_COMPONENT(UIMapHandle);

namespace {
constexpr const char* ShopTabs[] = {"shop", "shop-boosters", "shop-daily"};
}  // namespace

UIPopup* UIMapHandle::Open(std::string_view screen, std::function<void()> closed) {
    UIPopup* popup = OpenPopup(screen);
    if (popup) popup->onClosed = std::move(closed);
    else if (closed) closed();
    return popup;
}

void UIMapHandle::OnShowShop(TAB_IAP tab) { Open(ShopTabs[static_cast<size_t>(tab)]); }
void UIMapHandle::ShowShopAI(int) { Open("gems-short"); }
void UIMapHandle::OnShowFindKey() { Open("find-key"); }
void UIMapHandle::OnShowPopupUnlock() { Open("unlock-levels"); }
void UIMapHandle::OnInitUINoInternet() { Open("no-internet"); }
void UIMapHandle::ShowPopupDeletePrefs() { Open("tester-delete"); }
void UIMapHandle::ShowPopupUnlock() { Open("tester-jump"); }

void UIMapHandle::OnInitUIRestaurantInfo(int restaurant) {
    AudioManage::PlayButtonClick();
    if (auto* popup = dynamic_cast<UIRestaurantInfo*>(Open("locked-restaurant")))
        popup->OnSetData(restaurant);
}

void UIMapHandle::OnClickUpgrade(int restaurant) {
    if (!WorldProgress::Of(GameSetting.IDWorldMap).openRestaurants.contains(restaurant))
        return OnInitUIRestaurantInfo(restaurant);
    AudioManage::PlayButtonClick();
    GameSetting.IDRestaurant = restaurant;
    OnShowUpgrade();
}

void UIMapHandle::OnShowUpgrade() { Open("upgrade"); }

void UIMapHandle::ShowNote(const std::string& words, const Node& over) {
    Node& note = TheStage().Spawn("map/note", TheStage().Root());
    Rect bounds = over.Bounds();
    Vec2 top = over.ToCanvas() * Vec2{bounds.Centre().x, bounds.at.y + bounds.size.y};
    note.SetPlaceOnCanvas({std::clamp(top.x, -500.0f, 500.0f), std::min(top.y + 34, 290.0f)});
    for (Text* text : note.GetAll<Text>()) text->Say(words);
}

void UIMapHandle::ShowSoon(const Node& over) { ShowNote(Translate("ComingSoonTitle"), over); }

void UIMapHandle::OnStart() { UserDataUtils::SetInt("SHOW_ADS", 1); }

void UIMapHandle::Fields(FieldList& f) { f.Action("Show", &UIMapHandle::Show); }
