#include "shop/TestShop.h"

#include <utility>

#include "app/AudioManage.h"
#include "platform/scene/FieldList.h"
#include "platform/widgets/Input.h"
#include "popups/Parts.h"
#include "shop/LoadingIAP.h"
#include "shop/PackCard.h"
#include "state/StorePrices.h"

REGISTER_COMPONENT(TestShop);

void TestShop::Ask(const std::string& productId, std::function<void(bool accepted)> callback) {
    const Product* product = FindProduct(productId);
    if (!product) return callback(false);
    auto& popup = *OpenPopup<TestShop>("test-shop");
    LoadingIAP::Hide();  // the progress bar that runs until the store responds
    // If the popup was already open, the earlier purchase is declined.
    if (auto previous = std::exchange(popup.onAnswer, std::move(callback))) previous(false);
    Node& goods = Part(popup, "goods");
    goods.Get<PackCard>()->Show(product->pack);
    // Without boosters, the other parts use their space, too.
    const float partsOffset = ContentsOf(product->pack).boosters.empty() ? -36 : 0;
    for (Node* part : goods.Children()) part->position.y += partsOffset - popup.partsOffset;
    popup.partsOffset = partsOffset;
    SetText(popup, "price", getIAPPriceText(productId));
}

void TestShop::Buy() {
    if (IsClosing() || TheInput().isStrayTap) return;
    AudioManage::PlayButtonClick();
    HidePopup();
    if (auto callback = std::exchange(onAnswer, nullptr)) callback(true);
}

void TestShop::OnDestroy() {
    if (auto callback = std::exchange(onAnswer, nullptr)) callback(false);  // closed without buying
}

void TestShop::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("Buy", &TestShop::Buy);
}
