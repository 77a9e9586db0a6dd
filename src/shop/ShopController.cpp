#include "shop/ShopController.h"

#include <utility>

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/ScrollView.h"
#include "popups/Parts.h"
#include "popups/Tabs.h"
#include "shop/BuyBosster.h"
#include "state/Advertising.h"
#include "state/AppHooks.h"
#include "state/EventDispatcher.h"
#include "state/NotificationCenter.h"
#include "state/Restaurants.h"

REGISTER_COMPONENT(ShopController);

namespace {
struct Page {
    const char *tabNode, *pageNode;
};
// In the order of TAB_IAP.
constexpr Page Pages[]{
    {"tab-gems", "page-gems"}, {"tab-boosters", "page-boosters"}, {"tab-daily", "page-daily"}};
const Page& PageOf(TAB_IAP tab) { return Pages[static_cast<size_t>(tab)]; }
}  // namespace

bool ShopController::HasRewardedAds() { return static_cast<bool>(AppHooks.ShowRewardedVideo); }

ShopController* ShopController::Open(TAB_IAP tab) {
    initialTab = tab;  // for the analytics in OnShow, which runs within OpenPopup
    auto* shop = OpenPopup<ShopController>("shop");
    initialTab = TAB_IAP::GEM;
    shop->OnShowShop(tab);
    return shop;
}

void ShopController::OnCreate() {
    UIPopup::OnCreate();
    // MiniTopbar opens the shop without choosing a tab, then sends one of these.
    for (auto [notification, tab] : {std::pair{"GemsWanted", TAB_IAP::GEM}, {"BoostersWanted", TAB_IAP::BOOST}})
        NotificationCenter.AddObserver(*this, notification, [this, tab = tab](const Json&) { OnShowShop(tab); });
    NotificationCenter.AddObserver(*this, "PackBought",
                                   [this](const Json&) { ShowPart(*this, "no-ads", false); });
}

void ShopController::OnShow() {
    AudioManage::PlayIapSound();
    AppHooks.LogAppEvent(IsPlayerInKitchen()            ? "Show_shop_gameplay"
                         : initialTab == TAB_IAP::BOOST ? "Show_Boostshop_map"
                                                        : "Show_shop_map",
                         /*value=*/1);
    auto* tabs = Part(*this, "tabs").Get<Tabs>();
    tabs->onChosen = [this](const std::string& tab) { ShowPage(tab); };
    // A tap on the current tab closes the list of all packs.
    Part(*this, "tab-gems").Get<Button>()->OnClick.Add([this] { OnShowShop(TAB_IAP::GEM); });
    ShowPart(*this, "free-ad", HasRewardedAds());
    if (HasRewardedAds()) return;
    // Without the free ad, "more-offers" fills the whole column.
    Node &more = Part(*this, "more-offers"), &freeAd = Part(*this, "free-ad");
    float bottom = freeAd.position.y - freeAd.size.y / 2, top = more.position.y + more.size.y / 2;
    more.position.y = (top + bottom) / 2;
    more.size.y = top - bottom;
}

void ShopController::OnShowShop(TAB_IAP tab) {
    Part(*this, "tabs").Get<Tabs>()->Choose(PageOf(tab).tabNode);
    ShowPage(PageOf(tab).tabNode);  // Choose does nothing if the tab is already the current one
}

void ShopController::ShowPage(const std::string& tab) {
    for (auto [tabNode, pageNode] : Pages) ShowPart(*this, pageNode, tabNode == tab);
    // Boosters cost gems, and buying them doesn't end the ads. During a level, the text would cover its goal.
    const bool sellsForMoney = tab != PageOf(TAB_IAP::BOOST).tabNode;
    ShowPart(*this, "no-ads", sellsForMoney && GetsAdsBetweenLevels() && !IsPlayerInKitchen());
    if (allPacks) allPacks->Remove();
    allPacks = nullptr;
}

void ShopController::MoreIAP() {
    if (allPacks) return;
    AudioManage::PlayButtonNormalClick();
    ShowPart(*this, "page-gems", false);
    allPacks = TheStage().Spawn("shop/all-packs", Part(*this, "popup"));
    // The list is drawn behind the round corners of the panel and the close button, so that the button still gets taps.
    allPacks->SetSiblingIndex(Part(*this, "panel-corners").SiblingIndex());
    allPacks->Get<ScrollView>()->SetScrollFraction({0, 0});  // to the start of the list
    EventDispatcher.Dispatch(EventName::MoreGemIAP);  // plays the entrance animation again, see EFPopupBtn.h
}

void ShopController::OnUncovered() {  // the player may have bought boosters
    Part(*this, "page-boosters").Get<BuyBosster>()->OnUpdateNumboost();
}

void ShopController::WatchVideo() {
    AudioManage::PlayButtonClick();
    if (AppHooks.HasInternet()) OpenPopup("shop-ad");
    else AppHooks.ShowNoInternet();
}

void ShopController::OnDestroy() {
    if (!IsClosing() || IsPlayerInKitchen()) return;  // the scene is ending, or a level is running
    TheStage().AtStepEnd([] {
        if (!IsAnyPopupOpen()) AppHooks.OfferAdAfterShop();
    });
}

void ShopController::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("MoreIAP", &ShopController::MoreIAP);
    f.Action("WatchVideo", &ShopController::WatchVideo);
}
