#include "shop/IAPItem.h"

#include <string>

#include "app/AudioManage.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/Text.h"
#include "shop/IAPControler.h"
#include "shop/Products.h"
#include "state/LimitedOffer.h"
#include "state/NotificationCenter.h"
#include "state/StorePrices.h"

REGISTER_COMPONENT(IAPItem);

void IAPItem::OnCreate() {
    button = Get<Button>();  // also finds components derived from Button
    if (!button) button = node().Add<Button>();
    button->OnClick.Add([this] { ButtonClick(); });
    price = node().Find("price")->Get<Text>();
    enabledPicture = Get<Image>()->picture;
    enabledOutline = price->outline;
    NotificationCenter.AddObserver(*this, "StorePrices", [this](const Json&) { Refresh(); });
}

void IAPItem::SetProduct(const Product& newProduct) {
    product = &newProduct;
    Refresh();
}

void IAPItem::SetLocked(bool isLocked) {
    locked = isLocked;
    Refresh();
}

void IAPItem::Refresh() {
    if (!product) return;
    std::string storePrice = getIAPPriceText(product->id);
    if (storePrice.empty()) price->SetTextKey("Buy");
    else price->SetText(storePrice);
    // Until the app store has sent its prices, every unlocked product counts as for sale.
    bool isForSale = !locked && (!ArePricesKnown() || !storePrice.empty());
    button->interactable = isForSale;
    if (isForSale) Get<Image>()->picture = enabledPicture;
    else Get<Image>()->SetPicture("ui/button-grey");
    price->outline = isForSale ? enabledOutline : Color::FromHex("#6d6580");
}

void IAPItem::ButtonClick() {
    AudioManage::PlayButtonNormalClick();
    if (!product || TheInput().isStrayTap) return;
    IAPControler::Instance()->BuyProductID(product->id, *this);
    // The player has now seen the bundle of the day, whether or not they buy it.
    if (product->pack == PACK_IAP::BUNDLE1) LimitedOffer::Drop();
}
