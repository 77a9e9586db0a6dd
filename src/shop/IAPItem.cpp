#include "shop/IAPItem.h"

#include "app/AudioManage.h"
#include "platform/widgets/Button.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "shop/IAPControler.h"
#include "shop/Products.h"
#include "state/NotificationCenter.h"
#include "state/StorePrices.h"
#include "state/UserDataUtils.h"

REGISTER_COMPONENT(IAPItem);

void IAPItem::OnCreate() {
    button = Get<Button>();  // may be of a derived class
    if (!button) button = node().Add<Button>();
    button->OnClick.Add([this] { ButtonClick(); });
    price = node().Find("price")->Get<Text>();
    enabledPicture = Get<Image>()->picture;
    outline = price->outline;
    NotificationCenter.AddObserver(*this, "StorePrices", [this](const Json&) { Show(); });
}

void IAPItem::SetProduct(const Product& newProduct) {
    product = &newProduct;
    Show();
}

void IAPItem::Lock(bool isLocked) {
    locked = isLocked;
    Show();
}

void IAPItem::Show() {
    if (!product) return;
    std::string storePrice = getIAPPriceText(product->id);
    if (storePrice.empty()) price->SetTextKey("Buy");
    else price->SetText(storePrice);
    bool isForSale = !locked && (!ArePricesKnown() || !storePrice.empty());
    button->interactable = isForSale;
    if (isForSale) Get<Image>()->picture = enabledPicture;
    else Get<Image>()->Show("ui/button-grey");
    price->outline = isForSale ? outline : Color::Hex("#6d6580");
}

void IAPItem::ButtonClick() {
    AudioManage::PlayButtonNormalClick();
    if (!product) return;
    IAPControler::Instance()->BuyProductID(product->id, *this);
    // Whether or not the player buys the bundle, they have seen it: the map doesn't offer it again before the next start.
    if (product->pack == PACK_IAP::BUNDLE1) UserDataUtils::SetInt("OpenOffer", 1);
}
