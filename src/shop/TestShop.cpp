#include "shop/TestShop.h"

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "popups/Parts.h"
#include "shop/LoadingIAP.h"
#include "shop/PackCard.h"
#include "state/StorePrices.h"

REGISTER_COMPONENT(TestShop);

void TestShop::Ask(const std::string& product, std::function<void(bool buys)> then) {
    const Product* sold = FindProduct(product);
    if (!sold) return then(false);
    auto& popup = *OpenPopup<TestShop>("test-shop");
    LoadingIAP::Hide();  // the store now waits for the player
    if (auto earlier = std::exchange(popup.answer, std::move(then))) earlier(false);
    Part(popup, "goods").Get<PackCard>()->Show(sold->pack);
    Say(popup, "price", getIAPPriceText(product));
}

void TestShop::Buy() {
    if (IsClosing()) return;
    AudioManage::PlayButtonClick();
    HidePopup();
    if (auto tell = std::exchange(answer, nullptr)) tell(true);
}

void TestShop::OnDestroy() {
    if (auto tell = std::exchange(answer, nullptr)) tell(false);
}

void TestShop::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("Buy", &TestShop::Buy);
}
